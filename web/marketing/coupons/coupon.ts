import type { CouponDefinition, CouponToSave } from '../../../contract'
import { dateFtt, readDate } from '../../core/dates'
import { jsonText } from '../../core/json'

/** Numbers that go as they were typed; those that were never filled are not there, and not sent. */
type Figures = Pick<
  CouponToSave,
  'cPreNum' | 'DownMoney' | 'PassTimeStartDay' | 'PassTimeDay' | 'PeopleDayUse' | 'PeopleDayGet' | 'PeopleGet'
>

/** A coupon's definition as it is typed. */
export interface TypedCoupon {
  CouponName: string
  CouponType: CouponToSave['CouponType']
  /** Of a voucher. */
  amount: number | string
  /** Of a discount coupon: what is paid of goods, room and service. */
  factors: (number | string)[]
  ValidityType: CouponToSave['ValidityType']
  /** Days, empty for none. */
  first: string
  last: string
  weekdays: number[]
  isForBirthdays: boolean
  figures: Figures
}

const newCoupon: TypedCoupon = {
  CouponName: '',
  CouponType: '1',
  amount: 0,
  factors: [0.9, 0.9, 0.9],
  ValidityType: '1',
  first: '',
  last: '',
  weekdays: [1, 2, 3, 4, 5, 6, 7],
  isForBirthdays: false,
  figures: { cPreNum: 100, DownMoney: 100 }
}

const day = (date: string | null | undefined) => (date ? dateFtt('YYYY-mm-dd', date) : '')

export function typedCoupon(coupon?: CouponDefinition): TypedCoupon {
  if (!coupon) return newCoupon
  const { CouponName, CouponType, CouponValue, ValidityType, PassTimeStart, PassTimeEnd, Weeks, IsUseOnline } = coupon
  const { cPreNum, DownMoney, PassTimeStartDay, PassTimeDay, PeopleDayUse, PeopleDayGet, PeopleGet } = coupon
  return {
    CouponName,
    CouponType: `${CouponType}`,
    amount: CouponType === 1 ? CouponValue : newCoupon.amount,
    factors: CouponType === 2 ? String(CouponValue).split(',') : newCoupon.factors,
    ValidityType: `${ValidityType}`,
    first: day(PassTimeStart),
    last: day(PassTimeEnd),
    weekdays: jsonText(Weeks, []),
    isForBirthdays: IsUseOnline === 3,
    figures: { cPreNum, DownMoney, PassTimeStartDay, PassTimeDay, PeopleDayUse, PeopleDayGet, PeopleGet }
  }
}

/** A date that was picked goes as UTC text of the midnight that begins it here; any other as it came. */
const dateToSave = (typed: string, stored: string | null | undefined) =>
  typed === day(stored) ? stored : typed ? readDate(typed).toISOString() : null

/** A plain coupon has no field for its value, and keeps it. */
const valueToSave = ({ CouponType, amount, factors }: TypedCoupon, stored?: CouponDefinition) =>
  CouponType === '1' ? amount : CouponType === '2' ? factors.join(',') : (stored?.CouponValue ?? '')

export const couponToSave = (typed: TypedCoupon, stored?: CouponDefinition): CouponToSave => ({
  ...stored,
  ...typed.figures,
  CouponName: typed.CouponName.trim(),
  CouponType: typed.CouponType,
  CouponValue: valueToSave(typed, stored),
  ValidityType: typed.ValidityType,
  PassTimeStart: dateToSave(typed.first, stored?.PassTimeStart),
  PassTimeEnd: dateToSave(typed.last, stored?.PassTimeEnd),
  Weeks: JSON.stringify(typed.weekdays),
  IsUseOnline: typed.isForBirthdays ? 3 : 1
})
