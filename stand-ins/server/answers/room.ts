/*
 * Answers what the screen of a single room asks for: its bill, opening a table, prepayments, the
 * related member and a trial calculation of time. Reading goes from a room or bill id through the
 * books to roomBill, which gathers the bill, its merged bills and their histories into one answer.
 * Handlers that alter a bill let the books do it first and then pass the bill's room to changed.
 */
import type { RoomBillAnswer, RoomEndpoints } from '../../../contract'
import { amounts, billById, openBill, openBillOf, chargeOf, type Bill } from '../books/bills'
import { billLine, consumptionBill, paymentRecord } from '../books/billRecord'
import { depositsOf } from '../books/deposits'
import { durationText } from '../books/fees'
import { prepay, standing } from '../books/payments'
import { openTable, relate, roomState } from '../books/tables'
import { timeOf, timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { changed, done } from '../visit'
import type { Answers } from './types'
import { powerRoom } from './plugs'

/** A room's bill with everything around it. */
export function roomBill(shop: Shop, bill: Bill, at: Date): RoomBillAnswer {
  const { merged } = bill
  // This helper and the two below take the bill as a parameter because they serve the main bill
  // and each merged one alike. Lines in state 3 are left out of both.
  const linesOf = (of: Bill) => of.lines.filter(line => line.state !== 3).map(line => billLine(shop, of, line))
  const paymentsOf = (of: Bill) => standing(of).map(paymentRecord)
  const segmentsOf = (of: Bill) =>
    of.segments.map(segment => {
      // A segment without an end is still running. It is charged with at as the present moment and
      // also shown as ending then, so the same bill can give other amounts a minute later.
      const { minutes, roomMoney, serviceMoney } = chargeOf(of, segment, at)
      return {
        catename: segment.room.category.name,
        roomname: segment.room.name,
        starttime: timeText(segment.from),
        endtime: timeText(segment.to ?? at),
        timespan: durationText(minutes),
        billingname: segment.rule.name,
        roomMoney,
        serviceMoney
      }
    })
  // The merged bills' rows are flattened into single lists, and each of their time segments gets
  // the mainid of its own bill to tell them apart. The text of a pause is picked by its state as
  // an index from 0 to 3, so the order of those texts matters.
  return {
    bill: [consumptionBill(shop, bill, at)],
    detail: linesOf(bill),
    time: segmentsOf(bill),
    pauseTime: bill.pauses.map(pause => ({
      id: pause.id,
      state: pause.state,
      startdate: timeText(pause.from),
      enddate: timeText(pause.to ?? pause.until),
      pauseusername: staffName(pause.by),
      resumeName: pause.resumedBy ? staffName(pause.resumedBy) : '',
      billingname: pause.rule.name,
      statename: ['暂停中', '已恢复', '已作废', '自动恢复'][pause.state]!
    })),
    MergeBill: merged.map(each => consumptionBill(shop, each, at)),
    mergeBillDetail: merged.flatMap(linesOf),
    mergebillPay: merged.flatMap(paymentsOf),
    mergebilltime: merged.flatMap(each => segmentsOf(each).map(segment => ({ ...segment, mainid: each.Id }))),
    transBill: bill.moves,
    translog: bill.changes,
    fjzbill: bill.reopenings,
    pay: paymentsOf(bill),
    despositbill: depositsOf(shop, bill).map(({ Id, goodsname, qty, getqty, person }) => ({
      Id,
      goodsname,
      qty,
      getqty,
      name: person.name,
      telphone: person.telphone
    })),
    despositlog: bill.pickups
  }
}

export const roomAnswers: Answers<RoomEndpoints> = {
  'Tea/GetRoomBill': ({ roomids }, visit) => {
    const { shop, at } = needs(visit, '营业')
    // A room without an open bill is an ordinary case and gets an empty list, not an error.
    const bill = openBillOf(shop, roomids)
    return done(bill ? roomBill(shop, bill, at) : { bill: [] })
  },
  'Tea/GetBillRoom': ({ id }, visit) => {
    const { shop } = needs(visit, '营业')
    const { state, roomid } = billById(shop, id)
    return done([{ state, roomid }])
  },
  'Tea/deliverNewBill': ({ hours, miniues, model }, visit) => {
    needs(visit, '新增开单')
    // Must come before openTable, so that a room in state 1 or 2 gets no new bill. The reason goes
    // back as a plain answer with code '0'.
    if ([1, 2].includes(roomState(visit, model.roomid))) return { code: '0', result: '桌台使用中或维护中' }
    // The form's values become numbers here. A missing or zero number of guests counts as 1, a
    // card that is no number as 0, and 1 hour with 30 minutes gives 90 minutes.
    const bill = openTable(visit, {
      roomid: model.roomid,
      rule: Number(model.billingtype),
      opened: timeOf(model.orderdate),
      peoples: Number(model.peoples) || 1,
      opuser: Number(model.opuser),
      memberId: Number(model.vipcard) || 0,
      clientname: model.clientname,
      memo: model.memo,
      minutes: Number(hours) * 60 + Number(miniues),
      isBooked: model.isbook === 1,
      usesDevice: model.isopen
    })
    // The steps from here on need the bill that openTable gave, since they work with its room.
    changed(visit, bill.roomid)
    powerRoom(visit, bill.roomid)
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },

  'Tea/AddPrePad': ({ orderid, paytype, payvalue, memo, dire }, visit) => {
    // a checkout gives back what was prepaid beyond the due
    needs(visit, '添加/退回预付款', '结账/结账')
    // The direction comes from dire alone: 50 with dire -1 gives -50, while a negative payvalue is
    // raised to 0 and cannot turn the direction round.
    const money = Math.max(0, Number(payvalue)) * dire
    // The payment is booked first, as its result names the room that changed. The cast to 0 only
    // satisfies the type; the real number is passed on.
    changed(visit, prepay(visit, orderid, Number(paytype) as 0, money, memo).roomid)
    return done(null)
  },
  'Tea/DeliverRelatedMem': ({ memid, vipname, billid }, visit) => {
    needs(visit, '营业')
    // Without a bill there is nothing to relate, and the answer is still a success.
    if (billid) changed(visit, relate(visit, billid, Number(memid), vipname).roomid)
    return done(null)
  },
  'Tea/CaculateJisuanqi': ({ billid, et }, visit) => {
    const { shop } = needs(visit, '营业')
    // Calculates up to the time the asker gives, not up to the time of the visit. In the answer,
    // Column1 is the service money and Column2 the room money.
    const { roomMoney, serviceMoney } = amounts(openBill(shop, billid), timeOf(et))
    return done([{ Column1: serviceMoney, Column2: roomMoney }])
  }
}
