/*
 * Answers the requests of the table plan: listing rooms, moving and merging bills, stopping the
 * clock, and changing or cancelling a bill. A handler that changes something checks the right,
 * lets the books do the work, then reports the rooms concerned with changed. Moves, merges and
 * cancelling also push RealTeaDataMsg. These messages come last, so nothing is announced when the
 * books throw.
 */
import type { TablesEndpoints } from '../../../contract'
import { openBillOf } from '../books/bills'
import { moveBooking } from '../books/bookings'
import { house } from '../books/rooms'
import { approve, noteApproval } from '../books/staff'
import { hold, pause, prolong, release, resume } from '../books/stops'
import { cancelBill, changeTable, merge, modify, roomState, unmerge } from '../books/tables'
import { needs } from '../rights'
import { changed, done } from '../visit'
import type { Answers } from './types'

export const tablesAnswers: Answers<TablesEndpoints> = {
  'Tea/GetRoomsInfo': (_ask, visit) => {
    const { shop } = needs(visit, '营业', '报表', '账单')
    const { categories, rooms } = house(shop)
    return done({
      cates: categories.map(({ Id, name, roomtype, default_billing_type, other_billings }) => ({
        Id,
        name,
        roomtype,
        default_billing_type,
        other_billings
      })),
      rooms: rooms.map(({ Id, name, category }) => ({
        Id,
        name,
        category_id: category.Id,
        state: roomState({ shop }, Id)
      }))
    })
  },
  'Tea/GetUsedRooms': (_ask, visit) => {
    const { shop } = needs(visit, '营业')
    // A room is in use when it has an open bill; a booking alone doesn't bring it into this list.
    const used = house(shop).rooms.filter(room => openBillOf(shop, room.Id))
    return done({
      cates: house(shop).categories.map(({ Id, name }) => ({ Id, name })),
      rooms: used.map(room => ({ id: room.Id, name: room.name, category_id: room.category.Id }))
    })
  },
  'Tea/Trans': ({ sourceId, destId, type, defaultbilling, Ischeck }, visit) => {
    // Type 1 moves a booking, any other type moves an open bill, and the two have different
    // rights.
    needs(visit, type === 1 ? '预订转台' : '更换桌台')
    if (type === 1) moveBooking(visit, sourceId, destId)
    else changeTable(visit, sourceId, destId, defaultbilling, Ischeck !== 'false')
    // Both rooms are named, since the move touches the one left as well as the one taken.
    changed(visit, Number(sourceId), Number(destId))
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Tea/mergebill': ({ rooms, destroomid }, visit) => {
    needs(visit, '合并账单')
    // The rooms come as one text: "3,5" becomes [3, 5]. Number ignores the index that map passes
    // along.
    const bills = merge(visit, destroomid, rooms.split(',').map(Number))
    changed(visit, ...bills.map(({ roomid }) => roomid))
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Tea/Cancel_MergeBill': ({ billid, desroomid }, visit) => {
    needs(visit, '合并账单')
    const bills = unmerge(visit, desroomid, billid)
    // unmerge reports an occupied table by returning nothing rather than by throwing. The answer
    // is then a code of -1 with the reason, and no room is reported as changed.
    if (!bills) return { code: '-1', result: '原桌台已经占用' }
    changed(visit, ...bills.map(({ roomid }) => roomid))
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Tea/deliverpauseTime': ({ resumeTime, id, pauseid, state }, visit) => {
    // a checkout holds the clock as well
    needs(visit, state === 9 ? '结账/结账' : '暂停计时')
    // Only prolong and pause use the minutes; a hold for a checkout leaves them aside.
    const minutes = Number(resumeTime)
    // State 9 holds the clock for a checkout and passes the visitor's token, as release does when
    // it ends the hold. Otherwise a pauseid means that a pause is there to be prolonged, and
    // without one a new pause begins.
    const bill =
      state === 9
        ? hold(visit, id, visit.token)
        : pauseid
          ? prolong(visit, id, pauseid, minutes)
          : pause(visit, id, minutes)
    changed(visit, bill.roomid)
    return done(null)
  },
  'Tea/deliverResumeTime': ({ id, state }, visit) => {
    needs(visit, state === 9 ? '结账/结账' : '暂停计时')
    // The argument is evaluated first, so the clock runs again before the room is reported.
    changed(visit, (state === 9 ? release(visit, id, visit.token) : resume(visit, id, state)).roomid)
    return done(null)
  },
  'Tea/UP_Bill': ({ Id, peoples, memo, opuser, billingtype, password }, visit) => {
    needs(visit, '修改消费单')
    // The approval is sought before the bill is touched, so if approve throws, the bill stays as
    // it was.
    const approver = approve(visit, password)
    // An empty, zero or unreadable number of guests becomes 1, because 0 and NaN both fall through
    // the ||.
    const change = { peoples: Number(peoples) || 1, memo, opuser: Number(opuser), rule: billingtype }
    const bill = modify(visit, Id, change)
    noteApproval(bill, '改单', approver)
    changed(visit, bill.roomid)
    return done(null)
  },
  'Tea/CloseRoom': ({ id, password }, visit) => {
    needs(visit, '取消消费单')
    // Same order as for a change: approval, then the act, then the note, which needs the bill that
    // cancelBill returns.
    const approver = approve(visit, password)
    const bill = cancelBill(visit, id)
    noteApproval(bill, '取消消费单', approver)
    changed(visit, bill.roomid)
    visit.push('RealTeaDataMsg', '')
    return done(null)
  }
}
