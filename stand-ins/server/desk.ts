/*
 * Runs the desk's daily work on rooms and their open bills: opening, ordering, giving away,
 * cancelling, moving goods and prepaying. A handler that changes something finds the bill, makes
 * its checks, alters the bill in place and then calls changed with the rooms concerned. Refusals
 * come before the first change, so a refused request leaves the bill as it was. Reading goes the
 * other way: roomBill gathers the bill, the bills merged into it and the customer's deposits into
 * one answer.
 */
import type { DeskEndpoints, OrderLine, RoomBillAnswer } from '../../contract'
import type { Answers } from './answers'
import {
  amounts,
  billById,
  billLine,
  changed,
  consumptionBill,
  lineOf,
  mergedBills,
  minutesOf,
  newBill,
  openBill,
  openBillOf,
  prepaidOf,
  prepay,
  roomOf,
  ruleOf,
  staffName,
  type Bill
} from './bills'
import { board, boardRoom } from './board'
import { liveBooking, type bookingAnswers } from './bookings'
import { minutesLater, now, timeOf, timeText } from './clock'
import { nextId, type Shop } from './company'
import { depositsOf, type depositAnswers } from './deposits'
import { cents, durationText, roomFee } from './fees'
import { checkStock, takeStock } from './goods'
import { type maintenanceAnswers } from './maintenance'
import { memberOf } from './members'
import { house } from './rooms'
import type { tableAnswers } from './tables'
import { approve, done, refuse } from './visit'

/**
 * Builds the full view of one bill. Merged bills are not mixed into its own lines and times but
 * stand in fields of their own, where each stretch of time carries the mainid of its bill.
 */
function roomBill(shop: Shop, bill: Bill): RoomBillAnswer {
  const merged = mergedBills(shop, bill)
  // A stretch that still runs is shown up to now, and a dropped one costs 0. The service money
  // belongs to the bill as a whole, so it stands on the last stretch only; on each of them it
  // would be added up several times.
  const segmentsOf = (of: Bill) =>
    of.segments.map(segment => ({
      catename: segment.room.category.name,
      roomname: segment.room.name,
      starttime: timeText(segment.from),
      endtime: timeText(segment.to ?? now()),
      timespan: durationText(minutesOf(of, segment)),
      billingname: segment.rule.Name,
      roomMoney: segment.dropped ? 0 : roomFee(segment.rule, minutesOf(of, segment)),
      serviceMoney: segment === of.segments.at(-1) ? amounts(of).serviceMoney : 0
    }))
  // Lines in state 3 are cancelled and left out. A pause without an end shows its until instead,
  // and statename is picked by the state number, so the order of those four texts matters.
  return {
    bill: [consumptionBill(shop, bill)],
    detail: bill.lines.filter(line => line.state !== 3).map(line => billLine(shop, bill, line)),
    time: segmentsOf(bill),
    pauseTime: bill.pauses.map(pause => ({
      id: pause.id,
      state: pause.state,
      startdate: timeText(pause.from),
      enddate: timeText(pause.to ?? pause.until),
      pauseusername: staffName(pause.by),
      resumeName: pause.resumedBy ? staffName(pause.resumedBy) : '',
      billingname: pause.rule.Name,
      statename: ['暂停中', '已恢复', '已作废', '自动恢复'][pause.state]
    })),
    MergeBill: merged.map(each => consumptionBill(shop, each)),
    mergeBillDetail: merged.flatMap(each =>
      each.lines.filter(line => line.state !== 3).map(line => billLine(shop, each, line))
    ),
    mergebillPay: merged.flatMap(each => each.payments),
    mergebilltime: merged.flatMap(each => segmentsOf(each).map(segment => ({ ...segment, mainid: each.Id }))),
    transBill: bill.moves,
    translog: bill.changes,
    fjzbill: bill.reopenings,
    pay: bill.payments,
    despositbill: depositsOf(shop, bill),
    despositlog: bill.pickups
  }
}

/** Answered by the modules beside this one. */
type Elsewhere =
  | keyof typeof tableAnswers
  | keyof typeof bookingAnswers
  | keyof typeof depositAnswers
  | keyof typeof maintenanceAnswers

/**
 * Elsewhere is drawn from the keys of the neighbouring tables, so an endpoint that moves there
 * also leaves the type of this one. In GetRoom a negative state keeps all rooms and a catetype of
 * 0 all categories; a category without a matching room stays, with an empty list.
 */
export const deskAnswers: Answers<Omit<DeskEndpoints, Elsewhere>> = {
  'Default/GetRoom': ({ state, catetype }, { shop }) =>
    done(
      board(shop)
        .filter(category => !catetype || category.roomtype === catetype)
        .map(category => ({ ...category, rooms: category.rooms.filter(room => state < 0 || room.state === state) }))
    ),
  'Default/GetRoomById': ({ Id }, { shop }) =>
    done(
      house(shop)
        .rooms.filter(room => room.Id === Number(Id))
        .map(room => boardRoom(shop, room))
    ),
  'Default/getServiceTime': () => done(timeText(now())),
  'Setting/GetTypes': (_ask, { shop }) =>
    done([{ DetailItems: house(shop).rules.map(({ Id, Name }) => ({ Id, Name })) }]),

  'Tea/GetRoomBill': ({ roomids }, { shop }) => {
    const bill = openBillOf(shop, roomids)
    // A room without an open bill is an ordinary case, answered with an empty list and not
    // refused.
    return done(bill ? roomBill(shop, bill) : { bill: [] })
  },
  'Tea/GetBillRoom': ({ id }, { shop }) => {
    const { state, roomid } = billById(shop, id)
    return done([{ state, roomid }])
  },
  'Tea/deliverNewBill': ({ hours, miniues, model }, visit) => {
    const { shop } = visit
    const room = roomOf(shop, model.roomid)
    // Answered with code "0" instead of a refusal, in the same form as the success below.
    if ([1, 2].includes(boardRoom(shop, room).state)) return { code: '0', result: '桌台使用中或维护中' }
    const opened = timeOf(model.orderdate)
    // A booking is looked for only when the desk says that the guests come from one; without it
    // the bill opens as a plain one.
    const booking = model.isbook ? liveBooking(shop, room.Id) : undefined
    const bill = newBill(shop, {
      roomid: room.Id,
      opuser: Number(model.opuser),
      opened,
      peoples: Number(model.peoples) || 1,
      memo: model.memo,
      memberId: Number(model.vipcard) || 0,
      clientname: model.clientname,
      fromBooking: booking !== undefined,
      segments: [{ room, rule: ruleOf(shop, Number(model.billingtype)), from: opened }]
    })
    if (booking) booking.state = '2'
    const minutes = Number(hours) * 60 + Number(miniues)
    // 1 hour and 30 minutes stop the bill 90 minutes from now, not from the opening time given.
    // With 0 no stop is set.
    if (minutes > 0) bill.stop = { at: minutesLater(now(), minutes), automatic: true }
    changed(visit, room.Id)
    return { code: '1', result: bill.Id }
  },

  'Tea/AddSelGoods': ({ str }, visit) => {
    const { shop } = visit
    const lines = JSON.parse(str) as OrderLine[]
    if (!lines.length) refuse('请选择商品')
    // The first test also catches text that is no number, the second refuses parts such as 1.5.
    if (lines.some(line => !(Number(line.quantity) >= 1) || !Number.isInteger(Number(line.quantity))))
      refuse('商品数量不正确')
    // The first line names the bill for the whole order.
    const bill = openBill(shop, lines[0].bill_id)
    // Checked for all lines together before the loop takes any stock, so that a shortage in a
    // later line does not leave half an order on the bill.
    checkStock(shop, lines)
    for (const line of lines) {
      const quantity = Number(line.quantity)
      takeStock(shop, line.goods_id, quantity, '点单', bill.Id)
      const { goods_id, LabelNames: labels, memo, ispz, opuser } = line
      bill.lines.push(
        lineOf(shop, nextId(), { goods_id, quantity, labels, memo, gift: ispz === 1, by: Number(opuser) })
      )
    }
    changed(visit, bill.roomid)
    return done(1)
  },
  // the desks print: each frame takes the order to its printers
  'Tea/PrintGoods': ({ is_print, ...order }, { push }) => {
    push('PrintGoods', { ...order, is_print: is_print ? 1 : 0 })
    return done(1)
  },
  'Tea/Zhuanpei': ({ Id, pzquantity, billid, password }, visit) => {
    approve(visit, password)
    const bill = openBill(visit.shop, billid)
    const line = bill.lines.find(line => line.id === Id && line.state <= 1) ?? refuse('商品已取消')
    const quantity = Number(pzquantity)
    if (!(quantity >= 1) || quantity > line.quantity) refuse('转赠数量不正确')
    // The gift becomes a line of its own with a price of 0: giving away 2 of 5 leaves 3 at the old
    // price beside 2 free ones. Giving away all 5 removes the old line.
    const gift = { ...line, id: nextId(), price: 0, ispz: 1 as const, quantity }
    line.quantity = cents(line.quantity - quantity)
    if (!line.quantity) bill.lines.splice(bill.lines.indexOf(line), 1)
    bill.lines.push(gift)
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/delgoods': ({ password, qty, id, bill_id }, visit) => {
    approve(visit, password)
    const bill = openBill(visit.shop, bill_id)
    const line = bill.lines.find(line => line.id === id && line.state !== 3) ?? refuse('商品已取消')
    // The sign does not matter: -2 cancels 2, just as 2 does.
    const quantity = Math.abs(Number(qty))
    if (!(quantity > 0) || quantity > line.quantity) refuse('取消的商品数量不能超过点单数量')
    // A negative quantity puts goods back into stock, only for lines up to state 1. It has to
    // happen before the state may turn to 3 below.
    if (line.state <= 1) takeStock(visit.shop, line.goods_id, -quantity, '取消点单', bill.Id)
    line.quantity = cents(line.quantity - quantity)
    // A line that is cancelled in full stays on the bill in state 3 and gets back the quantity of
    // this last step. Of 5, cancelling 2 leaves 3; cancelling those 3 leaves a cancelled line of
    // 3.
    if (!line.quantity) Object.assign(line, { state: 3, quantity })
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/deliverTranGoods': ({ sourceroom, detailid, qty, room }, visit) => {
    const { shop } = visit
    const from = openBillOf(shop, sourceroom) ?? refuse('桌台没有账单，请刷新桌台')
    const to = openBillOf(shop, room) ?? refuse('目标桌台没有账单，请重新选择')
    const line = from.lines.find(line => line.id === detailid && line.state <= 1) ?? refuse('商品已取消')
    if (!(qty > 0) || qty > line.quantity || from === to) refuse('转台商品数量不正确')
    line.quantity = cents(line.quantity - qty)
    if (!line.quantity) from.lines.splice(from.lines.indexOf(line), 1)
    // The copy keeps price, labels and state but gets its own id, so that the two parts can be
    // changed apart. Stock is not touched, as the goods were taken when they were ordered.
    to.lines.push({ ...line, id: nextId(), quantity: qty })
    const move = {
      orderdate: timeText(now()),
      goodsname: line.GoodsName,
      qty,
      MasterName: visit.operator.MasterName,
      sourceroom: roomOf(shop, sourceroom).name,
      destroom: roomOf(shop, room).name
    }
    // Both bills hold the same move object, so a change to it would show on either side.
    from.moves.push(move)
    to.moves.push(move)
    changed(visit, from.roomid, to.roomid)
    return done(1)
  },

  'Tea/AddPrePad': ({ orderid, paytype, payvalue, memo, dire }, visit) => {
    const bill = openBill(visit.shop, orderid)
    const amount = cents(Number(payvalue))
    if (!(amount > 0)) refuse('请输入付款金额')
    // Prepaid money of the merged bills counts as well: with 30 here and 40 on a merged bill, up
    // to 70 can go back.
    const held = cents([bill, ...mergedBills(visit.shop, bill)].reduce((sum, each) => sum + prepaidOf(each), 0))
    if (dire < 0 && amount > held) refuse('退回金额不能超过已经预付的金额')
    // The amount was checked to be above 0, so the sign comes from dire alone: 50 with a dire of
    // -1 is booked as -50.
    prepay(bill, Number(paytype) as 0, dire * amount, visit.operator.Id, memo)
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/DeliverRelatedMem': ({ memid, vipname, billid }, visit) => {
    // Without a bill there is nothing to attach the member to, and the desk still gets its
    // success.
    if (!billid) return done(1)
    const bill = openBill(visit.shop, billid)
    // A memid of 0 passes and takes the member off the bill.
    if (memid && !memberOf(visit.shop, memid)) refuse('会员不存在')
    bill.memberId = Number(memid)
    bill.clientname = vipname
    changed(visit, bill.roomid)
    return done(1)
  },
  'Tea/CaculateJisuanqi': ({ billid, et }, { shop }) => {
    const bill = openBill(shop, billid)
    const { roomMoney, serviceMoney } = amounts(bill, timeOf(et))
    // The desk reads these by position: service money comes first, room money second, both
    // reckoned for the time et. The bill itself is not changed here.
    return done([{ Column1: serviceMoney, Column2: roomMoney }])
  }
}
