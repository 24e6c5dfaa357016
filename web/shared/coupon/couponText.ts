import type { CouponDefinition, CouponKind, IssuedCoupon } from '../../../contract'
import { formatDate } from '../../core/dates'
import { shownAmount } from '../../core/money'
import type { Codes } from '../list/columns'
import { factors } from '../payment/coupons'

export const couponKinds: Codes<CouponKind> = [
  [1, '代金券'],
  [2, '折扣券'],
  [3, '普通券']
]

/** Plain coupons are not shown one by one. */
export const hasTicket = ({ CouponType }: Pick<IssuedCoupon, 'CouponType'>) => CouponType === 1 || CouponType === 2

/** What a discount coupon leaves to pay of goods, room and service, in tenths: "0.9,0.85,1" is 9, 8.5 and 10. */
export function tenths(value: IssuedCoupon['CouponValue']) {
  const [goods = 10, room = 10, service = 10] = factors(value).map(factor => +(factor * 10).toFixed(2))
  return { goods, room, service }
}

/** What a coupon is worth, as lists say it. A plain one takes nothing off, whatever number stands there. */
export function valueText({ CouponType, CouponValue }: { CouponType: CouponKind; CouponValue: number | string }) {
  if (CouponType === 1) return `${shownAmount(CouponValue)}元`
  if (CouponType === 3 && !String(CouponValue).includes(',')) return '-'
  const { goods, room, service } = tenths(CouponValue)
  return `商品折扣${goods}折,包间折扣${room}折,服务费折扣${service}折`
}

/** How long a member's coupon can be used. */
export const validityText = (coupon: Pick<IssuedCoupon, 'ValidityType' | 'BeginTime' | 'ListEndTime'>) =>
  Number(coupon.ValidityType) === 1 ? '永久有效' : [coupon.BeginTime, coupon.ListEndTime].filter(Boolean).join(' - ')

/** How long a coupon that will be given can be used. `day` writes the dates. */
export function termText(
  coupon: Pick<CouponDefinition, 'ValidityType' | 'PassTimeStart' | 'PassTimeEnd' | 'PassTimeStartDay' | 'PassTimeDay'>,
  day = (date: string | null) => (date ? formatDate('YYYY-mm-dd', date) : '')
) {
  switch (Number(coupon.ValidityType)) {
    case 1:
      return '无期限'
    case 2:
      return `${day(coupon.PassTimeStart)}----${day(coupon.PassTimeEnd)}`
    case 3:
      return [
        coupon.PassTimeStartDay == null ? '从下发起' : `从下发第${coupon.PassTimeStartDay}日起`,
        coupon.PassTimeDay == null ? '有效' : `${coupon.PassTimeDay}天有效`
      ].join('')
  }
}
