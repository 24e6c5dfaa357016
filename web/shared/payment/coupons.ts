import type { ConsumptionBill, IssuedCoupon, PointsRules } from '../../../contract'
import { withNumbers } from '../../core/inForm'
import { roundMoney, shownAmount } from '../../core/money'
import type { PayingMember, Sums } from './sums'

/** A coupon as the server sends it, its kind as a number. */
export const readCoupon = (coupon: IssuedCoupon) => withNumbers(coupon, ['CouponType'])

/** What a coupon is worth on a checkout, before what is still due limits it. */
export function couponWorth(
  coupon: Pick<IssuedCoupon, 'CouponType' | 'CouponValue'>,
  sums: Pick<Sums, 'openGoods' | 'openRooms' | 'openServices'>,
  member: PayingMember,
  bill: Partial<Pick<ConsumptionBill, 'open_billing_discount'>>
) {
  if (coupon.CouponType === 1) return roundMoney(Math.max(0, Number(coupon.CouponValue) || 0))
  if (coupon.CouponType !== 2) return 0
  const [goods = 1, room = 1, service = 1] = factors(coupon.CouponValue)
  const open = bill.open_billing_discount === 'True'
  const part = (money: number, rate: number | undefined, factor: number) =>
    open && rate ? money * rate * (1 - factor) : 0
  return roundMoney(
    sums.openGoods * (1 - goods) +
      part(sums.openRooms, member.roomPercent, room) +
      part(sums.openServices, member.servicePercent, service)
  )
}

/** The factors of "0.8,0.9,1"; one that is missing or no factor takes nothing off. */
export const factors = (value: IssuedCoupon['CouponValue']) =>
  String(value)
    .split(',')
    .map(text => (text.trim() && Number(text) >= 0 && Number(text) <= 1 ? Number(text) : 1))

/** How a coupon is called while it is applied. */
export const couponLabel = ({ CouponType, CouponValue }: Pick<IssuedCoupon, 'CouponType' | 'CouponValue'>) =>
  CouponType === 1 ? `${shownAmount(CouponValue)}元优惠卷` : CouponType === 2 ? `${CouponValue}折优惠卷` : ''

/** Yuan for so many points; 0 when the shop turns none into cash. */
export const pointsWorth = (points: number, rules: Pick<PointsRules, 'CashNum'>) =>
  Number(rules.CashNum) > 0 ? roundMoney(points / Number(rules.CashNum)) : 0

/** Why so many points can't be used on `due` yuan, or nothing. */
export function pointsRefusal(points: number, held: number, due: number, rules: PointsRules): string | undefined {
  const [perYuan, most] = [Number(rules.CashNum), Number(rules.CashMaxPercent)]
  if (!(points >= 0)) return '请输入正确积分'
  if (points === 0) return
  if (!(perYuan > 0)) return '当前积分不能抵现'
  if (points > held) return '会员积分不够'
  if (points > most) return `单次使用积分最大为${most}`
  if (Number(rules.IsCashPercent) === 1) {
    const limit = roundMoney(((due * Number(rules.CashPercentNum)) / 100) * perYuan)
    if (points > limit) return `本次使用积分最大为${limit}`
  } else if (points > Number(rules.CashMaxNum)) {
    return `单次使用积分最大为${Number(rules.CashMaxNum)}`
  }
  const worth = roundMoney(due * perYuan)
  if (points > worth) return `本次使用积分最大为${worth}`
}
