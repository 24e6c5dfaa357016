import type { MallOrder } from '../../../contract'
import type { Operation } from '../../core/carryOut'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { orderSteps, ordersFrom } from '../../shared/mall/steps'

/** What shops have ordered of this supplier. */
export const readSales = ordersFrom(ask => post('WareOrder/Ck_orderList', ask))

const { orderNow, step: taking } = orderSteps(readSales)
export { orderNow }

/** Looks at an order that may have been moved from another window. */
export type Look = (order: MallOrder) => unknown

/** A step of the supplier's. Where the server refuses it, the order is looked at anew. */
export const step = <Answer>(look: Look, ...[order, ...how]: Parameters<typeof taking<Answer>>): Operation<Answer> => ({
  ...taking(order, ...how),
  tell(reason, { isUnknown }) {
    say.error(`${order.billcode}：${reason}`)
    if (!isUnknown) look(order)
  }
})
