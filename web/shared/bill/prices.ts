import type { BillLine, GoodsActivity, MemberDiscountMode, PackageItem } from '../../../contract'
import { jsonText } from '../../core/json'
import { roundMoney } from '../../core/money'
import { rowsOf } from '../list/pageOf'

/** A goods line at the price that the desk charges: after the member's prices and the shop's activities. */
export interface DeskLine extends Omit<BillLine, 'baohangood'> {
  baohangood: PackageItem[]
  discountprice: number
  /** What the last activity took off one unit. */
  activitydiscount?: number
  discounttotal?: number
}

/** What the member prices look at. */
export interface PricedLine {
  goods_id: number
  price: number
  discountprice: number
  activitydiscount?: number
  discounttotal?: number
  quantity: number
  /** As loaded: not above 0 on returned and free lines. */
  total: number
  ispz: 0 | 1
  IsDiscount: MemberDiscountMode
  MemberZk: string
}

export interface MemberRates {
  vipcard?: number | ''
  IsDiscountCard?: number
  DiscountPercent?: number
  Level?: number | string
}

/** The price of the member's level in "level:price,level:price"; the list price when the level is not in it. */
function priceFor(price: number, prices: string, level: number | string | undefined) {
  const entry = prices.split(',').find(entry => entry.split(':')[0] === String(level))
  const own = entry?.split(':')[1]
  // a level without a figure of its own doesn't make the goods free
  return own ? Number(own) : price
}

/** One unit at the member's price. */
export function memberPrice(line: PricedLine, member: MemberRates) {
  if (!Number(member.vipcard) || Number(member.IsDiscountCard) !== 1 || line.ispz === 1) return line.price
  if (line.IsDiscount === 1 && Number(member.DiscountPercent) > 0) {
    return roundMoney(line.price * Number(member.DiscountPercent))
  }
  if (line.IsDiscount === 2 && line.MemberZk) return priceFor(line.price, line.MemberZk, member.Level)
  return line.price
}

/**
 * Applies the activities in their order and gives what they took off in all. On a member's bill each starts from the
 * price that stands, otherwise from the list price, so that the last one counts. No price falls below 0.
 */
export function applyActivities(lines: PricedLine[], activities: GoodsActivity[], onStandingPrice: boolean) {
  let taken = 0
  for (const activity of activities) {
    const [rule] = rowsOf(jsonText(activity.ActInfo, []))
    const value = Number.parseFloat(String(rule?.value1))
    if (!rule || Number.isNaN(value)) continue
    const ids = String(rule.value3).split(',')
    for (const line of lines) {
      if (!(line.total > 0) || !ids.includes(String(line.goods_id))) continue
      const base = onStandingPrice ? line.discountprice : line.price
      const price = Math.max(0, roundMoney(Number(activity.Sendway) === 0 ? (base / 10) * value : base - value))
      line.activitydiscount = roundMoney(line.discountprice - price)
      taken += (line.discountprice - price) * line.quantity
      line.discountprice = price
      line.discounttotal = roundMoney(price * line.quantity)
    }
  }
  return roundMoney(taken)
}
