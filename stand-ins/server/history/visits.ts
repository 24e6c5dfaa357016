/*
 * Plays out visits and counter sales of the past, each shaped by its running number: the number
 * picks the kind, the goods, the guests and the way to pay. A visit is noted as a chain of
 * callbacks that share one `bill` variable, set by the opening, so the opening has to run before
 * the later steps. Both visits and counter sales end in the same closing step, which splits the
 * amount due by kind. Some kinds go on after the payment with a reopening, a return or the
 * settling of a debt.
 */
import { refundWays, type PayTypeCode } from '../../../contract'
import { billsOf, lastChosenId, openBill, seat, type Bill } from '../books/bills'
import { book } from '../books/bookings'
import { noTerms, reopen, sell, settle } from '../books/checkout'
import { couponFault, couponsOf } from '../books/coupons'
import { owed, writeOff } from '../books/debts'
import { cents } from '../books/fees'
import { cancelGoods, giveAway, lineOf, moveGoods, order, returnGoods, type Order } from '../books/lines'
import { memberOf } from '../books/members'
import { prepay } from '../books/payments'
import { quote } from '../books/prices'
import type { Room } from '../books/rooms'
import { goodsOf } from '../books/stock'
import { pause, resume } from '../books/stops'
import { cancelBill, changeTable, merge, openTable } from '../books/tables'
import { minutesLater, timeText } from '../clock'
import type { Shop } from '../company'
import type { Deed } from '../visit'
import type { Diary } from './diary'
import { regularOf } from './people'

/** What is special about a visit. They come round in this order, so that each is there every few days. */
export const kinds = (
  'plain balance paused booked hung gift moved plain coupon merged points returned free prepaid plain reopened ' +
  'goodsMoved balance cancelledGoods booked hung cancelled package'
).split(' ')
/**
 * Kinds whose payment reads the member's card or is settled later in the member's name; such a
 * visit gets a regular even when its number alone would not.
 */
const needsMember = ['balance', 'hung', 'coupon', 'points']

/** Goods that go together, by their numbers on the menu. */
const tastes = [
  [1, 9],
  [2, 11, 21],
  [5, 10, 14],
  [3, 13],
  [6, 9, 12],
  [7, 15, 23],
  [4, 11],
  [1, 2, 10],
  [8, 14, 22],
  [5, 15, 11]
]
const ways: PayTypeCode[] = [2, 3, 2, 0, 3, 1, 2, 0, 5]

/** What the shop has of these goods; there is always fruit. */
function have({ shop }: Deed, ids: number[], number: number, by: number): Order[] {
  // Number 3 with goods 1 and 9 asks for two of the first and one of the second.
  const wanted = ids.map((goods_id, index) => ({ goods_id, quantity: (number + index) % 3 ? 1 : 2, by }))
  // Goods without `isKcjs` pass whatever their stock. The others must be there in the full
  // quantity, or the line is dropped.
  const there = wanted.filter(({ goods_id, quantity }) => {
    const { isKcjs, StockNum } = goodsOf(shop, goods_id)
    return !isKcjs || StockNum >= quantity
  })
  return there.length ? there : [{ goods_id: 12, quantity: 1, by }]
}

/** Pays a bill in the way of its kind; the odd amount is rounded off. */
function close(deed: Deed, bill: Bill, kind: string, number: number) {
  const { shop, at } = deed
  const { total, activity, due } = quote(shop, bill, at)
  const member = memberOf(shop, bill.memberId)
  // Only a coupon of type 1 that has no fault and whose `DownMoney` the total reaches will do. If
  // there is none, the bill is paid like a plain one.
  const coupon =
    kind === 'coupon'
      ? couponsOf(shop, member, at)
          .filter(coupon => !couponFault(shop, coupon, at))
          .find(({ definition: { CouponType, DownMoney } }) => CouponType === 1 && DownMoney <= total)
      : undefined
  // Capped at the amount due, so that the rest cannot fall below 0.
  const couponMoney = coupon ? Math.min(Number(coupon.definition.CouponValue), due) : 0
  // A hundred points are worth 1, and points pay a fifth of the bill at most. With 2350 points and
  // 88 due, the lower of 23.5 and 17.6 is rounded down to 17, which uses up 1700 points.
  const pointsMoney = kind === 'points' ? Math.floor(Math.min(member!.Point / 100, due / 5)) : 0
  const rest = cents(due - couponMoney - pointsMoney)
  // A rest of 68.6 is paid as 68 with 0.6 let off. Free and hung bills keep their odd amount.
  const manual = kind === 'free' || kind === 'hung' ? 0 : cents(rest - Math.floor(rest))
  const money = cents(rest - manual)
  const way = ways[number % ways.length]!
  // The card gives whole amounts only; what it cannot cover is paid in the usual way of this
  // number.
  const balance = kind === 'balance' ? Math.min(Math.floor(member!.Money), money) : 0
  const type = kind === 'free' ? 6 : kind === 'hung' ? 7 : way
  // Coupon, points, `manual` and the payments by card and other ways add up to `due`: 88.6 with a
  // coupon of 20 is 20 + 0.6 + 68. A row may carry 0 when its way is not used.
  settle(deed, bill, {
    ...noTerms,
    total,
    activity,
    coupon: couponMoney,
    couponId: coupon?.Id ?? 0,
    points: pointsMoney * 100,
    pointsMoney,
    manual,
    payments: [
      { type: 9, money: couponMoney },
      { type: 8, money: balance },
      { type, money: cents(money - balance) }
    ]
  })
}

/**
 * Tables in use that something may happen to by the way. The bills of `today.ts` stay as journeys know them, at whatever
 * hour the demo begins.
 */
export const passingVisits = (shop: Shop) =>
  billsOf(shop).filter(bill => bill.Id > lastChosenId && bill.state === 0 && seat(bill))

export interface Staff {
  cashier: number
  waiter: number
}

/** A visit to a room, from its opening to the money. `other` is free as long as this one, for those who need it. */
export function noteVisit(
  { shop, note }: Diary,
  { cashier, waiter }: Staff,
  { number, room, other, from, minutes }: { number: number; room: Room; other: Room; from: Date; minutes: number },
  end: Date
) {
  const kind = kinds[number % kinds.length]!
  // Besides the kinds that need one, each fourth visit has a regular; 0 stands for guests without
  // a card.
  const member = needsMember.includes(kind) || number % 4 === 0 ? regularOf(shop, number) : 0
  // Filled at minute 0 and read only inside later callbacks, never while the visit is being noted.
  let bill: Bill
  const during = (after: number, by: number, run: (deed: Deed) => void) => note(from, after, by, run)
  /** Later on, if these weeks reach so far. */
  const afterwards = (after: number, run: (deed: Deed) => void) => {
    // Steps after the payment that would fall on `end` or later are dropped, so such a bill stays
    // as it was paid.
    if (minutesLater(from, minutes + after) < end) note(from, minutes + after, cashier, run)
  }
  const open = (deed: Deed, { Id: roomid, category, peoples: seats }: Room) =>
    openTable(deed, {
      roomid,
      rule: category.default_billing_type,
      opened: deed.at,
      peoples: 1 + (number % seats),
      opuser: cashier,
      memberId: member,
      clientname: memberOf(shop, member)?.CardName ?? '',
      isBooked: kind === 'booked',
      usesDevice: number % 3 > 0
    })

  if (kind === 'booked') {
    // An hour before the visit itself, so `from` needs that much room before it in the diary.
    during(-60, cashier, deed =>
      book(deed, {
        roomid: room.Id,
        preorderuser: ['周先生', '顾小姐', '方女士'][number % 3]!,
        telphone: `1370000${String(2000 + (number % 900))}`,
        arrivatedate: timeText(from),
        canceldate: timeText(minutesLater(from, 30)),
        peoples: 4,
        preuser: number % 2 ? waiter : cashier,
        memo: ''
      })
    )
  }
  during(0, cashier, deed => void (bill = open(deed, room)))
  // Nothing is ordered or paid on a cancelled visit, so the steps below must not be noted for it.
  if (kind === 'cancelled') return during(6, cashier, deed => cancelBill(deed, bill.Id))

  const goods = kind === 'package' ? [16 + (number % 2)] : tastes[number % tastes.length]!
  during(4, waiter, deed => order(deed, bill.Id, have(deed, goods, number, waiter)))
  // Odd numbers order a second time. Together with the change of table at minute 35 this means
  // that `minutes` has to be longer than 35, or a step would come after the payment.
  if (number % 2)
    during(25, waiter, deed => order(deed, bill.Id, have(deed, tastes[(number + 3) % tastes.length]!, number, waiter)))
  // Looked up when the step runs, because the lines exist only after the order of minute 4.
  const first = () => bill.lines.find(({ state }) => state <= 1)!
  switch (kind) {
    case 'paused':
      during(20, cashier, deed => pause(deed, bill.Id, 15))
      during(30, cashier, deed => resume(deed, bill.Id, 1))
      break
    case 'gift':
      during(10, cashier, deed => giveAway(deed, bill.Id, first().id, 1))
      break
    case 'moved':
      during(35, cashier, deed => changeTable(deed, room.Id, other.Id, other.category.default_billing_type, true))
      break
    case 'merged':
      // The second table has a bill of its own until two minutes before the end; after the merge
      // only the first bill is closed.
      during(5, cashier, deed => {
        const { Id } = open(deed, other)
        order(deed, Id, have(deed, [9], number, waiter))
      })
      during(minutes - 2, cashier, deed => merge(deed, room.Id, [other.Id]))
      break
    case 'prepaid':
      during(2, cashier, deed => prepay(deed, bill.Id, ways[number % 4]!, 50, '预付款  '))
      break
    case 'goodsMoved':
      during(30, waiter, deed => {
        // The goods go to the last other table in use. If there is none nothing is moved, but the
        // new order is placed all the same.
        const to = passingVisits(shop).findLast(each => each !== bill)
        if (to) moveGoods(deed, bill.roomid, first().id, 1, to.roomid)
        order(deed, bill.Id, have(deed, [11], number, waiter))
      })
      break
    case 'cancelledGoods':
      during(8, cashier, deed => {
        order(deed, bill.Id, have(deed, [13], number, waiter))
        // Counts on the order just placed being the last line. Number 18 orders two and keeps one,
        // number 41 orders one and keeps none.
        cancelGoods(deed, bill.Id, bill.lines.at(-1)!.id, 1)
      })
  }
  // Found by number and not by room, since the guests may have changed tables.
  during(minutes, cashier, deed => close(deed, openBill(shop, bill.Id), kind, number))

  if (kind === 'reopened') {
    afterwards(3, deed => reopen(deed, bill.Id, { goesOn: false, memo: '漏点一份茶点' }))
    afterwards(5, deed => {
      order(deed, bill.Id, have(deed, [10], number, waiter))
      close(deed, bill, 'plain', number)
    })
  }
  if (kind === 'returned') {
    afterwards(9, deed => {
      // Lines marked `ispz` and lines without a price are passed over, as there would be no money
      // to give back.
      const line = bill.lines.find(({ ispz, discountprice }) => !ispz && discountprice)!
      // The remainder stays below the place of 会员余额 in the list, so guests without a card get one
      // of the ways named before it.
      const way = member ? '会员余额' : refundWays[number % refundWays.indexOf('会员余额')]!
      returnGoods(deed, bill.Id, line.id, { quantity: 1, money: line.discountprice!, way, memo: '未开封' })
    })
  }
  // every third customer still owes
  if (kind === 'hung' && number % 3) {
    // Two to six days later. Number 4 pays the whole debt after six days without the card; number
    // 43 comes after five and uses the card first, as far as its money goes.
    afterwards((2 + (number % 5)) * 24 * 60, deed => {
      const debt = owed(bill)
      const byCard = Math.min(memberOf(shop, member)!.Money, number % 2 ? debt : 0)
      writeOff(deed, [bill.Id], {
        memberId: member,
        payments: [
          { type: 8, money: byCard },
          { type: ways[number % ways.length]!, money: cents(debt - byCard) }
        ]
      })
    })
  }
}

/** Tea that is sold over the counter. */
export function sellTea(deed: Deed, number: number, memberId = 0, goods = tastes[(number * 3) % tastes.length]!) {
  // With a member the sale is paid from the card first, otherwise like a plain bill. Number 4
  // sells the goods 5, 10 and 14 unless others are given.
  const { shop, operator } = deed
  const lines = have(deed, goods, number, operator.Id).map(each => lineOf(deed, each))
  const given = { opuser: operator.Id, memberId, clientname: memberOf(shop, memberId)?.CardName ?? '', lines }
  sell(deed, given, bill => close(deed, bill, memberId ? 'balance' : 'plain', number))
}
