import type { Booking } from '../../../contract'

/** The member that a booking is for. Another name with another phone is another guest than the one who was picked. */
export function memberOf({ memid, preorderuser, telphone }: Booking, picked: Booking | undefined) {
  const isOther = picked && picked.preorderuser !== preorderuser.trim() && picked.telphone !== telphone
  return isOther ? 0 : memid
}

/** What keeps a booking from being sent, or nothing. */
export function fault({ preuser, preorderuser, telphone, arrivatedate, canceldate }: Booking) {
  if (!preuser) return { box: '预订员工', text: '请选择员工' }
  if (!preorderuser) return { box: '会员速查', text: '请输入预订人' }
  if (!telphone) return { box: '散客电话', text: '请输入散客电话或微信号' }
  if (!/^[A-Za-z0-9_-]{1,20}$/.test(telphone)) return { box: '散客电话', text: '散客电话可以填手机号或微信号' }
  if (!arrivatedate) return { box: '预抵时间', text: '请输入预抵时间' }
  if (!canceldate) return { box: '取消时间', text: '请输入取消时间' }
  if (canceldate <= arrivatedate) return { box: '取消时间', text: '取消时间超过预抵时间' }
}
