import { mallOrderState as states, type MallOrder } from '../../../contract'
import { toFixedall } from '../../core/money'

/** How an order was agreed to be paid, and whether the balance of a prepaid one is paid. */
export function payKind({ isyufu, Ishare, weikuan }: Pick<MallOrder, 'isyufu' | 'Ishare' | 'weikuan'>) {
  const kind = isyufu === 'true' ? '预付' : Ishare ? '共享' : '全款'
  return weikuan > 0 ? `${kind}/尾款已支付` : kind
}

type Money = Pick<MallOrder, 'orderstate' | 'paytime' | 'isyufu' | 'orderamount' | 'realMoney' | 'weikuan'>

/** All that was paid for an order so far. */
export const paidFor = ({ paytime, realMoney, weikuan }: Money) => (paytime ? toFixedall(realMoney + weikuan) : 0)

/** What of a prepaid order is still to be paid, once its prepayment is. */
export const balanceOf = ({ isyufu, orderamount, realMoney, weikuan }: Money) =>
  isyufu === 'true' && !(weikuan > 0) ? toFixedall(orderamount - realMoney) : 0

const { unpaid, backWithSeller, returning, returned, cancelled, closed, partlyReturned } = states
const withoutBalance: number[] = [unpaid, backWithSeller, returning, returned, cancelled, closed, partlyReturned]

/** Whether the balance can be paid now: never for an order that was closed, or whose goods go back. */
export const mayPayBalance = (order: Money) => balanceOf(order) > 0 && !withoutBalance.includes(order.orderstate)
