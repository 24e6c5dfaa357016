import { BALANCE, COUPON, FREE, HUNG, type PayTypeCode } from '../../../contract'
import { minutesLater, timeText } from '../clock'
import { refuse, type Deed } from '../visit'
import {
  aboutBill,
  billById,
  chargeOf,
  ledger,
  newBill,
  openBill,
  openBillOf,
  seat,
  type Bill,
  type BuyPayType,
  type Settlement
} from './bills'
import { earnPoints, moveUp, payByCard, undoOnCard } from './cards'
import { couponsOf, giveBackCoupon, useCoupon } from './coupons'
import { mostOff } from './discountRanges'
import { cents } from './fees'
import { pointsFor } from './levels'
import { log, type Operation } from './log'
import { giveFor, takeGiftsBack } from './marketing'
import { levelOf, memberOf } from './members'
import { bringTogether, pay, standing, takeBack } from './payments'
import { pointsRules } from './points'
import { activitiesFor, couponWorth, quote } from './prices'
import { bringBack, checkStock, goodsOf, sellGoods } from './stock'
import { sum } from './sums'

/** What a cashier enters at a checkout. */
export interface Terms {
  /** The whole before discounts, as the desk has it. */
  total: number
  /** A coupon has its line too, but it is `coupon` that counts. */
  payments: { type: PayTypeCode; money: number }[]
  /** The part of the member's balance that comes from the gift money. */
  gift: number
  activity: number
  coupon: number
  couponId: number
  points: number
  /** What those points pay. */
  pointsMoney: number
  /** By hand, with the odd amount that was rounded off. */
  manual: number
  memo: string
  log_no: string
  /** Staff id. */
  by: number
  buypaytype?: BuyPayType
}
export const noTerms: Terms = {
  total: 0,
  payments: [],
  gift: 0,
  activity: 0,
  coupon: 0,
  couponId: 0,
  points: 0,
  pointsMoney: 0,
  manual: 0,
  memo: '',
  log_no: '',
  by: 0
}

const moneyOf = (payments: Terms['payments'], is: (type: PayTypeCode) => boolean) =>
  sum(payments.map(({ type, money }) => (is(type) ? money : 0)))
/** The desk may round each bill's discounts on its own. */
export const differs = (one: number, other: number, bills = 1) => Math.abs(one - other) > 0.011 * bills

type Quote = ReturnType<typeof quote>

/**
 * What is due. An activity that began or ended while the desk was taking the money holds as the desk had it, and so does
 * a bill that was charged without any: a payment may have been made already.
 */
function dueFor({ shop, at }: Deed, bill: Bill, { activity }: Terms): Quote {
  const now = quote(shop, bill, at)
  const fits = (due: Quote) => !differs(activity, due.activity, due.bills.length)
  if (fits(now)) return now
  const others = [activitiesFor(shop, bill, minutesLater(at, -30)), []]
  return others.map(activities => quote(shop, bill, at, activities)).find(fits) ?? now
}

/** Refuses what doesn't cover the bill to the cent; gives what is left to the member prices, and to pay. */
function checkMoney({ bills, total, discounts, activity, prepaid, due }: Quote, terms: Terms) {
  if (differs(terms.total, total)) refuse('账单金额已变化，请重新结账')
  const { coupon, pointsMoney, manual, gift, points, payments } = terms
  const entered = [coupon, pointsMoney, manual, gift, points, ...payments.map(({ money }) => money)]
  if (entered.some(amount => !(amount >= 0))) refuse('付款金额不正确')
  if (differs(terms.activity, activity, bills.length)) refuse('活动优惠已变化，请重新结账')
  const paid = moneyOf(payments, type => type !== COUPON)
  const open = cents(total - sum([prepaid, paid, terms.activity, coupon, pointsMoney, manual]))
  const rest = terms.buypaytype === '定金' ? Math.max(0, cents(open - discounts)) : 0
  const own = cents(open - rest)
  if (differs(own, discounts, bills.length))
    refuse(own > discounts ? '付款金额不够' : due < 0 ? '请退回预付款' : '付款金额不正确')
  return { own, rest }
}

/** Refuses a discount by hand beyond the operator's limit. What was rounded off stands in the same sum, and is free. */
function checkManual({ shop, operator }: Deed, bill: Bill, due: Quote, manual: number) {
  // without a room the limit is looked up before activities
  const open = bill.roomid ? Math.max(0, due.due) : cents(due.total - due.discounts)
  const whole = Math.floor(open)
  const most = Math.max(...[open, whole].map(amount => mostOff(shop, operator.role?.Id, amount)))
  if (cents(manual) > cents(most + open - whole)) refuse(`手动优惠金额超过了授权范围:${most}元`)
}

/** Takes what the terms use of a member's card. */
function useCard(deed: Deed, bill: Bill, due: Quote, terms: Terms, earned: number) {
  const { shop, at } = deed
  const { points, pointsMoney, couponId, gift } = terms
  const member = memberOf(shop, bill.memberId)
  const balance = moneyOf(terms.payments, type => type === BALANCE)
  if (!member) {
    if (balance || points || couponId || terms.coupon) refuse('会员不存在')
    return
  }
  const coupon = couponsOf(shop, member, at).find(({ Id }) => Id === couponId)
  if (couponId && !coupon) refuse('优惠券已使用')
  if (terms.coupon > (coupon ? couponWorth(shop, due, coupon) + 0.011 : 0)) refuse('优惠券抵扣金额不正确')
  if (pointsMoney && pointsMoney > cents(points / Number(pointsRules(shop).CashNum))) refuse('积分抵现金额不正确')
  if (gift > balance) refuse('付款金额不正确')
  payByCard(deed, member, { money: cents(balance - gift), gift, points }, bill.Id)
  if (couponId) useCoupon(deed, member, couponId, bill.Id)
  earnPoints(deed, member, pointsFor(levelOf(shop, member), earned), bill.Id)
}

/** Closes one bill of a checkout at the prices that it charged. */
function close({ shop, at }: Deed, { bill, lines }: Quote['bills'][number], terms: Omit<Settlement, 'charged'>) {
  const charged: Settlement['charged'] = {
    lines: lines.map(({ line, price }) => ({
      ...line,
      discountprice: price,
      cost: goodsOf(shop, line.goods_id).XPrice
    })),
    payments: standing(bill),
    memberId: (bill.mergedInto ?? bill).memberId,
    room: seat(bill)?.room,
    peoples: bill.peoples,
    minutes: bill.segments.reduce((sum, segment) => sum + chargeOf(bill, segment, at).minutes, 0)
  }
  for (const { line, price } of lines) Object.assign(line, { state: 1, Checkoutgood: true, discountprice: price })
  const place = seat(bill)
  if (place) place.to ??= at
  for (const pause of bill.pauses)
    if (pause.state === 0) Object.assign(pause, { state: 3, to: pause.until < at ? pause.until : at })
  for (const hold of bill.holds) if (hold.to > at) hold.to = at
  const settlement = { ...terms, charged }
  Object.assign(bill, { state: 1, settled: settlement })
  ledger(shop).closings.push({ at, bill, settlement, sign: 1 })
}

/** Takes the money for a bill that is in use, and closes it with all that was merged into it. */
export function settle(deed: Deed, bill: Bill, terms: Terms) {
  const { shop, at } = deed
  openBill(shop, bill.Id)
  const due = dueFor(deed, bill, terms)
  const { own, rest } = checkMoney(due, terms)
  // what was taken by phone was taken with a discount that somebody was allowed to give
  if (!terms.log_no) checkManual(deed, bill, due, terms.manual)
  const kind = terms.payments.some(({ type }) => type === FREE)
    ? 1
    : terms.payments.some(({ type }) => type === HUNG)
      ? 2
      : 0
  // a free order uses up neither coupon nor points: they are part of what is given
  const uses = kind === 1 ? { ...terms, coupon: 0, couponId: 0, points: 0, pointsMoney: 0 } : terms
  const given = cents(terms.coupon + terms.pointsMoney - uses.coupon - uses.pointsMoney)
  const sold = bill.roomid ? [] : bill.lines
  checkStock(shop, sold)
  const paid = moneyOf(terms.payments, type => type !== COUPON)
  useCard(deed, bill, due, uses, kind ? 0 : Math.floor(paid))
  for (const line of sold) sellGoods(deed, line.goods_id, line.quantity, bill.Id)

  bringTogether(bill)
  const made = terms.payments
    .map(({ type, money }) => ({
      type,
      money: type === FREE ? cents(money + given) : type === COUPON ? uses.coupon : money
    }))
    .filter(({ money }) => money > 0)
    .map(payment => pay(deed, bill, { ...payment, why: 'checkout', memo: terms.memo }))
  for (const each of due.bills) {
    const { bill: _bill, lines: _lines, ...money } = each
    const none = { coupon: 0, points: 0, manual: 0, couponId: 0, log_no: '', rest: 0 }
    // what the cashier took off, and what was rounded, stands on the bill that pays
    const off = {
      discount: cents(money.discount + own - due.discounts),
      coupon: uses.coupon,
      points: uses.pointsMoney,
      manual: terms.manual,
      couponId: uses.couponId,
      log_no: terms.log_no,
      buypaytype: terms.buypaytype,
      rest
    }
    const by = terms.by || deed.operator.Id
    close(deed, each, { ...money, ...none, ...(each.bill === bill && off), at, by, kind, memo: terms.memo })
  }
  const Type: Operation = kind === 1 ? '免单' : kind === 2 ? '挂单' : '结账'
  log(deed, Type, { ...aboutBill(shop, bill), Total: cents(paid + given), Memo: terms.memo })
  const member = memberOf(shop, bill.memberId)
  if (member) moveUp(deed, member)
  const consumed = cents(paid + due.prepaid)
  if (member && !kind) giveFor(deed, 6, member, bill.Id, amount => consumed >= amount)
  return made
}

/** Sells goods without a room, closed at once by `close`. A refused sale leaves no bill. */
export function sell<Made>(
  deed: Deed,
  given: Omit<Parameters<typeof newBill>[1], 'roomid'>,
  close: (bill: Bill) => Made
) {
  const bill = newBill(deed, { ...given, roomid: 0 })
  try {
    return { bill, made: close(bill) }
  } catch (refusal) {
    ledger(deed.shop).bills.delete(bill.Id)
    throw refusal
  }
}

/**
 * Undoes a checkout whole: payments, balance, points and coupon. The clock runs on, or what was charged for the time
 * stays. Goods of a sale without a room are back in the stock until it is settled again.
 */
export function reopen(deed: Deed, id: number, { goesOn, memo = '' }: { goesOn: boolean; memo?: string }) {
  const { shop, at, operator } = deed
  const bill = billById(shop, id)
  const { settled } = bill
  if (!settled) return refuse('账单已经反结账，请刷新')
  if (bill.mergedInto) refuse('账单不能反结账')
  // their money was given back already
  if ([bill, ...bill.merged].some(({ lines }) => lines.some(({ state }) => state === 2)))
    refuse('账单已有退货，不能反结账')
  if (bill.roomid && openBillOf(shop, bill.roomid)) refuse('桌台占用，无法反结账')

  undoOnCard(deed, bill.Id)
  if (settled.couponId) giveBackCoupon(deed, settled.couponId)
  takeGiftsBack(deed, 6, bill.Id)
  const undone = standing(bill).filter(({ why }) => why !== 'prepaid')
  for (const payment of undone) takeBack(deed, payment)
  // a debt that was settled is none any more, in the figures of hung and of settled bills alike
  const debt = cents(
    bill.payments.reduce((sum, { type, why, money }) => sum + (type === HUNG && why === 'checkout' ? money : 0), 0)
  )
  if (debt) {
    pay(deed, bill, { type: HUNG, money: -debt, why: 'checkout', isVoid: true })
    pay(deed, bill, { type: HUNG, money: debt, why: 'writeoff', isVoid: true })
  }
  if (!bill.roomid) for (const line of bill.lines) bringBack(deed, line.goods_id, line.quantity, bill.Id, 'reopened')
  if (settled.writtenOff) ledger(shop).writeOffs.push({ at, bill, settlement: settled, sign: -1 })
  for (const each of [bill, ...bill.merged]) {
    ledger(shop).closings.push({ at, bill: each, settlement: each.settled!, sign: -1 })
    for (const line of each.lines) {
      if (line.state === 1) Object.assign(line, { state: 0, Checkoutgood: false, discountprice: undefined })
    }
    Object.assign(each, { state: each === bill ? 0 : 9, settled: undefined })
  }
  const place = seat(bill)
  if (place) place.to = undefined
  if (goesOn) bill.stop = undefined
  else if (place) bill.stop ??= { at: settled.at, automatic: false }
  const lastje = sum(undone.map(({ type, money }) => (type === COUPON ? 0 : money)))
  bill.reopenings.push({ opdate: timeText(at), lastje, MasterName: operator.MasterName, memo })
  log(deed, '反结账', { ...aboutBill(shop, bill), Total: lastje, Memo: memo })
  return bill
}
