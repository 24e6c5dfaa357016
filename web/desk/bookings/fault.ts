import type { Booking } from '../../../contract'

/** What keeps a booking from being sent, or nothing. */
export function fault({ preuser, preorderuser, telphone, arrivatedate, canceldate }: Booking) {
  if (!preuser) return '请选择员工'
  if (!preorderuser) return '请输入预订人'
  if (!telphone) return '请输入散客电话或微信号'
  if (!/^[A-Za-z0-9_-]{1,20}$/.test(telphone)) return '散客电话可以填手机号或微信号'
  if (!arrivatedate) return '请输入预抵时间'
  if (!canceldate) return '请输入取消时间'
  if (canceldate <= arrivatedate) return '取消时间超过预抵时间'
}
