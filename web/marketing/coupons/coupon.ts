import type { CouponDefinition, CouponToSave } from '../../../contract'
import { readDate } from '../../core/dates'
import { jsonText } from '../../core/json'
import { shownText } from '../../core/text'
import { day } from '../days'

const figures = [
  'cPreNum',
  'DownMoney',
  'PassTimeStartDay',
  'PassTimeDay',
  'PeopleDayUse',
  'PeopleDayGet',
  'PeopleGet'
] as const
type Figure = (typeof figures)[number]
type Value = number | string | null | undefined
type Typed = number | ''

/** A coupon's definition as it is typed. */
interface TypedCoupon {
  CouponName: string
  CouponType: CouponToSave['CouponType']
  /** Of a voucher. */
  amount: Typed
  /** Of a discount coupon: what is paid of goods, room and service. */
  factors: Typed[]
  ValidityType: CouponToSave['ValidityType']
  /** Days, empty for none. */
  first: string
  last: string
  weekdays: number[]
  isForBirthdays: boolean
  figures: Record<Figure, Typed>
}

/** What a new coupon begins with. */
const defaults: Partial<Record<Figure, Value>> = { cPreNum: 100, DownMoney: 100 }
const noAmount = 0

const readValue = (value: Value) => (value == null || value === '' ? '' : Number(value))
/** A value that was not touched goes as it came, also when it was never there; one that was typed as its text. */
const asSent = <Stored extends Value>(typed: Typed, stored: Stored) =>
  typed === readValue(stored) ? stored : String(typed)

export function typedCoupon(coupon?: CouponDefinition): TypedCoupon {
  const { CouponValue = noAmount } = coupon ?? {}
  const CouponType = `${coupon?.CouponType ?? 1}` as const
  const stored = coupon ?? defaults
  return {
    CouponName: shownText(coupon?.CouponName),
    CouponType,
    amount: readValue(CouponType === '1' ? CouponValue : noAmount),
    factors: CouponType === '2' ? String(CouponValue).split(',').map(readValue) : [0.9, 0.9, 0.9],
    ValidityType: `${coupon?.ValidityType ?? 1}`,
    first: day(coupon?.PassTimeStart),
    last: day(coupon?.PassTimeEnd),
    weekdays: coupon ? jsonText(coupon.Weeks, []) : [1, 2, 3, 4, 5, 6, 7],
    isForBirthdays: Number(coupon?.IsUseOnline) === 3,
    figures: Object.fromEntries(figures.map(field => [field, readValue(stored[field])])) as Record<Figure, Typed>
  }
}

/** A date that was picked goes as UTC text of the midnight that begins it here; any other as it came. */
const dateToSave = (typed: string, stored: string | null | undefined) =>
  typed === day(stored) ? stored : typed ? readDate(typed).toISOString() : null

/** A plain coupon has no field for its value, and keeps it. */
function valueToSave({ CouponType, amount, factors }: TypedCoupon, stored?: CouponDefinition) {
  if (CouponType === '1') return asSent(amount, Number(stored?.CouponType) === 1 ? stored!.CouponValue : noAmount)
  return CouponType === '2' ? factors.join(',') : (stored?.CouponValue ?? '')
}

export const couponToSave = (typed: TypedCoupon, stored?: CouponDefinition): CouponToSave => ({
  ...stored,
  ...Object.fromEntries(figures.map(field => [field, asSent(typed.figures[field], (stored ?? defaults)[field])])),
  CouponName: typed.CouponName.trim(),
  CouponType: typed.CouponType,
  CouponValue: valueToSave(typed, stored),
  ValidityType: typed.ValidityType,
  PassTimeStart: dateToSave(typed.first, stored?.PassTimeStart),
  PassTimeEnd: dateToSave(typed.last, stored?.PassTimeEnd),
  Weeks: JSON.stringify(typed.weekdays),
  IsUseOnline: typed.isForBirthdays ? 3 : 1
})
