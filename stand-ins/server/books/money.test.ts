/*
 * Exercises the money side of a tea shop with Vitest: settling and re-opening bills, debts,
 * returned goods, prepayments, shifts and recharges. The company is rebuilt before each test, and
 * the tests name its bills, rooms, goods and staff by fixed numbers. Operations take a deed, and
 * making one moves the shared clock on by a minute, so later steps have later times. Most tests
 * note a card, a count or the till's figures first, act through `pay` or the book's own functions,
 * and compare afterwards.
 */
import { beforeEach, expect, it } from 'vitest'
import type { HandoverRecord, MemberRecharge } from '../../../contract'
import { minutesLater, timeText } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import type { Deed } from '../visit'
import { billById, ledger, openBillOf } from './bills'
import { cancelRecharge, recharge } from './cards'
import { noTerms, reopen, settle, type Terms } from './checkout'
import { couponsOf } from './coupons'
import { owed, writeOff } from './debts'
import { cents } from './fees'
import { figures, handOver, shifts, statement } from './handovers'
import { order, returnGoods } from './lines'
import { memberOf, setCardState } from './members'
import { prepay, standing } from './payments'
import { quote } from './prices'
import { receivedOn } from './received'
import { hold, release } from './stops'
import { stockroom } from './stock'
import { total } from './sums'
import { cancelBill, changeTable, merge, openTable } from './tables'

/** The table of 王清和, with 100 yuan prepaid. */
const TABLE = 13
/** May take off anything by hand. */
const OWNER = 12
let clock: Date

// The order matters: the company is emptied, then filled, and the clock starts again from the
// present. Without this, points and money spent in one test would upset the balances that the next
// one expects.
beforeEach(() => {
  resetCompany()
  fillShops()
  clock = new Date()
})

/** The next minute, with somebody at the desk. */
function deed(staff = 13): Deed {
  // Every call costs a minute, also one made just to get at the shop. Shop and staff are looked up
  // anew, since `resetCompany` runs before each test.
  clock = minutesLater(clock, 1)
  return { shop: company.shops[0]!, operator: company.staff.find(({ Id }) => Id === staff)!, at: clock }
}
/**
 * Copies five numbers out of the member, so a result kept as `before` does not change along with
 * the card.
 */
const card = (id = 1) => {
  const { Money, GiftMoney, Point, TotalPoint, TotalRefPoint } = memberOf(deed().shop, id)!
  return { Money, GiftMoney, Point, TotalPoint, TotalRefPoint }
}

/** Settles a bill; what is left to pay comes in as `type`. */
function pay(id: number, type: 0 | 6 | 7 | 8, more: Partial<Terms> = {}) {
  // One deed serves both the quote and the settlement, so no minute passes between the total that
  // was quoted and the one that is checked.
  const at = deed()
  const bill = billById(at.shop, id)
  const { total, activity, due } = quote(at.shop, bill, at.at)
  const { coupon = 0, pointsMoney = 0, payments = [] } = more
  // What remains after coupon, points and the payments given: 200 due with a coupon of 30, points
  // for 10 and 120 from the card leaves 40. It is rounded to cents because subtracting fractions
  // leaves tiny remainders. A `manual` amount is not counted here.
  const rest = payments.reduce((left, { money }) => left - money, due - coupon - pointsMoney)
  const all = [...payments, { type, money: Math.round(rest * 100) / 100 }]
  // `more` comes after the quoted total and activity, so a test can put wrong ones in their place.
  // The payments come last, because they must include the remainder.
  settle(at, bill, { ...noTerms, total, activity, ...more, payments: all })
  return bill
}

it('a re-opened bill gives back money, points and coupon, and keeps what was prepaid', () => {
  const before = card()
  const { shop } = deed()
  const coupons = () => couponsOf(shop, memberOf(shop, 1), clock).length
  const coupon = couponsOf(shop, memberOf(shop, 1), clock)[0]!
  const cash = figures(shop).xj
  // Of the 120 from the card 50 is gift money, so 70 leaves `Money`, which ends at 790. The 100
  // prepaid earlier is already on the bill and is not among these payments.
  const bill = pay(TABLE, 0, {
    coupon: 30,
    couponId: coupon.Id,
    points: 1000,
    pointsMoney: 10,
    gift: 50,
    payments: [{ type: 8, money: 120 }]
  })
  expect(card()).toMatchObject({ Money: 790, GiftMoney: 50, TotalRefPoint: 1000 })
  expect(coupons()).toBe(2)
  expect(() => pay(TABLE, 0)).toThrow()

  reopen(deed(), TABLE, { goesOn: false })
  expect([card(), coupons(), figures(shop).xj]).toEqual([before, 3, cash])
  // Payments made at the checkout no longer stand after re-opening; the 100 from before it does,
  // and counts towards the next checkout.
  expect(standing(bill).map(({ why, money }) => [why, money])).toEqual([['prepaid', 100]])
  expect(bill.lines.every(({ state }) => state === 0)).toBe(true)
})

it('a free order uses up neither points nor coupon', () => {
  const before = card()
  const { shop } = deed()
  const couponId = couponsOf(shop, memberOf(shop, 1), clock)[0]!.Id
  // Type 6 makes the order free. The terms still ask for a coupon and points, but the settlement
  // must record both as 0 and leave the card untouched.
  const { settled } = pay(TABLE, 6, { coupon: 30, couponId, points: 1000, pointsMoney: 10 })
  expect(settled).toMatchObject({ kind: 1, coupon: 0, points: 0 })
  expect([card(), couponsOf(shop, memberOf(shop, 1), clock).length]).toEqual([before, 3])
})

// Each row spoils one thing in terms that `pay` otherwise makes fit. With `manual` at -20, for
// example, the payments add up to what is due without the extra 20, so they fall short.
it.each<[string, Partial<Terms>]>([
  ['more from the card than is on it', { payments: [{ type: 8, money: 861 }] }],
  ['a discount that the shop does not give', { activity: 50 }],
  ['less than is due', { manual: -20 }],
  ['points that pay more than they are worth', { points: 10, pointsMoney: 50 }],
  ['another total', { total: 1 }]
])('a checkout with %s is refused and changes nothing', (_name, terms) => {
  const { shop } = deed()
  // `pay` fills up with what is due less the 861 from the card; on a small bill that remainder
  // would be negative.
  order(deed(), TABLE, [{ goods_id: 12, quantity: 30, by: 13 }])
  // Taken after the order and before the attempt. Card, payments and closings are counted
  // together, so a checkout that fails halfway would show in one of them.
  const before = [card(), billById(shop, TABLE).payments.length, ledger(shop).closings.length]
  expect(() => pay(TABLE, 0, terms)).toThrow()
  expect([card(), billById(shop, TABLE).payments.length, ledger(shop).closings.length]).toEqual(before)
})

it('a hung bill is settled once, for what was hung', () => {
  const bill = pay(12, 7)
  const debt = owed(bill)
  expect(debt).toBeGreaterThan(0)
  // Gives back a function, so that `toThrow` can run the attempt itself. The same debt is tried
  // with one yuan too little, then in full, then once more.
  const by = (money: number) => () => writeOff(deed(), [12], { payments: [{ type: 0, money }] })
  expect(by(debt - 1)).toThrow('付款金额与挂单金额不符')
  const before = figures(deed().shop)
  by(debt)()
  const { xj, xzje, gdje } = figures(deed().shop)
  expect([xj - before.xj, xzje - before.xzje, gdje]).toEqual([debt, debt, before.gdje])
  expect(bill.settled!.kind).toBe(3)
  expect(by(debt)).toThrow('已销账')

  // Re-opening undoes both steps: the money of the write-off goes out again, and `gdje`, which the
  // write-off had left alone, now falls by the debt.
  reopen(deed(), 12, { goesOn: false })
  const after = figures(deed().shop)
  expect([after.xj, after.xzje, after.gdje]).toEqual([before.xj, before.xzje, before.gdje - debt])
})

it('a card that may not pay leaves the debt as it was', () => {
  const { shop } = deed()
  const bill = billById(shop, 5)
  const debt = owed(bill)
  setCardState(deed(), memberOf(shop, bill.memberId)!, 2)
  // The cash part would be accepted by itself. As the card is refused, the 9.6 must not stay on
  // the bill either, so one standing payment is expected as before.
  const payments: Terms['payments'] = [
    { type: 0, money: 9.6 },
    { type: 8, money: debt - 9.6 }
  ]
  expect(() => writeOff(deed(), [5], { memberId: bill.memberId, payments })).toThrow('挂失')
  expect([owed(bill), standing(bill).length]).toEqual([debt, 1])
})

it('no more of a line comes back than is left of it, in goods or in money', () => {
  const { shop } = deed()
  const bill = pay(10, 0)
  const [tea] = bill.lines as [(typeof bill.lines)[number]]
  const stock = () => stockroom(shop).goods[0]!.StockNum
  const before = stock()
  const back = (quantity: number, money: number) => () =>
    returnGoods(deed(), 10, tea.id, { quantity, money, way: '现金' })
  expect(back(3, 0)).toThrow('数量')
  back(1, 100)()
  // After one piece and 100 yuan came back, one piece and 36 yuan are left. So 37 yuan, two pieces
  // and a negative amount are each refused, and the 36 on the next line still goes through.
  expect([back(1, 37), back(2, 0), back(1, -1)].map(each => expect(each).toThrow())).toHaveLength(3)
  back(1, 36)()
  expect(stock()).toBe(before + 2)
  expect(() => reopen(deed(), 10, { goesOn: false })).toThrow('已有退货')
})

it('a role takes no more off by hand than its range allows, and an odd amount with it', () => {
  const settleWith = (staff: number, off: number) => () => {
    const at = deed(staff)
    const bill = billById(at.shop, 10)
    const { total, activity, due } = quote(at.shop, bill, at.at)
    // The fraction of a yuan is added to what is taken off: with 136.5 due and 30 off, `manual` is
    // 30.5 and 106 is paid. The half yuan does not count against the range of 30.
    const manual = off + due - Math.floor(due)
    const payments = [{ type: 0 as const, money: due - manual }]
    settle(at, bill, { ...noTerms, total, activity, manual, payments })
  }
  const cashier = company.staff.find(({ role }) => role?.RoleName === '收银员')!.Id
  expect(settleWith(cashier, 31)).toThrow('授权范围:30元')
  settleWith(cashier, 30)()
})

it('no more money comes back than the bill has received', () => {
  const bill = billById(deed().shop, 10)
  const { total } = quote(deed().shop, bill, deed().at)
  // Everything but 8 yuan is taken off by hand, which needs the owner's role. Returns are then
  // limited by the 8 received and not by the price of the goods: after 5 came back, 3 are left and
  // 4 is refused.
  settle(deed(OWNER), bill, { ...noTerms, total, manual: total - 8, payments: [{ type: 0, money: 8 }] })
  const back = (money: number) => () => returnGoods(deed(), 10, bill.lines[0]!.id, { quantity: 1, money, way: '现金' })
  expect(back(8.01)).toThrow('实收8元')
  back(5)()
  expect(back(4)).toThrow('实收3元')
})

it('goods that came back leave no points behind', () => {
  const before = card().Point
  const [tea] = pay(TABLE, 0).lines
  const earned = card().Point - before
  returnGoods(deed(), TABLE, tea!.id, { quantity: 1, money: 20.5, way: '现金' })
  // Returning 20.5 yuan costs 21 points, a whole number. The check that more than 21 were earned
  // makes sure that the points could really be taken.
  expect([earned > 21, card().Point]).toEqual([true, before + earned - 21])
})

it('goods of a merged bill that came back are not paid for again with its main bill', () => {
  const { shop } = deed()
  const [part] = billById(shop, 1).merged
  returnGoods(deed(), part!.Id, part!.lines[0]!.id, { quantity: 1, money: 10, way: '现金' })
  // The table changes between the return and the re-opening; the return on the merged part must
  // still be found through the main bill.
  changeTable(deed(), 331, 336, 3, true)
  expect(() => reopen(deed(), 1, { goesOn: false })).toThrow('已有退货')
})

it('what was prepaid on a merged bill stands with the rest on the one that pays, and once in the till', () => {
  const { shop } = deed()
  const { pos } = figures(shop)
  const [part, main] = [openBillOf(shop, 311)!, billById(shop, TABLE)]
  prepay(deed(), part.Id, 1, 33, '')
  merge(deed(), main.roomid, [part.roomid])
  // Quoted after the merge, so `prepaid` holds the 33 of the other bill too, and before `pay`,
  // while something is still due.
  const { due, prepaid } = quote(shop, main, clock)
  pay(TABLE, 0)
  expect(receivedOn(shop, main)).toBeCloseTo(due + prepaid, 2)
  expect([receivedOn(shop, part), figures(shop).pos - pos]).toEqual([0, 33])
})

it('a bill with prepaid money is not cancelled', () => {
  const at = deed()
  const { Id } = openTable(at, { roomid: 312, rule: 1, opened: at.at, peoples: 2, opuser: 13 })
  prepay(deed(), Id, 2, 50, '')
  expect(() => cancelBill(deed(), Id)).toThrow('请退回预付款')
  prepay(deed(), Id, 2, -50, '')
  expect(cancelBill(deed(), Id).state).toBe(2)
})

it('one desk holds the clock, and it alone lets it go on', () => {
  hold(deed(), TABLE, 'one')
  expect(() => hold(deed(), TABLE, 'other')).toThrow()
  expect(() => release(deed(), TABLE, 'other')).toThrow()
  // Holding again from the same desk is allowed and does not add up: the single release that
  // follows frees the clock for the other desk.
  hold(deed(), TABLE, 'one')
  release(deed(), TABLE, 'one')
  hold(deed(), TABLE, 'other')
  // a hold that nobody releases ends by itself
  clock = minutesLater(clock, 10)
  hold(deed(), TABLE, 'one')
})

it('a shift is handed over once, however often it is sent, and never by two', () => {
  const { shop } = deed()
  // `LiucunMoney` is read before the handover, so it still shows the 500 of the old shift below,
  // while the record hands over 300.
  const { from, LiucunMoney } = shifts(shop).running
  const record = { JBName: '顾青', StartTime: timeText(from), LiucunMoney: '300' } as HandoverRecord
  prepay(deed(), 12, 0, 80, '')
  const before = figures(shop)
  const first = handOver(deed(), record, 'one')
  expect(first).toMatchObject({ LiucunMoney: 300, figures: before })
  expect([LiucunMoney, figures(shop).xj]).toEqual([500, 0])
  // The same key gives back the very same paper, although a new shift is running by then. Another
  // key with the old start time is refused.
  expect(handOver(deed(), record, 'one')).toBe(first)
  expect(() => handOver(deed(15), record, 'other')).toThrow('已由其他员工交班')
  // what was prepaid in one shift is not taken again in the next
  pay(12, 0)
  // `pay` puts the remainder last, so this is the amount paid at the checkout, without the 80 that
  // the previous shift took.
  expect(figures(shop).xj).toBe(billById(shop, 12).payments.at(-1)!.money)
})

it('the papers of all shifts come to the goods sold, also of a bill that the next shift re-opened', () => {
  const { shop } = deed()
  const close = () => {
    const { from } = shifts(shop).running
    return handOver(deed(), { JBName: '顾青', StartTime: timeText(from) } as HandoverRecord)
  }
  /** The list of a paper, which has the prices that were charged, and its sum of goods less what was taken off. */
  const goods = ({ figures, Yjgoods }: ReturnType<typeof statement>) => [
    total(Yjgoods, ({ discounttotal }) => discounttotal),
    cents(figures.phraseMoney - figures.discount - figures.hdyh)
  ]
  // Ends the shift that the filled shop was in, so the next paper holds just the bill settled
  // below.
  close()
  const bill = pay(10, 0)
  const first = close()
  const [sold] = goods(first) as [number]
  expect([sold > 100, goods(first)]).toEqual([true, [sold, sold]])
  // A deep copy, since re-opening and the second shift must not alter the list on a paper already
  // closed.
  const printed = structuredClone(first.Yjgoods)

  reopen(deed(), 10, { goesOn: false })
  // The first paper keeps its sale, so the running shift carries the same sum as a minus. Settling
  // again brings it back, and the second paper comes to the one added cake.
  expect(goods(statement(shop))).toEqual([-sold, -sold])
  order(deed(), 10, [{ goods_id: 12, quantity: 1, by: 13 }])
  pay(10, 0)
  const second = close()
  const cake = bill.lines.at(-1)!
  expect(second.Yjgoods.map(({ quantity, children }) => [quantity, children?.map(({ Name }) => Name)])).toEqual([
    [1, [cake.GoodsName]]
  ])
  expect([goods(second), first.Yjgoods]).toEqual([[cake.discountprice, cake.discountprice], printed])
})

it('a cancelled recharge leaves the card as if it had never been', () => {
  const before = card()
  const payLog = { MemID: 1, PayMoney: 500, PayWx: 500, SongMoney: 50, SongPoint: 25 } as MemberRecharge['payLog']
  const { Id } = recharge(deed(), { payLog, isPrint: false, StaffID: 13 })
  // Shows that the recharge did change the card; otherwise the comparison after the cancelling
  // would prove nothing.
  expect(card()).not.toEqual(before)
  cancelRecharge(deed(), Id)
  expect(card()).toEqual(before)
  expect(() => cancelRecharge(deed(), Id)).toThrow()
})
