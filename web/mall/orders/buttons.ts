import { mallOrderState as states, mallReturnState as returns, type MallOrder } from '../../../contract'
import { mayPayBalance } from '../../shared/mall/orders'

type When = (order: MallOrder) => boolean

const isIn =
  (...allowed: number[]): When =>
  ({ orderstate }) =>
    allowed.includes(orderstate)
const isBack =
  (state: number): When =>
  ({ orderstate, orderreturnstate }) =>
    orderstate === states.returning && orderreturnstate === state

/** What can be done with an order, in the order of its buttons. */
const buttons = {
  去支付: isIn(states.unpaid),
  取消订单: isIn(states.unpaid),
  尾款支付: mayPayBalance,
  确认收货: isIn(states.toReceive),
  申请售后: isIn(states.toReceive, states.toStock),
  入库: isIn(states.toStock),
  再次购买: isIn(states.done),
  审核未通过: ({ orderreturnstate }: MallOrder) => orderreturnstate === returns.refused,
  审核中: isBack(returns.asked),
  等待卖家收货: isBack(returns.sentBack),
  售后单填写: isBack(returns.approved),
  查看退款: isBack(returns.refunded)
} satisfies Record<string, When>
export type OrderButton = keyof typeof buttons

export const buttonsOf = (order: MallOrder) =>
  (Object.keys(buttons) as OrderButton[]).filter(button => buttons[button](order))

/** Nothing more is done with these: the list may forget them. */
export const isEnded = isIn(states.returned, states.cancelled, states.closed)
