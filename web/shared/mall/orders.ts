import { mallOrderState as states, mallPayMinutes, type MallOrder } from '../../../contract'
import { readDate } from '../../core/dates'
import { roundMoney } from '../../core/money'

/** How an order was agreed to be paid, and whether the balance of a prepaid one is paid. */
export function payKind({ isyufu, Ishare, weikuan }: Pick<MallOrder, 'isyufu' | 'Ishare' | 'weikuan'>) {
  const kind = isyufu === 'true' ? '预付' : Ishare ? '共享' : '全款'
  return weikuan > 0 ? `${kind}/尾款已支付` : kind
}

type Money = Pick<MallOrder, 'orderstate' | 'paytime' | 'isyufu' | 'orderamount' | 'realMoney' | 'weikuan'>

/** All that was paid for an order so far. */
export const paidFor = ({ paytime, realMoney, weikuan }: Money) =>
  paytime ? roundMoney(Number(realMoney) + Number(weikuan)) : 0

/** What an unpaid order asks for: its prepayment, or all of it. */
export const dueAtFirst = ({ isyufu, orderamount, realMoney }: Pick<Money, 'isyufu' | 'orderamount' | 'realMoney'>) =>
  isyufu === 'true' ? realMoney : (orderamount ?? realMoney)

/** How long an order may still wait for its payment, in milliseconds; below 0 its time is over. */
export const timeLeft = (addtime: string, now: Date) =>
  readDate(addtime).getTime() + mallPayMinutes * 60_000 - now.getTime()

/** What of a prepaid order is still to be paid, once its prepayment is. */
export const balanceOf = ({ isyufu, orderamount, realMoney, weikuan }: Money) =>
  isyufu === 'true' && !(weikuan > 0) ? roundMoney(orderamount - realMoney) : 0

/** Nobody pays it any more. */
export const hasEndedUnpaid = (order?: Pick<MallOrder, 'orderstate'>) =>
  order?.orderstate === states.cancelled || order?.orderstate === states.closed

const { unpaid, backWithSeller, returning, returned, cancelled, closed, partlyReturned } = states
const withoutBalance: number[] = [unpaid, backWithSeller, returning, returned, cancelled, closed, partlyReturned]

/** Whether the balance can be paid now: never for an order that was closed, or whose goods go back. */
export const mayPayBalance = (order: Money) => balanceOf(order) > 0 && !withoutBalance.includes(order.orderstate)
