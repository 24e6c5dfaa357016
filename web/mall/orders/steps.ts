import { post } from '../../core/requests'
import { orderSteps, type ReadOrders } from '../../shared/mall/steps'

/** What the shop has bought. */
export const readPurchases: ReadOrders = ask => post('WareOrder/orderList', { ...ask, isMaster: true })

export const { orderNow, step } = orderSteps(readPurchases)
