import type { MallOrder } from '../../../contract'
import { confirmRefusal, readable, resultOf, type Answered } from '../../core/accepted'
import type { Operation } from '../../core/carryOut'
import { post } from '../../core/requests'

/** An order as the server holds it now; nothing when it is gone. */
export async function orderNow({ Id, billcode }: Pick<MallOrder, 'Id' | 'billcode'>) {
  const ask = { page: 1, rows: 10, isMaster: true, orderstate: 0, sdt: '', edt: '', billcode } as const
  return (await resultOf(post('WareOrder/orderList', ask))).rows.find(order => order.Id === Id)
}

/** What moves an order, and with it goods or money: done once, since the order itself tells whether it was. */
export const step = <Answer>(
  order: MallOrder,
  name: string,
  send: () => Promise<Answer>,
  isTaken: (now?: MallOrder) => boolean
): Operation<Answer> => ({
  send,
  confirmed: true,
  booking: {
    about: `${name} ${order.Id}`,
    name: `${name} ${order.billcode}`,
    listedIn: '订单管理',
    isOnly: true,
    arrived: async () => isTaken(await orderNow(order))
  }
})

/** For `carryOut()`: a refusal begins with these words, and the server's reason follows. */
export const refusedAs = (words: string) => (answer: Answered) => {
  const reason = confirmRefusal(readable(answer))
  return reason === undefined ? undefined : [words, reason].filter(Boolean).join('：')
}
