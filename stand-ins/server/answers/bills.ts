/*
 * Builds the full record of a bill and answers the requests that show, reopen or write off bills
 * and take goods back. The record from detailedBill is the base for the detail page, the hung
 * bills and the lists of other reports, so a changed field shows in all of them. Handlers that
 * change something check rights and input first, let the books do the work and push a message to
 * the desks last.
 */
import type {
  BillDetail,
  BillsEndpoints,
  DetailedBill,
  HungBill,
  HungBillsQuery,
  MergedPart,
  PaymentEntry
} from '../../../contract'
import { billById, billsOf, lacking, openBillOf, type Bill } from '../books/bills'
import { billLine, consumptionBill } from '../books/billRecord'
import { reopen } from '../books/checkout'
import { owedOn } from '../books/consigned'
import { owed, writeOff } from '../books/debts'
import { cents } from '../books/fees'
import { returnGoods } from '../books/lines'
import { memberOf } from '../books/members'
import { receivedOn, takenOn } from '../books/received'
import { isApprovalPassword } from '../books/settings'
import { total } from '../books/sums'
import { timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { changed, done, refuse } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'
import { roomBill } from './room'
import { isFromTo, latestFirst } from './search'

const stateNames = { 0: '消费中', 1: '已结账', 2: '已取消', 9: '合并中' }
/**
 * Indexed by the kind of settlement. An unsettled bill counts as 0 and has no name, and neither
 * has kind 3.
 */
const kindNames = ['', '免单', '挂单', '']
const lineNames = ['已点单', '已结账', '退货', '取消'] as const

const when = (at: Date | undefined) => (at ? timeText(at) : '')

/** A bill with what it came to, in any state. */
export function detailedBill(shop: Shop, bill: Bill, at: Date): DetailedBill {
  const { settled, cancelled, merged, mergedInto } = bill
  const record = consumptionBill(shop, bill, at)
  const isfree = settled?.kind ?? 0
  // Without a discount this is the number 0, not a text. Otherwise the share is told in tenths:
  // 0.85 gives 8.5折, and the plus sign drops trailing zeros, so 0.8 gives 8折.
  const rate = (off: number | undefined, of = 1) => (off ? `${+(of * 10).toFixed(2)}折` : 0)
  // With 80 taken and a rest of 20, realpaymoney is 100 and realMoney 80.
  const taken = takenOn(bill)
  // Both sides of a merge carry one id: when bill 7 goes into bill 5, ishebing is 5 on each, and 0
  // on a bill that was never merged. The name shown for checkout is that of whoever wrote the bill
  // off, else settled it, else cancelled it.
  return {
    ...record,
    state: bill.state,
    statename: stateNames[bill.state],
    isfree,
    isfreename: kindNames[isfree]!,
    ishebing: mergedInto?.Id ?? (merged.length ? bill.Id : 0),
    checkMasterName: staffName(settled?.writtenOff?.by ?? settled?.by ?? cancelled?.by ?? 0),
    checkoutdate: when((settled ?? cancelled)?.at),
    writeoff: when(settled?.writtenOff?.at),
    sharemoney: owedOn(shop, bill),
    discount: settled?.discount ?? 0,
    discountroom: settled?.discountroom ?? 0,
    discountservice: settled?.discountservice ?? 0,
    discountpercentshow: rate(settled?.discount, record.DiscountPercent),
    roompercentshow: rate(settled?.discountroom, record.roomPercent),
    servicepercentshow: rate(settled?.discountservice, record.servicePercent),
    yhMoney: settled?.manual ?? 0,
    discountpoint: settled?.points ?? 0,
    paymoney: settled?.coupon ?? 0,
    discountactivity: settled?.activity ?? 0,
    bill_min_phrase_money: lacking(bill, at),
    buypaytype: settled?.buypaytype ?? '',
    realpaymoney: cents(taken + (settled?.rest ?? 0)),
    realMoney: taken
  }
}

function billDetail(shop: Shop, bill: Bill, at: Date): BillDetail {
  // Lists that the room's bill leaves out become empty ones, while translog may stay undefined.
  const { pay = [], time = [], pauseTime = [], despositlog = [], transBill = [], translog } = roomBill(shop, bill, at)
  // A short form for the other bills of a merge. It doesn't look into their own merges, so two
  // bills that point at each other cause no endless loop.
  const part = (of: Bill): MergedPart => {
    const { Id, catename, roomname, realMoney, bill_min_phrase_money } = detailedBill(shop, of, at)
    return { Id, catename, roomname, realMoney, bill_min_phrase_money }
  }
  return {
    bill: [detailedBill(shop, bill, at)],
    fatherBill: bill.mergedInto ? [part(bill.mergedInto)] : null,
    MergeBill: bill.merged.map(part),
    detail: bill.lines.map(line => ({
      ...billLine(shop, bill, line),
      discountprice: line.discountprice ?? line.price,
      statename: lineNames[line.state]
    })),
    time,
    pauseTime: pauseTime.map(pause => ({ ...pause, resumeName: pause.resumeName || null })),
    transBill,
    translog,
    fjzbill: bill.reopenings,
    pay,
    despositlog,
    summoneytable: { ds2: [{ summoney: receivedOn(shop, bill) }] }
  }
}

/** Bills that are still hung by the day on which they were, or those written off since by the day of that. */
function hungBills(shop: Shop, ask: HungBillsQuery, at: Date): HungBill[] {
  // The asked state is itself the kind of settlement: 2 for bills still hung, 3 for those written
  // off. Text that is no number becomes NaN, which equals nothing, and the list is empty.
  const kind = Number(ask.state)
  return billsOf(shop)
    .filter(bill => bill.settled?.kind === kind && !bill.mergedInto)
    .map(bill => ({ bill, by: bill.settled!.writtenOff ?? bill.settled!, member: memberOf(shop, bill.memberId) }))
    .filter(({ by }) => isFromTo(shop, by.at, ask.st, ask.ed))
    .filter(({ by }) => !ask.staffid || by.by === ask.staffid)
    .filter(({ bill }) => !ask.memid || bill.memberId === ask.memid)
    .filter(({ bill, member }) =>
      [bill.billcode, member?.CardName, member?.Mobile].some(text => text?.includes(ask.billcode))
    )
    .sort(latestFirst(({ by }) => by.at))
    .map(({ bill, member }) => {
      const { Id, billcode, roomid, orderdate, checkoutdate, checkMasterName, writeoff, realMoney } = detailedBill(
        shop,
        bill,
        at
      )
      return {
        Id,
        billcode,
        roomid,
        orderdate,
        checkoutdate,
        checkMasterName,
        writeoff,
        memid: bill.memberId,
        CardName: member?.CardName ?? '',
        realMoney: kind === 2 ? owed(bill) : realMoney,
        writeoffmoney: bill.settled!.writtenOff?.money ?? 0
      }
    })
}

export const billsAnswers: Answers<BillsEndpoints> = {
  'BiLLReport/GetcheckoutBills': (ask, visit) => {
    const { shop, at } = needs(visit, '挂账单明细', '销账单明细')
    return done(pageOf(hungBills(shop, ask, at), ask))
  },
  'Tea/GetRoom_Bill_ById': ({ id }, visit) => {
    const { shop, at } = needs(visit, '账单', '消费记录查询', '查看经营明细', '查看单品退货统计', '云仓服务/云仓服务')
    return done(billDetail(shop, billById(shop, id), at))
  },
  'BillReport/FJZ': ({ billid, usetime, authpass, memo }, visit) => {
    needs(visit, '反结账')
    // Letting the clock run on needs a second right on top of the one for reopening.
    if (usetime === 1) needs(visit, '反结账继续计时')
    const { shop } = visit
    // whoever runs the floor is asked as well
    if (!isApprovalPassword(shop, authpass)) return done(-2)
    const { roomid } = billById(shop, billid)
    // A bill without a room can't get in another's way, so it skips this check. The page tells
    // outcomes apart by number: -2 for a wrong password, -1 for a room taken by another bill, 1
    // for done.
    const inUse = roomid ? openBillOf(shop, roomid) : undefined
    // it may be this very one, which another desk has opened again
    if (inUse && inUse.Id !== billid) return done(-1)
    // The books change before the desks are told, so whoever reads the room on hearing of it finds
    // the bill open.
    reopen(visit, billid, { goesOn: usetime === 1, memo })
    changed(visit, roomid)
    visit.push('RealTeaDataMsg', '')
    return done(1)
  },
  'Tea/backgoods': ({ password, qty, id, bill_id, memo, returnmoney, Backway }, visit) => {
    needs(visit, '商品退货')
    if (!isApprovalPassword(visit.shop, password)) return { code: '0', result: 0 }
    // Number turns an empty text into 0, so without this check a blank field would pass as a
    // refund of nothing. A typed 0 is accepted.
    if (String(returnmoney).trim() === '') refuse('请输入退货金额')
    returnGoods(visit, bill_id, id, { quantity: Number(qty), money: Number(returnmoney), way: Backway, memo })
    visit.push('RealTeaDataMsg', '')
    return done(null)
  },
  'Tea/SaveBillDestory': ({ billids, paytypes, memid, openuser, totalmoney }, visit) => {
    needs(visit, '销账')
    const ids = billids.split(',').map(Number)
    const bills = billsOf(visit.shop).filter(({ Id }) => ids.includes(Id))
    // The page sends the sum it showed. If it showed 300 and 250 is owed by now, nothing is
    // written off.
    if (cents(totalmoney) !== total(bills, owed)) refuse('挂单金额已变化，请刷新')
    const payments = (JSON.parse(paytypes) as PaymentEntry[]).map(({ paytype, realValue }) => ({
      type: paytype,
      money: Number(realValue)
    }))
    // An amount of type 8 ties the payment to a member, so every bill must then be that member's.
    // An entry of type 8 with 0 sets no such condition.
    if (payments.some(({ type, money }) => type === 8 && money) && bills.some(({ memberId }) => memberId !== memid))
      refuse('会员与挂单会员不符')
    writeOff(visit, ids, { payments, memberId: memid, by: openuser })
    visit.push('RealTeaDataMsg', '')
    return done(null)
  }
}
