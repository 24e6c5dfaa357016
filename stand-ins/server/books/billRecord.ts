/*
 * Turns the ledger's bills, lines and payments into the records that the desks receive. Dates
 * become text, staff ids become names, and a missing seat or member becomes empty values. The
 * caller passes the moment `at`, so the sums and minutes of one bill refer to the same time.
 */
import { payType, type BillLine, type ConsumptionBill, type PaymentRecord } from '../../../contract'
import { timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { amounts, runningPause, seat, chargeOf, type Bill, type Line, type Payment } from './bills'
import { durationText } from './fees'
import { memberOf, memberRecord } from './members'
import { contentsOf } from './stock'

/** Bills, lines and payments in the words of the wire, the same in every answer. */

export function consumptionBill(shop: Shop, bill: Bill, at: Date): ConsumptionBill {
  const place = seat(bill)
  // For a settled bill these are the sums stored at checkout, not a new calculation.
  const { phraseMoney, roomMoney, serviceMoney } = amounts(bill, at)
  const member = memberOf(shop, bill.memberId)
  // Remaining pause time is rounded up and is at least 1: 40 seconds give 1, and 2.2 minutes give
  // 3.
  const pause = runningPause(bill)
  // A dropped segment costs nothing but still has its minutes, so `timespan` covers it as well.
  const times = bill.segments.map(segment => chargeOf(bill, segment, at))
  // The member's own Id is taken out, and the card is spread first so that the bill's fields win
  // where names coincide.
  const { Id: _id, ...card } = member ? memberRecord(shop, member, at) : { Id: 0 }
  // `isfree` is 0 both for a paid bill and for one not yet settled; `state` tells them apart.
  return {
    ...card,
    Id: bill.Id,
    billcode: bill.billcode,
    roomid: bill.roomid,
    catename: place?.room.category.name ?? '',
    roomname: place?.room.name ?? '',
    state: bill.state,
    orderdate: timeText(bill.opened),
    peoples: bill.peoples,
    billingtype: place?.rule.Id ?? 0,
    billingrulename: place?.rule.name ?? '',
    opuser: bill.opuser,
    MasterName: staffName(bill.opuser),
    StaffName: staffName(bill.opuser),
    memo: bill.memo,
    timespan: durationText(times.reduce((sum, { minutes }) => sum + minutes, 0)),
    istime: 0,
    pauseTiming_Minutes: pause ? Math.max(1, Math.ceil((pause.until.getTime() - at.getTime()) / 60_000)) : 0,
    serviceTimes: durationText(times.reduce((sum, { serviceMinutes }) => sum + serviceMinutes, 0)),
    phraseMoney,
    roomMoney,
    serviceMoney,
    open_min_phrase: place?.room.open_min_phrase ? 'True' : 'False',
    min_phrase_money: Number(place?.room.min_phrase_money ?? 0),
    zdxf: phraseMoney,
    rule_open_min_phrase: place?.rule.open_min_phrase ? 'True' : 'False',
    open_billing_discount: place?.rule.open_billing_discount ? 'True' : 'False',
    vipcard: bill.memberId,
    memid: bill.memberId,
    isfree: bill.settled?.kind ?? 0,
    isfjz: bill.reopenings.length ? 1 : 0,
    isyujiezhang: bill.stop !== undefined,
    isyujiezhang_date: bill.stop?.automatic ?? false,
    yujiezhang_date: bill.stop ? timeText(bill.stop.at) : ''
  }
}

export function billLine(
  shop: Shop,
  bill: Bill,
  { at, by, discountprice: _price, returns: _returns, ...line }: Line
): BillLine {
  // Rounding to cents removes floating-point remainders: 3 at 0.1 give 0.3 instead of
  // 0.30000000000000004. The total uses the line's price and ignores `discountprice`.
  return {
    ...line,
    bill_id: bill.Id,
    total: Math.round(line.price * line.quantity * 100) / 100,
    orderdate: timeText(at),
    opMasterName: staffName(by),
    baohangood: line.GoodsType === 9 ? JSON.stringify(contentsOf(shop, line.goods_id, line.quantity)) : '[]'
  }
}

/**
 * Money paid back keeps its negative sign. `by` is already a name here, unlike on a line, where it
 * is a staff id. Void payments are not filtered out, so that is left to the caller.
 */
export const paymentRecord = ({ type, money, at, by, memo, bill }: Payment): PaymentRecord => ({
  paytypeid: type,
  paytypename: payType(type).paytypename,
  paymoney: money,
  orderdate: timeText(at),
  MasterName: by,
  memo,
  bill_id: bill.Id
})
