/*
 * Writes the state of a shop around `now` into its diary: finished bills of the last days, tables
 * still in use, a room being cleaned and a booking to come. Each visit puts its opening, its order
 * and, where a pay type is given, its payment into the diary under a fixed bill number. Along the
 * way the stretches in which rooms are taken are gathered and returned, so that other visits can
 * keep clear of them.
 */
import type { PayTypeCode } from '../../../contract'
import { openBillOf, type Bill } from '../books/bills'
import { book } from '../books/bookings'
import { noTerms, sell, settle } from '../books/checkout'
import { lineOf, order } from '../books/lines'
import { maintain } from '../books/maintenance'
import { prepay } from '../books/payments'
import { quote } from '../books/prices'
import { house } from '../books/rooms'
import { pause } from '../books/stops'
import { merge, openTable } from '../books/tables'
import { minutesLater, timeText } from '../clock'
import type { Deed } from '../visit'
import type { Diary } from './diary'

/** Numbers by the goods' ids. */
type Goods = Record<number, number>

/** A stretch in which a room is taken. */
export interface Taken {
  room: string
  from: Date
  to: Date
}

/** Pays all that is due in one way. */
function payAll(deed: Deed, bill: Bill, type: PayTypeCode) {
  // Quoted at the moment of the deed, so the one payment covers just what is due then.
  const { total, activity, due } = quote(deed.shop, bill, deed.at)
  return settle(deed, bill, { ...noTerms, total, activity, payments: [{ type, money: due }] })
}

/**
 * The afternoon in which the demo begins, with a few bills of the days before: journeys and scenes rely on all of it,
 * also on the numbers of the bills. Gives the stretches that the rest of the history leaves to it.
 */
export function noteToday({ shop, note }: Diary, now: Date): Taken[] {
  const { rooms } = house(shop)
  const room = (name: string) => rooms.find(room => room.name === name)!
  // Shop 3 has a cashier and a waiter of its own; elsewhere staff member 18 does both.
  const [cashier, waiter] = shop.id === 3 ? [13, 16] : [18, 18]
  const taken: Taken[] = []

  /** A visit that began so many minutes ago; it still goes on when it has no length. */
  function visit(
    Id: number,
    name: string,
    ago: number,
    goods: Goods,
    { lasts, type, ...more }: { lasts?: number; type?: PayTypeCode } & Partial<Bill> = {}
  ) {
    const place = room(name)
    const opened = minutesLater(now, -ago)
    // Without a length the room counts as taken until 1000 minutes after `now`: opened 42 minutes
    // ago, it is held for 1042.
    taken.push({ room: name, from: opened, to: minutesLater(opened, lasts ?? ago + 1000) })
    // `more` is spread last, so a visit's own `peoples` replaces the usual number of at most four.
    note(opened, 0, cashier, deed =>
      openTable(deed, {
        Id,
        roomid: place.Id,
        rule: place.category.default_billing_type,
        opened,
        peoples: Math.min(4, place.peoples),
        opuser: cashier,
        ...more
      })
    )
    note(opened, 2, waiter, deed =>
      order(
        deed,
        Id,
        Object.entries(goods).map(([id, quantity]) => ({ goods_id: Number(id), quantity, by: cashier }))
      )
    )
    // Compared with undefined because 0 is a pay type too, as in visit 9. A visit with a type must
    // have a length, which sets the time of payment. The bill is looked up by room, so the room
    // must hold it open at that moment.
    if (type !== undefined) note(opened, lasts!, cashier, deed => payAll(deed, openBillOf(shop, place.Id)!, type))
  }
  const day = 24 * 60
  const office = { memberId: 6, clientname: '湖畔设计院' }
  visit(1, '松风', 2 * day, { 5: 2, 10: 1, 20: 1 }, { ...office, lasts: 150, type: 8 })
  // This visit and the next have a length but no type: they are merged into bill 1 and get no
  // payment of their own.
  visit(2, 'A2', 2 * day, { 1: 2 }, { lasts: 150 })
  visit(3, 'A3', 2 * day - 10, { 3: 1, 11: 2 }, { lasts: 140 })
  const [main, ...others] = ['松风', 'A2', 'A3'].map(name => room(name).Id)
  // Minute 149 of visit 1, one minute before it is paid. A3 opened ten minutes later than the
  // others and is there by then.
  note(now, 149 - 2 * day, cashier, deed => merge(deed, main!, others))
  visit(4, 'A1', day + 300, { 1: 1, 10: 1 }, { lasts: 60, type: 6 })
  visit(5, '兰亭', day + 240, { 6: 1, 12: 1 }, { memberId: 2, clientname: '李明月', lasts: 120, type: 7 })
  // Number 6 belongs to a sale without a table, so it is missing among the visits.
  note(now, -day - 100, cashier, deed => {
    const lines = [lineOf(deed, { goods_id: 1, quantity: 1, by: cashier })]
    sell(deed, { Id: 6, opuser: cashier, lines }, bill => payAll(deed, bill, 0))
  })
  // the office pays for several visits at once
  visit(16, 'B3', 5 * day, { 1: 1, 9: 1 }, { ...office, lasts: 60, type: 7 })
  visit(17, 'B5', 4 * day, { 5: 1 }, { ...office, lasts: 45, type: 7 })
  visit(18, '菊圃', 3 * day, { 3: 2, 11: 1 }, { ...office, lasts: 90, type: 7 })
  visit(7, 'B1', 400, { 7: 1 }, { lasts: 75, type: 2 })
  visit(8, '云栖', 380, { 17: 1, 5: 1 }, { peoples: 8, lasts: 180, type: 3 })
  visit(9, 'A6', 200, { 2: 2 }, { lasts: 50, type: 0 })

  // From here on no visit has a length or a type, so these tables are still in use at `now`.
  visit(10, 'A1', 42, { 1: 2, 9: 1 })
  visit(11, 'A5', 15, { 4: 1 })
  visit(12, 'B2', 95, { 5: 1, 11: 1 }, { memo: '靠窗' })
  visit(13, '松风', 128, { 5: 2, 2: 1, 12: 1 }, { memberId: 1, clientname: '王清和', peoples: 6 })
  note(now, -1, cashier, deed => prepay(deed, 13, 0, 100, '预付款  '))
  visit(14, '梅坞', 70, { 6: 1 })
  // Noted at `now` itself, so the pause has only just begun when the demo starts.
  note(now, 0, cashier, deed => pause(deed, 14, 40))
  visit(15, '云栖', 64, { 17: 1 }, { peoples: 8 })

  note(now, -25, waiter, deed => {
    const { Id } = room('竹里')
    maintain(deed, { roomid: Id, opdate: timeText(deed.at), memo: '打扫卫生', by: waiter })
  })
  taken.push({ room: '竹里', from: minutesLater(now, -25), to: now })
  // Held from the moment of booking until ten minutes after the booking lapses. Visit 5 in the
  // same room ended six hours before that.
  taken.push({ room: '兰亭', from: minutesLater(now, -20 * 60), to: minutesLater(now, 120) })
  note(now, -20 * 60, cashier, deed =>
    book(deed, {
      roomid: room('兰亭').Id,
      preorderuser: '王清和',
      telphone: '13900000001',
      memid: 1,
      arrivatedate: timeText(minutesLater(now, 90)),
      canceldate: timeText(minutesLater(now, 110)),
      peoples: 6,
      preuser: cashier,
      memo: '靠窗，少糖茶点'
    })
  )
  return taken
}
