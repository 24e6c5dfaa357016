import type { GoodsActivity } from '../../../contract'
import type { Shop } from '../company'
import { amounts, counts, lacking, seat, type Bill, type Line } from './bills'
import { piecesOf } from './consigned'
import type { Coupon } from './coupons'
import { cents } from './fees'
import { discountsFor } from './marketing'
import { levelOf, memberOf } from './members'
import { prepaidOf } from './payments'

/** What one unit costs a member of this level. */
function memberPrice({ price, ispz, IsDiscount, MemberZk }: Line, level: ReturnType<typeof levelOf>) {
  if (ispz || !level.IsDiscountCard) return price
  if (IsDiscount === 1 && level.DiscountPercent > 0) return cents(price * level.DiscountPercent)
  const own = IsDiscount === 2 ? MemberZk.split(',').find(entry => entry.startsWith(`${level.Id}:`)) : undefined
  return own ? Number(own.slice(own.indexOf(':') + 1)) || price : price
}

/** What activities leave of a price. They add up, but for a walk-in at a table or the counter the last one counts. */
function activityPrice(activities: GoodsActivity[], line: Line, standing: number, addsUp: boolean) {
  if (line.price <= 0) return standing
  return activities.reduce((price, { Sendway, ActInfo }) => {
    const [rule] = JSON.parse(ActInfo) as { value1: number | string; value3: string }[]
    if (!rule?.value3.split(',').includes(String(line.goods_id))) return price
    const base = addsUp ? price : line.price
    return Math.max(0, cents(Number(Sendway) ? base - Number(rule.value1) : (base / 10) * Number(rule.value1)))
  }, standing)
}

/** A rate of 0 takes nothing off. */
const rebate = (money: number, rate: number) => (rate > 0 ? money * (1 - rate) : 0)

/** A bill at the prices that its checkout charges. Member discounts don't count on a total that was lifted. */
function priced(shop: Shop, bill: Bill, main: Bill, at: Date, isLifted: boolean, activities: GoodsActivity[]) {
  const member = memberOf(shop, main.memberId)
  const level = member && levelOf(shop, member)
  const rates = level?.IsDiscountCard && !isLifted && seat(bill)?.rule.open_billing_discount ? level : undefined
  const { phraseMoney, roomMoney, serviceMoney } = amounts(bill, at)
  const addsUp = !!member || (!main.roomid && !main.atCounter)
  let [discount, activity] = [0, 0]
  const lines = bill.lines.filter(counts).map(line => {
    const own = level ? memberPrice(line, level) : line.price
    // activities are for the bill itself
    const less = bill === main ? cents(own - activityPrice(activities, line, own, addsUp)) : 0
    if (!isLifted) discount += (line.price - own) * line.quantity
    activity += less * line.quantity
    return { line, price: cents((isLifted ? line.price : own) - less) }
  })
  return {
    bill,
    lines,
    phraseMoney,
    roomMoney,
    serviceMoney,
    lacking: lacking(bill, at),
    discount: cents(discount),
    discountroom: cents(rebate(roomMoney, rates?.roomPercent ?? 0)),
    discountservice: cents(rebate(serviceMoney, rates?.servicePercent ?? 0)),
    activity: cents(activity),
    consigned: bill.lines.filter(counts).flatMap(line => piecesOf(shop, line))
  }
}

/** The activities that hold for a bill. */
export const activitiesFor = (shop: Shop, { memberId }: Bill, at: Date) =>
  discountsFor(shop, memberOf(shop, memberId) !== undefined, at)

/** What a checkout comes to now: the bill first, then those merged into it. */
export function quote(shop: Shop, bill: Bill, at: Date, activities: GoodsActivity[] = activitiesFor(shop, bill, at)) {
  const all = [bill, ...bill.merged]
  const isLifted = all.some(each => lacking(each, at) > 0)
  const bills = all.map(each => priced(shop, each, bill, at, isLifted, activities))
  const sum = (of: (each: (typeof bills)[number]) => number) =>
    cents(bills.reduce((total, each) => total + of(each), 0))
  const total = sum(each => each.phraseMoney + each.roomMoney + each.serviceMoney + each.lacking)
  const discounts = sum(each => each.discount + each.discountroom + each.discountservice)
  const activity = sum(each => each.activity)
  const prepaid = cents(all.reduce((held, each) => held + prepaidOf(each), 0))
  return { bills, total, discounts, activity, prepaid, due: cents(total - discounts - activity - prepaid) }
}

/** The most that a coupon may take off a checkout. One with factors counts on goods with a member discount, and on the time. */
export function couponWorth(shop: Shop, { bills, total }: ReturnType<typeof quote>, { definition, member }: Coupon) {
  const { CouponType, CouponValue, DownMoney } = definition
  if (total < DownMoney || CouponType === 3) return 0
  if (CouponType === 1) return Number(CouponValue)
  const [goods, room, service] = String(CouponValue)
    .split(',')
    .map(factor => 1 - Number(factor)) as [number, number, number]
  const [main] = bills as [(typeof bills)[number]]
  const isOpen = ({ bill }: typeof main) => seat(bill)?.rule.open_billing_discount
  const timed = isOpen(main) ? bills.filter(isOpen) : []
  const { roomPercent, servicePercent } = levelOf(shop, member)
  const sum = (amounts: number[]) => amounts.reduce((all, amount) => all + amount, 0)
  const lines = main.lines.filter(({ line }) => !line.ispz && line.IsDiscount === 1)
  return cents(
    sum(lines.map(({ line, price }) => price * line.quantity)) * goods +
      sum(timed.map(({ roomMoney }) => roomMoney)) * roomPercent * room +
      sum(timed.map(({ serviceMoney }) => serviceMoney)) * servicePercent * service
  )
}
