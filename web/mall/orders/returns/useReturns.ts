/*
 * Leads a return through its dialogs, from asking to sending back or withdrawing. Each action
 * first reads what its dialog shows, opens the dialog only if nothing has come on top meanwhile,
 * and reloads once it closes. Withdrawing is handed into the dialogs as a callback and works by
 * closing them, so the waiting action does the reload.
 */
import { mallOrderState as states, mallReturnState, type MallOrder } from '../../../../contract'
import { understood } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { covered } from '../../../core/covered'
import type { Dialogs } from '../../../core/dialogs'
import { inForm } from '../../../core/inForm'
import { post } from '../../../core/requests'
import { ask } from '../../../core/say'
import { step } from '../steps'
import AskDialog from './AskDialog.vue'
import ReturnDialog from './ReturnDialog.vue'
import SendBackDialog from './SendBackDialog.vue'

const { asked, refused, refunded } = mallReturnState
/** What a return shows while nobody can do anything but wait, or once it has ended. */
const kinds = { [asked]: 'asked', [refused]: 'refused', [refunded]: 'refunded' } as const

/** Goods go back to their supplier: asked for, sent, and paid back. Whatever closes, the list is read anew. */
export function useReturns(dialogs: Dialogs, reload: () => unknown) {
  const addressOf = ({ shopid }: MallOrder) =>
    understood(
      covered(() => post('WareBusiAddress/getaddress', { wareShopID: shopid })),
      address => inForm(address, { name: '', tel: '', address: '', address_xq: '' })
    )
  const recordOf = ({ Id }: MallOrder) =>
    understood(
      covered(() => post('WareOrder/GetReturnAudit', { id: Id })),
      record => inForm(record, { ReturnReason: '', AuditTime: '', ReturnMoney: 0 }),
      '错误！'
    )

  async function askForReturn(order: MallOrder) {
    // The mark is taken before the request, because it has to notice what opens while the address
    // is on its way. Taken after the await, it would notice nothing.
    const isOnTop = dialogs.mark()
    const address = await addressOf(order)
    if (!address || !isOnTop()) return
    await dialogs.open(AskDialog, { order, seller: address.name }, order.Id)
    await reload()
  }

  async function showReturn(order: MallOrder) {
    // Any other return state, such as approved, has no entry and gives undefined.
    const kind = kinds[order.orderreturnstate as keyof typeof kinds]
    const isOnTop = dialogs.mark()
    const record = await recordOf(order)
    if (!record || !isOnTop()) return
    const withdraw = () => withdrawReturn(order)
    await dialogs.open(ReturnDialog, { order, record, kind, withdraw }, order.Id)
    await reload()
  }

  async function sendBack(order: MallOrder) {
    const isOnTop = dialogs.mark()
    // Both are read side by side, but only the address is required: without a record the dialog
    // still opens, with record undefined.
    const [address, record] = await Promise.all([addressOf(order), recordOf(order)])
    if (!address || !isOnTop()) return
    const withdraw = () => withdrawReturn(order)
    const given = { order, address, record, withdraw }
    await dialogs.open(SendBackDialog, given, order.Id)
    await reload()
  }

  async function withdrawReturn(order: MallOrder) {
    const question = '取消申请退货后将无法再次申请，是否取消'
    if (!(await ask(question, '取消申请退货', { type: 'warning' }))) return
    const close = () => dialogs.closeAbout(order.Id)
    // A withdrawn return puts the order back to where it could be asked for, so either of the two
    // states proves success. An order that is not found proves nothing.
    const isWithdrawn = (now?: MallOrder) => now?.orderstate === states.toReceive || now?.orderstate === states.toStock
    const done = await carryOut({
      ...step(order, '取消申请退货', () => post('WareOrder/CancelOrder3', { Id: order.Id }), isWithdrawn),
      late: close
    })
    // No reload here: closing lets showReturn or sendBack go on past its open dialog to its own.
    if (done) close()
  }

  return { askForReturn, showReturn, sendBack }
}
