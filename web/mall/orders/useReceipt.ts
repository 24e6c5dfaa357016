/*
 * Confirms that goods have arrived and opens the dialog that stocks them in. A confirmation
 * reloads only when it went through, at once or late, while the stock dialog reloads however it
 * was closed.
 */
import { mallOrderState as states, type MallOrder } from '../../../contract'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { step } from './steps'
import StockInDialog from './StockInDialog.vue'

/** Goods have arrived: that is confirmed first, then they go on the shelves. */
export function useReceipt(dialogs: Dialogs, reload: () => unknown) {
  // Done counts as well: the order may have moved past toStock by the time it is looked up.
  const hasArrived = (now?: MallOrder) => now?.orderstate === states.toStock || now?.orderstate === states.done

  async function confirmReceipt(order: MallOrder) {
    const done = await carryOut({
      ...step(order, '确认收货', () => post('WareOrder/CompleteOrder', { id: order.Id }), hasArrived),
      question: `是否已经收到货 “${order.billcode} ${order.WareGoodsName}”`,
      success: '已确认收货',
      late: reload
    })
    if (done) await reload()
  }

  async function showStockIn(order: MallOrder) {
    await dialogs.open(StockInDialog, { order })
    await reload()
  }

  return { confirmReceipt, showStockIn }
}
