/*
 * Writes transfers, warehouse trade and stock-takings into a shop's diary, as callbacks noted at a
 * base time plus an offset in minutes. The warehouse runs day by day from its start, then gets a
 * closing entry that brings its shelves to known amounts, and its stock-takings are noted after
 * that. Transfers are noted from the first shop's diary, although half of their steps act for the
 * second.
 */
import { addToCount, bookCount, callOffCount, openCount } from '../books/counting'
import { bringBack, sellGoods, stockroom, takeOut } from '../books/stock'
import { cancelTransfer, receiveGoods, rejectGoods, sendGoods } from '../books/transfers'
import { minutesLater } from '../clock'
import { company } from '../company'
import type { Deed } from '../visit'
import type { Diary } from './diary'
import { fillShelves } from './routine'

const day = 24 * 60

/** Between the first two shops, in every state that a transfer may have; 方圆 runs the other one. */
export function noteTransfers({ note, shop }: Diary, at: Date, by: number) {
  const other = company.shops[1]!
  // The same moment seen from the second shop: only shop and operator change, so both ends of a
  // transfer can act within one callback.
  const there = (deed: Deed): Deed => ({ ...deed, shop: other, operator: company.staff.find(({ Id }) => Id === 18)! })
  // The goods go to whichever of the two shops the deed is not in. Prices come from the sender's
  // stockroom, so each id must exist there.
  const send = (deed: Deed, goods: [id: number, quantity: number][], Remark: string) =>
    sendGoods(deed, {
      to: deed.shop === shop ? other.id : shop.id,
      by: deed.operator.Id,
      Remark,
      lines: goods.map(([Id, quantity]) => {
        const { XPrice, Price } = stockroom(deed.shop).goods.find(goods => goods.Id === Id)!
        return { Id, quantity, XPrice, Price }
      })
    })
  const first: [number, number][] = [
    [1, 2],
    [10, 3]
  ]
  // One received at each end, one called off by its sender and one turned away by its receiver.
  // The two of the last half hour are only sent, so they stay under way.
  note(at, -4 * day, by, deed => receiveGoods(there(deed), send(deed, first, '周末备货').Id))
  note(at, -3 * day, by, deed => receiveGoods(deed, send(there(deed), [[7, 2]], '').Id))
  note(at, -2 * day, by, deed => cancelTransfer(deed, send(deed, [[2, 1]], '填错店铺').Id))
  note(at, -day, by, deed => rejectGoods(there(deed), send(deed, [[5, 2]], '岩茶品鉴会').Id))
  note(at, -30, by, deed => send(deed, [[3, 4]], ''))
  note(at, -20, by, deed => send(there(deed), [[9, 5]], '桂花糕多订了'))
}

/**
 * What a supplier's warehouse does from its first delivery on: other shops buy, something comes back or is damaged, and
 * every third day the factories deliver. The last day ends as the journeys find it.
 */
export function noteWarehouse(diary: Diary, start: Date, at: Date, by: number) {
  const { note, shop } = diary
  const all = stockroom(shop).goods.filter(({ isKcjs }) => isKcjs)
  const some = (number: number) => all[number % all.length]!.Id
  note(start, 0, by, deed => void fillShelves(deed, () => 60, '期初入库'))
  // Day 0 has only the opening stock; trade starts on day 1.
  for (let number = 1; minutesLater(start, number * day) < at; number++) {
    const noteAt = (minutes: number, run: (deed: Deed) => void) => {
      // The loop lets a day in by its start, so its later hours are checked here, or the last day
      // would reach past `at`.
      if (minutesLater(start, number * day + minutes) < at) note(start, number * day + minutes, by, run)
    }
    if (number % 3 === 0) noteAt(9 * 60, deed => void fillShelves(deed, () => 60, '工厂到货'))
    for (const order of [0, 1, 2, 3])
      noteAt(10 * 60 + order * 95, deed => sellGoods(deed, some(number * 5 + order * 3), 2 + ((number + order) % 5), 0))
    // The goods that come back are those of the same day's first order, sold at ten hours and
    // returned at seventeen.
    if (number % 6 === 2) noteAt(17 * 60, deed => bringBack(deed, some(number * 5), 1, 0, 'returned'))
    if (number % 8 === 5)
      noteAt(17 * 60 + 20, deed => takeOut(deed, [{ goods_id: some(number), quantity: 1 }], '包装破损'))
  }
  // The sale comes before the filling, so its four pieces are made up again. Goods that stand
  // above their mark, as those marked 3 or 0 will as a rule, come back as `rest` and are taken
  // out.
  note(at, 0, by, deed => {
    sellGoods(deed, some(1), 4, 0)
    const rest = fillShelves(deed, id => (id === some(3) ? 3 : id === some(6) ? 0 : 60), '工厂到货')
    takeOut(deed, rest, '调往分仓')
  })
  noteCounts(diary, at, by)
}

/** One stock-taking that was called off, one that is booked, and one that nobody has finished. */
export function noteCounts({ note, shop }: Diary, at: Date, by: number) {
  const open = (deed: Deed, count: number) => {
    const { Id, BillCode } = openCount(deed)
    const goods = stockroom(deed.shop).goods.filter(({ isKcjs }) => isKcjs)
    return { Id, BillCode, lines: goods.slice(0, count).map(({ Id }) => addToCount(deed, BillCode, Id)) }
  }
  if (!shop.warehouse) note(at, -3 * day, by, deed => callOffCount(deed, open(deed, 2).Id))
  note(at, -2 * day, by, deed => {
    const { BillCode, lines } = open(deed, 3)
    // The three goods are counted one over, as booked and one short: stocks of 10 each become 11,
    // 10 and 9.
    bookCount(
      deed,
      BillCode,
      lines.map(({ Id, stock }, index) => ({ Id, stock, counted: Math.max(0, stock + 1 - index) })),
      '抽查'
    )
  })
  note(at, 0, by, deed => void open(deed, 12))
}
