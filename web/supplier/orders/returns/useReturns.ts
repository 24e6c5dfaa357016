/*
 * Takes one returned order from its current state to the goods being booked in again. handleReturn
 * reads the request first, then lets orderreturnstate choose between the review dialog, the
 * sent-back dialog and a plain message. The sent-back dialog is handed confirmReceipt, which is
 * also returned so that it can be called without that dialog. Reloading, looking again and
 * settling come from the host, so this code keeps no state of its own.
 */
import { mallOrderState as states, mallReturnState as returns, type MallOrder } from '../../../../contract'
import { understood } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { covered } from '../../../core/covered'
import type { Dialogs } from '../../../core/dialogs'
import { inForm } from '../../../core/inForm'
import { returnStateText } from '../../../core/mallStates'
import { post } from '../../../core/requests'
import { ask, say } from '../../../core/say'
import { step, type Look } from '../steps'
import ReviewDialog from './ReviewDialog.vue'
import SentBackDialog from './SentBackDialog.vue'

interface Host {
  reload: () => Promise<unknown>
  look: Look
  /** The order has moved on: whatever is open for it closes. */
  settle: (order: MallOrder) => Promise<unknown>
  showLogistics: (parcel: Pick<MallOrder, 'shipconame' | 'shipsn'>) => unknown
}

/** What shops send back: the supplier agrees or refuses, and takes the goods in again. */
export function useReturns(dialogs: Dialogs, { reload, look, settle, showLogistics }: Host) {
  async function handleReturn(order: MallOrder) {
    // Taken before the request, because the user may move on while it runs; a late answer then
    // opens nothing.
    const isOnTop = dialogs.mark()
    const request = covered(() => post('WareOrder/GetReturnAudit', { id: order.Id }))
    const record = await understood(request, found => inForm(found, { reason: '', ShipName: '', ShipSN: '' }))
    if (!record || !isOnTop()) return
    if (order.orderreturnstate === returns.asked) await dialogs.open(ReviewDialog, { order, record, look }, order.Id)
    else if (order.orderreturnstate === returns.sentBack)
      await dialogs.open(SentBackDialog, { order, record, showLogistics, confirm: confirmReceipt }, order.Id)
    else say.info(`售后状态：${returnStateText(order.orderreturnstate)}，暂时不需要处理`)
    // Runs after the plain message too, since the listed state may be out of date.
    await reload()
  }

  async function confirmReceipt(order: MallOrder) {
    const question = `确认收货, 是否继续? “${order.billcode} ${order.WareGoodsName}”`
    if (!(await ask(question, '提示', { type: 'error' }))) return
    // Either state proves the receipt. An order that is no longer found matches neither and counts
    // as not returned.
    const isBack = (now?: MallOrder) =>
      now?.orderreturnstate === returns.refunded || now?.orderstate === states.returned
    const done = await carryOut({
      ...step(look, order, '退货收货', () => post('WareOrder/OverReturn', { Id: order.Id }), isBack),
      otherwise: '入库失败',
      late: () => settle(order)
    })
    if (done) await settle(order)
  }

  return { handleReturn, confirmReceipt }
}
