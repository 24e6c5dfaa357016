/*
 * Fills the shops with their made-up history and checks that the books agree with one another. For
 * each of four moments the clock is held still and the company is reset and filled once; the tests
 * of that round then read the same books. Stock, cards, bills, handovers and deposits must add up
 * from their records, and the first shop must show the figures that journeys expect. Two tests at
 * the end fill the shops anew, one for the kinds of bills and one for bills that must not depend
 * on the hour.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { payTypes } from '../../../contract'
import { billsOf, lastChosenId, ledger, type Bill } from '../books/bills'
import { cardMoves } from '../books/cards'
import { cashbook } from '../books/cashbook'
import { couponsOf } from '../books/coupons'
import { owed } from '../books/debts'
import { depositRoom } from '../books/deposits'
import { cents } from '../books/fees'
import { figures, shifts } from '../books/handovers'
import { memberOf, members } from '../books/members'
import { standing } from '../books/payments'
import { stockroom } from '../books/stock'
import { company, resetCompany, type Shop } from '../company'
import { fillShops } from './index'

/**
 * Rounded once, after adding, so that 0.1 + 0.2 compares equal to 0.3.
 */
const sum = <Row>(rows: Iterable<Row>, of: (row: Row) => number) =>
  cents([...rows].reduce((total, row) => total + of(row), 0))
const teaHouses = () => company.shops.filter(({ warehouse }) => !warehouse)

/** What a settled bill and those merged into it came to, less all that was taken off. */
const charged = (bill: Bill) =>
  sum([bill, ...bill.merged], ({ settled }) => {
    // The bill and those merged into it must be settled before this is called. Four parts add up
    // and the rest, in `off`, is taken away: 100 and 60, less a discount of 10 and a coupon of 20,
    // give 130.
    const { phraseMoney, roomMoney, serviceMoney, lacking, ...off } = settled!
    const discounts = off.discount + off.discountroom + off.discountservice + off.activity
    return phraseMoney + roomMoney + serviceMoney + lacking - discounts - off.coupon - off.points - off.manual
  })

// the demo is opened on any day at any hour, and its history ends there
const moments = ['2027-01-04 13:20', '2027-03-01 00:05', '2028-02-29 08:20', '2027-12-31 23:50']
describe.each(moments)('six weeks of business, up to %s', moment => {
  beforeAll(() => {
    // The clock has to be set before the filling, since the history is built to end at the current
    // time.
    vi.useFakeTimers({ now: new Date(moment) })
    resetCompany()
    fillShops()
  })
  // Gives the real clock back, so that the fake time does not reach the tests after these rounds.
  afterAll(() => void vi.useRealTimers())

  it('what moved is what lies on the shelves', () => {
    for (const shop of company.shops) {
      const { goods, movements } = stockroom(shop)
      const moved = (id: number) => movements.filter(({ goods_id }) => goods_id === id)
      // The sum starts from nothing, so this holds only if the opening stock is written down as a
      // movement too.
      expect(goods.map(({ Id }) => sum(moved(Id), ({ quantity }) => quantity))).toEqual(
        goods.map(({ StockNum }) => StockNum)
      )
      // Looks at single records as well: a right total could hide one that does not add up or that
      // went below 0.
      expect(movements.every(({ before, quantity, after }) => before + quantity === after && after >= 0)).toBe(true)
    }
  })

  it('every card holds what its records come to, one following the other', () => {
    const moves = cardMoves(company.shops[0]!)
    for (const member of members(company.shops[0]!)) {
      // Cards start from nothing here, so what a member had at the beginning needs a record of its
      // own.
      let [money, gift, points] = [0, 0, 0]
      for (const move of moves.filter(each => each.member === member)) {
        // Comparing `before` with the running sums makes the order of `cardMoves` part of the
        // check. The next line opens with a semicolon because its bracket would otherwise be read
        // as an index on this expression.
        expect(move.before).toEqual({ money, gift, points })
        ;[money, gift, points] = [cents(money + move.money), cents(gift + move.gift), cents(points + move.points)]
      }
      expect([money, gift, points]).toEqual([member.Money, member.GiftMoney, member.Point])
    }
  })

  it('every bill was paid to the cent, from the card where its record says so', () => {
    const spent = cardMoves(company.shops[0]!)
    for (const shop of teaHouses()) {
      // A merged bill is passed over here and counted with the bill that took it in, by `charged`
      // and by `prepaid`.
      for (const bill of billsOf(shop).filter(({ settled, mergedInto }) => settled && !mergedInto)) {
        // Type 9 is left out on the bill itself, while `prepaid` takes whatever stands on the
        // merged bills.
        const paid = standing(bill).filter(({ type }) => type !== 9)
        const prepaid = bill.merged.flatMap(standing)
        // The id is on both sides so that a failure names the bill.
        expect([bill.Id, sum([...paid, ...prepaid], ({ money }) => money)]).toEqual([bill.Id, charged(bill)])
        // `spent` is read through the first shop but has to hold the moves of the other tea houses
        // too, so the shop is compared along with the bill's id.
        const own = spent.filter(move => move.billId === bill.Id && move.shop === shop)
        const byCard = paid.filter(({ type }) => type === 8)
        const back = ledger(shop).refunds.filter(refund => refund.bill === bill && refund.Backway === '会员余额')
        // Spending lowers the card, hence the minus signs. If 100 was paid by card, 80 of it money
        // and 20 gift, and 30 was given back, the moves come to -70 and the right side to 100 -
        // 30.
        expect([bill.Id, sum(own, ({ money, gift }) => -money - gift)]).toEqual([
          bill.Id,
          cents(sum(byCard, ({ money }) => money) - sum(back, ({ money }) => money))
        ])
      }
    }
  })

  it('the handovers and the shift that runs count each payment once', () => {
    for (const shop of teaHouses()) {
      const { handovers, running } = shifts(shop)
      // The running shift is not among the handovers yet; without its figures, payments since the
      // last one would be lacking.
      const all = [...handovers.map(each => each.figures), figures(shop)]
      const { payments, refunds, closings } = ledger(shop)
      for (const field of ['xj', 'wx', 'zfb', 'pos', 'qt', 'hyje'] as const) {
        // Several pay types may feed one field. The `in` check passes over those that have no
        // `takings`.
        const codes = payTypes.filter(type => 'takings' in type && type.takings === field).map(({ code }) => code)
        const own = payments.filter(({ type }) => codes.some(code => code === type))
        expect([field, sum(all, each => each[field])]).toEqual([field, sum(own, ({ money }) => money)])
      }
      // `cardMoves` may bring moves made in other shops, and these belong to the handovers there.
      const recharged = cardMoves(shop).filter(move => move.shop === shop)
      expect(sum(all, ({ vipczsr }) => vipczsr)).toBe(
        sum(recharged, ({ paid }) => sum(Object.values(paid), part => part))
      )
      expect(sum(all, ({ tkje }) => tkje)).toBe(sum(refunds, ({ money }) => money))
      // The entry's money carries no sign of its own: with a falsy `CType` it counts as spent.
      const book = sum(cashbook(shop), ({ CType, Money }) => (CType ? Money : -Money))
      expect(sum(all, ({ mdsr, mdzc }) => mdsr - mdzc)).toBe(book)
      // A closing counts with its sign, so two of the same discount and opposite signs cancel out.
      expect(sum(all, ({ discount }) => discount)).toBe(
        sum(closings, ({ sign, settlement }) => sign * settlement.discount)
      )
      // what was hung, and neither written off nor undone since, is still owed
      const hung = payments.filter(({ type }) => type === 7)
      expect(sum(hung, ({ money }) => money)).toBe(sum(billsOf(shop), owed))
      // `slice(1)` moves the indices by one, so `handovers[index]` is the handover before: the
      // second is held against the first, the third against the second. A gap or an overlap
      // between shifts fails here.
      expect(handovers.slice(1).every(({ from }, index) => from === handovers[index]!.to)).toBe(true)
      expect(running.from).toBe(handovers.at(-1)!.to)
    }
  })

  it('the deposits hold what was left and not taken', () => {
    const { deposits, moves } = depositRoom(company.shops[0]!)
    const of = (deposit: unknown, opertype: string) =>
      sum(
        moves.filter(move => move.deposit === deposit && move.opertype === opertype),
        ({ qty }) => qty
      )
    // Taking goods out raises `getqty` and leaves `qty` at what was brought in: 5 brought and 2
    // taken read 5 and 2, not 3.
    expect(deposits.map(deposit => [of(deposit, '寄存'), of(deposit, '领取')])).toEqual(
      deposits.map(({ qty, getqty }) => [qty, getqty])
    )
  })

  it('the afternoon is the one that journeys know', () => {
    const shop = company.shops[0]!
    const card = (id: number) => {
      const { Money, GiftMoney, Point, TotalRefPoint } = memberOf(shop, id)!
      return [Money, GiftMoney, Point, TotalRefPoint]
    }
    expect([1, 2, 3, 4, 5].map(card)).toEqual([
      [860, 100, 5200, 0],
      [3200, 300, 12000, 0],
      [20, 0, 300, 0],
      [0, 0, 80, 0],
      [66, 0, 0, 0]
    ])
    expect(couponsOf(shop, memberOf(shop, 1), new Date()).map(({ definition }) => definition.CouponName)).toEqual([
      '新年茶礼券',
      '全场折扣券',
      '满千立减'
    ])
    const open = billsOf(shop).filter(({ state }) => state === 0)
    // Sorted by id, so the order in which `billsOf` lists the open bills does not matter.
    expect(open.map(({ Id, roomid }) => [Id, roomid]).sort(([one], [other]) => one! - other!)).toEqual([
      [10, 311],
      [11, 314],
      [12, 322],
      [13, 331],
      [14, 333],
      [15, 341]
    ])
    // Compared by position, so goods put in between others would shift the whole row.
    expect(stockroom(shop).goods.map(({ StockNum }) => StockNum)).toEqual([
      60, 60, 60, 2, 60, 60, 60, 0, 60, 60, 60, 0, 60, 60, 60, 0, 0, 0, 60, 60, 60, 60, 0
    ])
  })
})

// Sets no fake clock: the kinds have to turn up whatever the real day and hour.
it('there are bills of every kind', () => {
  resetCompany()
  fillShops()
  const count = (shop: Shop, is: (bill: Bill) => unknown) => billsOf(shop).filter(is).length
  // A bill counts when its check gives something truthy, so a bare length will do. `settled?.`
  // makes an open bill count as not of that kind instead of throwing.
  const kinds: Record<string, (bill: Bill) => unknown> = {
    paused: ({ pauses }) => pauses.length,
    moved: ({ changes }) => changes.length,
    merged: ({ merged }) => merged.length,
    're-opened': ({ reopenings }) => reopenings.length,
    returned: ({ lines }) => lines.some(({ state }) => state === 2),
    'with cancelled goods': ({ lines }) => lines.some(({ state }) => state === 3),
    'with gifts': ({ lines }) => lines.some(({ ispz }) => ispz),
    'with goods from another table': ({ moves }) => moves.length,
    'with goods that were kept here': ({ pickups }) => pickups.length,
    'with goods of a supplier': ({ settled }) => settled?.consigned.length,
    cancelled: ({ state }) => state === 2,
    free: ({ settled }) => settled?.kind === 1,
    hung: ({ settled }) => settled?.kind === 2,
    'written off': ({ settled }) => settled?.kind === 3,
    'with a coupon': ({ settled }) => settled?.coupon,
    'with points': ({ settled }) => settled?.points,
    'paid by card': ({ payments }) => payments.some(({ type }) => type === 8),
    prepaid: ({ payments }) => payments.some(({ why }) => why === 'prepaid'),
    'from a booking': ({ fromBooking }) => fromBooking,
    'without a room': ({ roomid }) => !roomid
  }
  // At least three of a kind are needed in each tea house by itself, not in all of them together.
  // The name is on both sides so that a failure tells which kind is short.
  for (const shop of teaHouses())
    for (const [name, is] of Object.entries(kinds)) expect([name, count(shop, is) > 2]).toEqual([name, true])
})

it('the bills that journeys know are the same at any hour', () => {
  // Builds the whole history anew for one time of day and keeps the bills up to `lastChosenId`,
  // cut down to people, payments and goods. Bills with higher ids are left out and may differ with
  // the hour.
  const known = (time: string) => {
    vi.useFakeTimers({ now: new Date(`2027-01-02 ${time}`) })
    resetCompany()
    fillShops()
    return billsOf(company.shops[0]!)
      .filter(({ Id }) => Id <= lastChosenId)
      .map(({ Id, peoples, lines, settled }) => [
        [Id, peoples, settled?.charged.payments.map(({ money }) => money)],
        lines.map(({ goods_id, quantity }) => [goods_id, quantity])
      ])
  }
  const [first, ...others] = ['09:00', '14:30', '15:54', '18:18', '20:30'].map(known)
  for (const bills of others) expect(bills).toEqual(first)
  vi.useRealTimers()
})
