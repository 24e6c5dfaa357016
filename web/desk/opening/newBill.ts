import type { Booking, MemberRecord, NewBill } from '../../../contract'
import { formatDate, readDate } from '../../core/dates'
import type { ChosenRoom } from '../desk'
import type { FromBooking } from './openBill'

/** A bill as it is offered to the cashier. */
export function newBill(room: ChosenRoom, staffId: number, now: Date, from?: FromBooking): NewBill {
  const bill: NewBill = {
    roomid: from?.booking.roomid ?? room.roomid,
    billingtype: Number(room.defaultRule) || '',
    peoples: from ? 4 : room.defaultSeats,
    orderdate: formatDate('YYYY-mm-dd HH:MM:SS', now),
    opuser: staffId,
    vipcard: 0,
    vipname: '',
    clientname: '',
    memo: '',
    ishare: room.ishare,
    jimadevice: room.jimadevice,
    isbook: 0
  }
  if (!from) return bill
  if (!from.takeOver) return { ...bill, billFrom: 0 }
  const { preorderuser, memid, memo } = from.booking
  return {
    ...bill,
    billFrom: 1,
    isbook: 1,
    vipcard: memid || 0,
    vipname: preorderuser,
    clientname: preorderuser,
    memo
  }
}

/** What keeps the bill from being opened, or nothing. */
export function fault(bill: NewBill, now: Date) {
  if (!Number(bill.opuser)) return { box: '开单员工', text: '请选择开单员工' }
  if (!Number(bill.billingtype)) return { box: '计费规则', text: '请选择计费规则' }
  if (!bill.orderdate) return { box: '开单时间', text: '请选择开单时间' }
  if (readDate(bill.orderdate) > now) return { box: '开单时间', text: '开单时间不能大于当前时间' }
}

/**
 * Why nobody is seated as it was meant, beside the booking that the room has now: another desk has taken one since, or has
 * moved or ended the one whose guests have come. One that has lapsed by itself while they were being seated keeps nobody out.
 */
export function otherBooking(now: Booking | null, at: Date, from?: FromBooking) {
  if (now && now.Id !== from?.booking.Id) return `桌台刚才被${now.preorderuser}预订，没有开单，请关闭后从预订单开单`
  if (!now && from?.takeOver && !(readDate(from.booking.canceldate) <= at))
    return '这个预订已经转走、取消或开单，没有再开单，请刷新桌台'
}

/** The bill with the member that was picked; a booking that is taken over keeps its own. */
export function withMember(bill: NewBill, member: Pick<MemberRecord, 'Id' | 'CardName'> | null): NewBill {
  if (bill.isbook || !member) return bill
  return { ...bill, vipcard: member.Id, vipname: member.CardName, clientname: member.CardName }
}
