import { mallOrderState as states, type MallOrder, type MallOrderState } from '../../../contract'
import { orderStateText, returnStateText } from '../../core/mallStates'
import type { Tone } from '../../shared/list/columns'

export type OrderButton = '编辑' | '关闭' | '发货' | '物流' | '确认收货' | '处理售后' | '详情'

interface Look {
  /** What its tag says, where the supplier's word differs from the state's own name. */
  tag?: string
  tone?: Tone
  buttons?: readonly OrderButton[]
}

const looks: Partial<Record<MallOrderState, Look>> = {
  [states.unpaid]: { tone: 'accent', buttons: ['编辑', '关闭', '详情'] },
  [states.toShip]: { tone: 'danger', buttons: ['编辑', '发货', '详情'] },
  [states.backWithSeller]: { tone: 'warn', buttons: ['确认收货', '详情'] },
  [states.toReceive]: { tone: 'ok', buttons: ['物流', '详情'] },
  [states.done]: { tag: '已完成', tone: 'ok' },
  [states.returning]: { tone: 'warn', buttons: ['详情', '处理售后'] },
  [states.cancelled]: { tag: '交易取消' }
}

/** What can be done with an order, in the order of its buttons. */
export const buttonsOf = ({ orderstate }: MallOrder) => looks[orderstate]?.buttons ?? ['详情' as const]

export function tagOf({ orderstate, orderreturnstate }: MallOrder) {
  const { tag, tone } = looks[orderstate] ?? {}
  const text = orderstate === states.returning ? returnStateText(orderreturnstate) : tag
  return { text: text || orderStateText(orderstate), tone }
}
