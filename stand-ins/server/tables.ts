/*
 * Answers a desk's requests about its tables: listing rooms, moving, merging, pausing, editing,
 * cancelling and stopping the clock. A change looks up its bill or booking, makes its checks,
 * writes to the object in place and then tells the desks which rooms to refresh. Checks come
 * before writes because a refusal is thrown and nothing here would undo a half-made change. A
 * bill's time is spread over its segments, each with a room and a rule, and over its pauses, holds
 * and stop.
 */
import type { DeskEndpoints } from '../../contract'
import type { Answers } from './answers'
import {
  changed,
  lineTotal,
  mergedBills,
  openBill,
  openBillOf,
  pauseBill,
  roomOf,
  ruleOf,
  runningPause,
  seat
} from './bills'
import { boardRoom } from './board'
import { liveBooking } from './bookings'
import { minutesLater, now, timeOf, timeText } from './clock'
import { nextId } from './company'
import { house } from './rooms'
import { approve, done, refuse } from './visit'

type Mine =
  | 'Tea/GetRoomsInfo'
  | 'Tea/GetUsedRooms'
  | 'Tea/Trans'
  | 'Tea/mergebill'
  | 'Tea/Cancel_MergeBill'
  | 'Tea/deliverpauseTime'
  | 'Tea/deliverResumeTime'
  | 'Tea/UP_Bill'
  | 'Tea/CloseRoom'
  | 'Tea/UpYujiezhangBillCheck'
  | 'Tea/DelYujiezhangBillCheck'
  | 'Tea/UpYujiezhangBill'
  | 'Tea/DelYujiezhangBill'

/** How long a checkout holds the clock. */
const holdMinutes = 10

export const tableAnswers: Answers<Pick<DeskEndpoints, Mine>> = {
  'Tea/GetRoomsInfo': (_ask, { shop }) => {
    const { categories, rooms } = house(shop)
    return done({
      cates: categories.map(({ Id, name, roomtype, rule, otherRules }) => ({
        Id,
        name,
        roomtype,
        default_billing_type: rule,
        other_billings: otherRules.join(',')
      })),
      rooms: rooms.map(room => ({
        Id: room.Id,
        name: room.name,
        category_id: room.category.Id,
        state: boardRoom(shop, room).state
      }))
    })
  },
  'Tea/GetUsedRooms': (_ask, { shop }) => {
    // An open bill makes a room used; one that merely has a booking is left out.
    const used = house(shop).rooms.filter(room => openBillOf(shop, room.Id))
    return done({
      cates: house(shop).categories.map(({ Id, name }) => ({ Id, name })),
      rooms: used.map(room => ({ id: room.Id, name: room.name, category_id: room.category.Id }))
    })
  },
  'Tea/Trans': ({ sourceId, destId, type, defaultbilling, Ischeck }, visit) => {
    const { shop, operator } = visit
    const target = roomOf(shop, destId)
    if (boardRoom(shop, target).state !== 0) refuse('目标桌台已被占用')
    if (type === 1) {
      const booking = liveBooking(shop, sourceId) ?? refuse('桌台没有预订，请刷新桌台')
      booking.roomid = target.Id
    } else {
      const bill = openBillOf(shop, sourceId) ?? refuse('桌台没有账单，请刷新桌台')
      const left = seat(bill)!
      // Looked up before the old segment is closed, so a refusal at this point would leave the
      // bill untouched.
      const rule = ruleOf(shop, defaultbilling)
      left.to = now()
      // The flag arrives as text. Every segment so far is dropped, the one just closed included;
      // the new one is pushed afterwards and so stays.
      if (Ischeck === 'false') for (const segment of bill.segments) segment.dropped = true
      bill.segments.push({ room: target, rule, from: now() })
      bill.roomid = target.Id
      bill.changes.push({
        operdate: timeText(now()),
        opuser: operator.MasterName,
        sourcename: left.room.name,
        oldbillingname: left.rule.Name,
        destname: target.name,
        newbillingname: rule.Name
      })
    }
    // The source comes from the request, since bill.roomid already names the target by now.
    changed(visit, Number(sourceId), target.Id)
    return done(1)
  },
  'Tea/mergebill': ({ rooms, destroomid }, visit) => {
    const { shop } = visit
    const main = openBillOf(shop, destroomid) ?? refuse('桌台没有账单，请刷新桌台')
    const others = rooms.split(',').map(id => openBillOf(shop, Number(id)) ?? refuse('所选桌台已结账，请重新选择'))
    // Otherwise the bill would be marked as merged into itself.
    if (others.includes(main)) refuse('不能合并到自己')
    // Links stay one level deep: if C was merged into B and B now goes into A, both C and B point
    // at A.
    for (const bill of others) {
      // what was merged into it comes along
      for (const each of [bill, ...mergedBills(shop, bill)]) each.mergedInto = main.Id
      bill.state = 9
      seat(bill)!.to = now()
    }
    changed(visit, main.roomid, ...others.map(bill => bill.roomid))
    return done(1)
  },
  'Tea/Cancel_MergeBill': ({ billid, desroomid }, visit) => {
    const { shop } = visit
    const main = openBillOf(shop, desroomid) ?? refuse('桌台没有账单，请刷新桌台')
    const bill = mergedBills(shop, main).find(bill => bill.Id === Number(billid)) ?? refuse('账单已取消合并')
    if (boardRoom(shop, roomOf(shop, bill.roomid)).state !== 0) return { code: '-1', result: '原桌台已经占用' }
    const { room, rule } = seat(bill)!
    bill.state = 0
    bill.mergedInto = undefined
    // A fresh segment starts now, so the time spent merged is in no segment: merged at 14:00 and
    // parted at 14:30, the bill has a gap of half an hour.
    bill.segments.push({ room, rule, from: now() })
    changed(visit, main.roomid, bill.roomid)
    return done(1)
  },
  'Tea/deliverpauseTime': ({ resumeTime, id, pauseid, state }, visit) => {
    const bill = openBill(visit.shop, id)
    const minutes = Number(resumeTime)
    const pause = runningPause(bill)
    // Three requests share this path: state 9 holds the clock for a checkout, a pauseid prolongs
    // that pause, and anything else starts a new one.
    if (state === 9) {
      const hold = bill.holds.at(-1)
      // A hold still running is renewed, not lengthened: one due to end at 14:10 and asked for
      // again at 14:06 ends at 14:16.
      if (hold?.to && hold.to > now()) hold.to = minutesLater(now(), holdMinutes)
      else bill.holds.push({ from: now(), to: minutesLater(now(), holdMinutes) })
    } else if (pauseid) {
      // This also refuses when no pause runs, as undefined equals no number.
      if (pause?.id !== Number(pauseid)) refuse('暂停已结束')
      pause.until = minutesLater(pause.until, minutes)
    } else {
      if (pause) refuse('桌台已经暂停计时')
      // Written as a negation so that NaN is refused as well.
      if (!(minutes > 0)) refuse('请选择暂停时长')
      pauseBill(bill, minutes, visit.operator.Id, nextId())
    }
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/deliverResumeTime': ({ id, state }, visit) => {
    const bill = openBill(visit.shop, id)
    if (state === 9) {
      const hold = bill.holds.at(-1)
      // A hold that has already run out keeps its end. Having none is no error here, unlike a
      // missing pause below.
      if (hold?.to && hold.to > now()) hold.to = now()
    } else {
      const pause = runningPause(bill) ?? refuse('桌台没有暂停计时')
      Object.assign(pause, { state, to: now(), resumedBy: visit.operator.Id })
    }
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/UP_Bill': ({ Id, peoples, memo, opuser, billingtype, password }, visit) => {
    approve(visit, password)
    const bill = openBill(visit.shop, Id)
    if (runningPause(bill)) refuse('暂停期间不可修改！')
    // The rule is swapped within the current segment, so it covers that segment from its start; a
    // move opens a new segment instead.
    seat(bill)!.rule = ruleOf(visit.shop, billingtype)
    Object.assign(bill, { peoples: Number(peoples) || 1, memo, opuser: Number(opuser) })
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/CloseRoom': ({ id, password }, visit) => {
    approve(visit, password)
    const bill = openBill(visit.shop, id)
    // Goods with a total of 0 still block the cancelling; lines with a negative total do not.
    if (bill.lines.some(line => line.state <= 1 && lineTotal(line) >= 0)) refuse('账单已有商品，不能取消')
    if (mergedBills(visit.shop, bill).length) refuse('请先取消合并账单')
    bill.state = 2
    seat(bill)!.to = now()
    changed(visit, bill.roomid)
    return done(1)
  },

  'Tea/UpYujiezhangBillCheck': ({ Id, yudate }, visit) => {
    const bill = openBill(visit.shop, Id)
    const at = timeOf(yudate)
    // A time that has already passed is raised to the present, so the stop never reaches back.
    bill.stop = { at: at > now() ? at : now(), automatic: false }
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/DelYujiezhangBillCheck': ({ Id }, visit) => {
    const bill = openBill(visit.shop, Id)
    // the time in which the clock stood stays free
    if (bill.stop && bill.stop.at < now()) bill.holds.push({ from: bill.stop.at, to: now() })
    // Cleared last, because the hold above takes its start from it. A stop that still lay ahead
    // leaves no hold.
    bill.stop = undefined
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/UpYujiezhangBill': ({ Id, yudate }, visit) => {
    const bill = openBill(visit.shop, Id)
    const at = timeOf(yudate)
    // The negated comparison turns away an invalid date too.
    if (!(at > now())) refuse('执行时间不能小于当前时间')
    bill.stop = { at, automatic: true }
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/DelYujiezhangBill': ({ Id }, visit) => {
    const bill = openBill(visit.shop, Id)
    bill.stop = undefined
    changed(visit, bill.roomid)
    return done(1)
  }
}
