import {
  mallOrderState,
  type Envelope,
  type MallOrder,
  type MallOrdersQuery,
  type MallReturnState,
  type PageRows
} from '../../../contract'
import { resultOf } from '../../core/accepted'
import type { Operation } from '../../core/carryOut'
import { inForm } from '../../core/inForm'
import { inRows } from '../list/inRows'

/** The orders of one side: a buyer and a supplier read them from lists of their own. */
export type ReadOrders = (ask: MallOrdersQuery) => Promise<Envelope<PageRows<MallOrder>>>

const form: Partial<MallOrder> = {
  Id: 0,
  orderstate: mallOrderState.unpaid,
  waregoodsid: 0,
  discountprice: 0,
  price: 0,
  productamount: 0,
  orderamount: 0,
  realMoney: 0,
  weikuan: 0,
  isyufu: 'false',
  Ishare: false
}
const inOrderForm = (order: MallOrder): MallOrder => ({
  ...inForm(order, form),
  WareGoodsName: order.WareGoodsName || order.goodsname,
  // 0 waits for an answer, and null was never asked for
  orderreturnstate: (order.orderreturnstate ?? '') === '' ? null : (Number(order.orderreturnstate) as MallReturnState)
})

/** Reads orders whose states and amounts are numbers, however the server writes them. */
export const ordersFrom =
  (read: ReadOrders): ReadOrders =>
  ask =>
    inRows(read(ask), inOrderForm)

/** What either side does with an order. */
export function orderSteps(read: ReadOrders) {
  /** An order as the server holds it now; nothing when it is gone. */
  async function orderNow({ Id, billcode }: Pick<MallOrder, 'Id' | 'billcode'>) {
    const found = await resultOf(read({ page: 1, rows: 10, orderstate: 0, sdt: '', edt: '', billcode }))
    return found.rows?.find(order => order.Id === Id)
  }

  /** What moves an order, and with it goods or money: done once, since the order itself tells whether it was. */
  const step = <Answer>(
    order: MallOrder,
    name: string,
    send: () => Promise<Answer>,
    isTaken: (now?: MallOrder) => boolean
  ): Operation<Answer> => ({
    send,
    doneBy: 'code 1',
    booking: {
      about: `${name} ${order.Id}`,
      name: `${name} ${order.billcode}`,
      listedIn: '订单管理',
      isOnly: true,
      arrived: async () => isTaken(await orderNow(order))
    }
  })

  return { orderNow, step }
}
