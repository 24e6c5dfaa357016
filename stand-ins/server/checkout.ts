/*
 * Closes bills against the money that the desk sends, for rooms and for direct sales, and plays
 * the payment provider for scanned codes. Both ways of saving prepare a bill and its total and
 * hand them to settle, which makes its checks before it changes the member, the bill or its lines.
 * A refusal is thrown, so what a handler does after settle happens only for a settled bill.
 * Scanned codes run apart from this: one that waits leaves a trade in a table of the shop, and
 * each query counts it down.
 */
import type {
  DiscountRange,
  PaymentEntry,
  PaymentsEndpoints,
  ProviderAnswer,
  RoomCheckoutSave,
  SaleLine,
  SaleSave,
  SavedPayment
} from '../../contract'
import type { Answers } from './answers'
import {
  changed,
  consumptionBill,
  lineOf,
  lineTotal,
  mergedBills,
  newBill,
  openBill,
  payable,
  payNames,
  prepaidOf,
  seat,
  type Bill
} from './bills'
import { now, timeText } from './clock'
import { kept, nextId } from './company'
import { cents } from './fees'
import { checkStock, takeStock } from './goods'
import { memberOf } from './members'
import { approve, done, refuse, type Visit } from './visit'

/**
 * Empty or missing amounts count as 0, so that one blank field does not turn the whole sum into
 * NaN.
 */
const sum = (numbers: number[]) => cents(numbers.reduce((total, number) => total + Number(number || 0), 0))

/** Checks that the money covers the bill, takes it, and closes the bill. */
function settle(visit: Visit, bill: Bill, save: RoomCheckoutSave | SaleSave, total: number, prepaid: number) {
  const { shop, operator } = visit
  const entries = JSON.parse(save.paytypes) as PaymentEntry[]
  const free = entries.some(entry => entry.paytype === 6)
  const hung = entries.some(entry => entry.paytype === 7)
  const discounts = sum([save.discountMTmoney, save.discountactivity, save.yhmoney, save.discountpoint])
  // Paytype 9 is not counted as paid, so an amount given only there ends up in memberDiscount
  // below.
  const paid = sum(entries.filter(entry => entry.paytype !== 9).map(entry => entry.realValue))
  // The total worked out here must equal the one the desk sends; when the bill has changed in
  // between, the two differ and nothing is taken.
  if (cents(save.totalmoney) !== total) refuse('账单金额已变化，请重新结账')
  // member prices are the desk's: what is neither paid nor discounted otherwise, and at most the whole
  const memberDiscount = cents(total - prepaid - discounts - paid)
  // A negative rest means that too much was given: of 100 with 20 prepaid and 10 discounted, a
  // payment of 75 leaves -5.
  if (entries.some(entry => entry.realValue < 0) || discounts < 0 || memberDiscount < 0) refuse('付款金额不正确')

  const member = bill.memberId ? memberOf(shop, bill.memberId) : undefined
  // With 200 due, 50 prepaid, 20 discounted and 100 paid, 30 are left over. Only a member with
  // IsDiscountCard may have that as a member price; for others it is missing money.
  if (memberDiscount > 0 && !member?.IsDiscountCard) refuse('付款金额不够')
  const fromCard = sum(entries.filter(entry => entry.paytype === 8).map(entry => entry.realValue))
  // The part of the card payment that comes out of GiftMoney: 120 by card with a SongMoney of 20
  // takes 100 from Money and 20 from GiftMoney.
  const fromGift = cents(save.SongMoney)
  if (fromCard || save.RefPoint || save.couponId) {
    if (!member) return refuse('会员不存在')
    if (cents(fromCard - fromGift) > member.Money || fromGift > member.GiftMoney) refuse('会员余额不足')
    if (save.RefPoint > member.Point) refuse('会员积分不够')
    const coupon = member.coupons.find(coupon => coupon.Id === save.couponId)
    if (save.couponId && !coupon) refuse('优惠券已使用')
    // No refusal follows from here on, so a refused checkout leaves the member's money, points and
    // coupons as they were.
    member.Money = cents(member.Money - (fromCard - fromGift))
    member.GiftMoney = cents(member.GiftMoney - fromGift)
    member.Point -= save.RefPoint
    member.TotalRefPoint += save.RefPoint
    if (coupon) member.coupons.splice(member.coupons.indexOf(coupon), 1)
  }
  if (member?.IsPointCard && !free && !hung) {
    // Whole points only: 88.80 earns 88. Prepaid money is not part of it, and the points come
    // after the check of RefPoint, so a bill cannot be paid with the points it earns.
    const earned = Math.floor(paid)
    member.Point += earned
    member.TotalPoint += earned
  }

  const record = ({ paytype, payValue, realValue }: PaymentEntry) => ({
    paytypeid: paytype,
    paytypename: payNames[paytype],
    paymoney: paytype === 0 ? realValue : Math.min(payValue, realValue),
    orderdate: timeText(now()),
    MasterName: operator.MasterName,
    memo: save.memo,
    bill_id: bill.Id
  })
  // Entries of 0 leave no payment on the bill, though the returned list still names them.
  bill.payments.push(...entries.filter(entry => entry.realValue > 0).map(record))
  for (const line of bill.lines) line.Checkoutgood = true
  // Free wins over hung when the entries hold both, here and in kind below.
  bill.state = free ? 10 : hung ? 4 : 1
  bill.settled = {
    at: now(),
    by: Number(save.staffid) || operator.Id,
    kind: free ? 1 : hung ? 2 : 0,
    total,
    memberDiscount,
    couponDiscount: cents(save.discountMTmoney),
    activityDiscount: cents(save.discountactivity),
    pointsDiscount: cents(save.discountpoint),
    manualDiscount: cents(save.yhmoney),
    points: save.RefPoint,
    memo: save.memo,
    log_no: save.log_no
  }
  return entries.map(({ paytype, realValue }): SavedPayment => ({
    paytypename: payNames[paytype],
    payvalue: cents(realValue)
  }))
}

/** Trades that the customer still has to confirm, with the queries that are left. */
const trades = kept(() => new Map<string, { left: number; amount: number }>())

/**
 * The bounds meet at one cent, so no amount in whole cents falls between the two.
 */
const ranges: DiscountRange[] = [
  { Id: 1, type: 1, roletype: 2, RoleName: '收银员', startnum: 0, endnum: 100, yhnum: 10 },
  { Id: 2, type: 1, roletype: 2, RoleName: '收银员', startnum: 100.01, endnum: 99999, yhnum: 30 }
]

export const checkoutAnswers: Answers<PaymentsEndpoints> = {
  'Tea/CheckOut': ({ id }, { shop }) => {
    const bill = openBill(shop, id)
    // Pauses in state 2 are left out, and one that still runs is shown as ending now.
    return done({
      bill: [consumptionBill(shop, bill)],
      despositlog: bill.pickups,
      pauseTime: bill.pauses
        .filter(pause => pause.state !== 2)
        .map(pause => ({ startdate: timeText(pause.from), enddate: timeText(pause.to ?? now()) }))
    })
  },
  'Tea/SaveBill': (save, visit) => {
    const { shop } = visit
    const bill = openBill(shop, Number(save.billids.split(',')[0]))
    const merged = mergedBills(shop, bill)
    // Only a free bill needs approval, and it is asked for before settle touches anything.
    if ((JSON.parse(save.paytypes) as PaymentEntry[]).some(entry => entry.paytype === 6)) approve(visit, save.password)
    // What was prepaid on the merged bills counts towards this one settlement too.
    const prepaid = sum([bill, ...merged].map(prepaidOf))
    const data = settle(visit, bill, save, payable(shop, bill), prepaid)
    // The merged bills share the record that settle has just written, but the total stands on the
    // main bill alone, so that adding up bills does not count it twice.
    for (const each of merged) each.settled = { ...bill.settled!, total: 0, memberDiscount: 0, activityDiscount: 0 }
    const place = seat(bill)
    // Ended only after settle, so that a refused checkout leaves the place running.
    if (place) place.to = now()
    changed(visit, bill.roomid)
    visit.push('Jiezhang', String(bill.roomid))
    visit.push('RealTeaDataMsg', '')
    return done({ status: 1 as const, msg: '', data: { data } })
  },
  'Tea/deliverNewSaleBill': (save, visit) => {
    const { shop } = visit
    const lines = JSON.parse(save.str) as SaleLine[]
    if (!lines.length) refuse('请选择商品')
    checkStock(shop, lines)
    const bill: Bill = newBill(shop, {
      roomid: 0,
      opuser: Number(save.staffid),
      memberId: Number(save.memid) || 0,
      memo: save.memo,
      lines: lines.map(({ goods_id, quantity, ispz, LabelNames: labels, opuser }) =>
        lineOf(shop, nextId(), { goods_id, quantity: Number(quantity), gift: ispz === 1, labels, by: Number(opuser) })
      )
    })
    try {
      const data = settle(visit, bill, save, sum(bill.lines.map(lineTotal)), 0)
      // Stock goes out only once the sale is settled; a refused payment takes none.
      for (const line of bill.lines) takeStock(shop, line.goods_id, line.quantity, '销售', bill.Id)
      visit.push('RealTeaDataMsg', '')
      return done({ data: { Id: bill.Id, data } })
    } catch (refusal) {
      // The bill had to exist before settle could check the payment, so a refusal marks it with
      // state 2 instead of leaving it open, and goes on to the desk.
      bill.state = 2
      throw refusal
    }
  },
  'Tea/PrintBill': () => done(1),
  'Tea/checkpass': ({ Id, password }, { shop }) =>
    memberOf(shop, Id)?.password === password ? done(1) : refuse('支付密码错误'),
  'Setting/Get_Yhqj': () => done(ranges),

  'Tea/ScanningMemeber': ({ total_amount, auth_code }, { shop }) => {
    const provider = (result: ProviderAnswer) => ({ code: '2' as const, result, message: String(total_amount) })
    if (auth_code.startsWith('paid')) {
      return provider({ code: 'BBS00000', msg: '支付成功', resp_data: { log_no: `LOG${nextId()}` } })
    }
    // "wait3" gives 3 and "never" gives Infinity, which no countdown uses up. Other codes give
    // NaN, and "wait0" gives 0; both count as expired.
    const waits = auth_code.startsWith('never') ? Infinity : Number(/^wait(\d+)/.exec(auth_code)?.[1])
    if (waits) {
      const out_trade_no = `T${nextId()}`
      trades(shop).set(out_trade_no, { left: waits, amount: total_amount })
      return provider({ code: 'BBS10000', msg: '等待用户确认', resp_data: { out_trade_no } })
    }
    return provider({ code: 'BBS20001', msg: '付款码已失效，请刷新后重试' })
  },
  'Tea/tradequery': ({ out_trade_no }, { shop }) => {
    const trade = trades(shop).get(out_trade_no) ?? refuse('交易不存在')
    // With "wait3" the first two queries answer USERPAYING and the third SUCCESS. The trade stays
    // in the table, so later queries answer SUCCESS as well.
    trade.left--
    const paid = trade.left <= 0
    return done({
      trade_state: paid ? 'SUCCESS' : 'USERPAYING',
      total_amount: trade.amount,
      log_no: paid ? `LOG-${out_trade_no}` : ''
    })
  },
  'Tea/GetShareGoodMoney': () => done(20)
}
