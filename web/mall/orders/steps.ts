/*
 * Binds the shared order steps to the purchase list, asked for with isMaster true.
 */
import { post } from '../../core/requests'
import { orderSteps, ordersFrom } from '../../shared/mall/steps'

/** What the shop has bought. */
export const readPurchases = ordersFrom(ask => post('WareOrder/orderList', { ...ask, isMaster: true }))

export const { orderNow, step } = orderSteps(readPurchases)
