/*
 * Opens, moves, merges and cancels the bills of rooms. A bill keeps its stay as segments, each
 * with a room, a rule, a start and later an end; most deeds here end one or begin one at their own
 * time. Whether a room can take a bill is read from `roomState`, where an open bill outranks
 * maintenance, and that a booking. Checks come before changes, so a refusal leaves the bills as
 * they were.
 */
import type { RoomState } from '../../../contract'
import { minutesLater, timeText } from '../clock'
import { staffName } from '../company'
import { refuse, type Deed } from '../visit'
import { aboutBill, counts, newBill, openBill, openBillOf, runningPause, seat, type Bill } from './bills'
import { liveBooking } from './bookings'
import { log } from './log'
import { runningMaintenance } from './maintenance'
import { memberOf } from './members'
import { prepaidOf } from './payments'
import { roomOf, ruleOf } from './rooms'

/** How a room stands: 0 free, 1 in use, 2 in maintenance, 3 booked. */
export const roomState = ({ shop }: Pick<Deed, 'shop'>, roomId: number): RoomState =>
  openBillOf(shop, roomId) ? 1 : runningMaintenance(shop, roomId) ? 2 : liveBooking(shop, roomId) ? 3 : 0

interface Opening {
  roomid: number
  rule: number
  opened: Date
  peoples: number
  opuser: number
  memberId?: number
  clientname?: string
  memo?: string
  /** Minutes after which the clock stops by itself; 0 for none. */
  minutes?: number
  /** Takes over the booking of the room. */
  isBooked?: boolean
  usesDevice?: boolean
  /** Given where others rely on it. */
  Id?: number
}

/** Opens a bill on a room that is free, or booked. */
export function openTable(deed: Deed, { roomid, rule, minutes = 0, isBooked, ...given }: Opening): Bill {
  const { shop, at } = deed
  const room = roomOf(shop, roomid)
  if ([1, 2].includes(roomState(deed, room.Id))) refuse('桌台使用中或维护中')
  const booking = isBooked ? liveBooking(shop, room.Id) : undefined
  // `given` comes first, so the fields worked out here win over it. The first segment starts at
  // `opened`, but the automatic stop counts from `at`: 90 minutes given at 14:00 mean 15:30, even
  // if `opened` is 13:50.
  const bill = newBill(deed, {
    ...given,
    roomid: room.Id,
    usesDevice: given.usesDevice && !!room.jimadevice,
    fromBooking: booking !== undefined,
    segments: [{ room, rule: ruleOf(shop, rule), from: given.opened }],
    stop: minutes > 0 ? { at: minutesLater(at, minutes), automatic: true } : undefined
  })
  if (booking) booking.state = '2'
  log(deed, '开台', aboutBill(shop, bill))
  return bill
}

export function changeTable(deed: Deed, fromRoom: number, toRoom: number, ruleId: number, keepsCharges: boolean) {
  const { shop, at, operator } = deed
  const target = roomOf(shop, toRoom)
  // Stricter than `openTable`: a booked room (3) is refused here as well.
  if (roomState(deed, target.Id) !== 0) refuse('目标桌台已被占用')
  const bill = openBillOf(shop, fromRoom) ?? refuse('桌台没有账单，请刷新桌台')
  const left = seat(bill)!
  const rule = ruleOf(shop, ruleId)
  // The old segment ends at the moment the new one begins, so no time is lost or counted twice.
  // Dropping must come before the push, or the new segment would lose its charges too.
  left.to = at
  if (!keepsCharges) for (const segment of bill.segments) segment.dropped = true
  bill.segments.push({ room: target, rule, from: at })
  bill.roomid = target.Id
  bill.changes.push({
    operdate: timeText(at),
    opuser: operator.MasterName,
    sourcename: left.room.name,
    oldbillingname: left.rule.name,
    destname: target.name,
    newbillingname: rule.name
  })
  log(deed, '更换桌台', { ...aboutBill(shop, bill), Memo: `${left.room.name}转到${target.name}` })
  return bill
}

/** Merges the bills of other rooms into that of one, which will pay for them. */
export function merge(deed: Deed, mainRoom: number, rooms: number[]) {
  const { shop, at } = deed
  const main = openBillOf(shop, mainRoom) ?? refuse('桌台没有账单，请刷新桌台')
  // The set keeps a room that was named twice from being merged twice.
  const others = [...new Set(rooms)].map(id => openBillOf(shop, id) ?? refuse('所选桌台已结账，请重新选择'))
  if (others.includes(main)) refuse('不能合并到自己')
  for (const bill of others) {
    // what was merged into it comes along
    for (const each of [bill, ...bill.merged]) {
      // Keeps merging one level deep: if B already holds C and goes into A, A gets both B and C,
      // and B's own list is emptied below.
      each.mergedInto = main
      main.merged.push(each)
    }
    Object.assign(bill, { state: 9, merged: [] })
    seat(bill)!.to = at
  }
  const names = others.map(bill => seat(bill)!.room.name).join('、')
  log(deed, '合并账单', { ...aboutBill(shop, main), Memo: `${names}合并到${seat(main)!.room.name}` })
  return [main, ...others]
}

/** Gives a merged bill back to its own room; nothing when somebody sits there. */
export function unmerge(deed: Deed, mainRoom: number, billId: number) {
  const { shop, at } = deed
  const main = openBillOf(shop, mainRoom) ?? refuse('桌台没有账单，请刷新桌台')
  const bill = main.merged.find(({ Id }) => Id === Number(billId)) ?? refuse('账单已取消合并')
  // Booked or under maintenance counts as taken too.
  if (roomState(deed, bill.roomid) !== 0) return
  const { room, rule } = seat(bill)!
  main.merged.splice(main.merged.indexOf(bill), 1)
  Object.assign(bill, { state: 0, mergedInto: undefined })
  // Starts a fresh segment instead of reopening the old one: merged at 15:00 and given back at
  // 16:00, the bill has no segment for that hour.
  bill.segments.push({ room, rule, from: at })
  log(deed, '取消合并', aboutBill(shop, bill))
  return [main, bill]
}

export function modify(
  deed: Deed,
  billId: number,
  { rule, ...change }: Pick<Bill, 'peoples' | 'memo' | 'opuser'> & { rule: number }
) {
  const bill = openBill(deed.shop, billId)
  if (runningPause(bill)) refuse('暂停期间不可修改！')
  // Replaces the rule within the current segment, so the time already spent in it falls under the
  // new rule too.
  seat(bill)!.rule = ruleOf(deed.shop, rule)
  Object.assign(bill, change)
  const { peoples, opuser } = change
  log(deed, '修改消费单', { ...aboutBill(deed.shop, bill), Memo: `${peoples}人，开单员工${staffName(opuser)}` })
  return bill
}

/** Puts a member on the bill, or takes the member off. */
export function relate({ shop }: Deed, billId: number, memberId: number, clientname: string) {
  const bill = openBill(shop, billId)
  // A `memberId` of 0 skips the lookup; that is how a member is taken off.
  if (memberId && !memberOf(shop, memberId)) refuse('会员不存在')
  return Object.assign(bill, { memberId, clientname })
}

/** Closes a bill on which nothing was had. */
export function cancelBill(deed: Deed, billId: number) {
  const { shop, at, operator } = deed
  const bill = openBill(shop, billId)
  if (prepaidOf(bill) > 0) refuse('请退回预付款')
  if (bill.lines.some(counts)) refuse('账单已有商品，不能取消')
  if (bill.merged.length) refuse('请先取消合并账单')
  Object.assign(bill, { state: 2, cancelled: { at, by: operator.Id } })
  // A bill without a seat has no segment to end.
  const place = seat(bill)
  if (place) place.to = at
  log(deed, '取消桌台', aboutBill(shop, bill))
  return bill
}
