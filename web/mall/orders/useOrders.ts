/*
 * Ties the purchase list, the open detail and the actions on an order together. The actions are
 * given one reload, which reads the list anew and brings the open detail up to date. The buttons
 * that buttonsOf yields are looked up in press, whose type demands a handler for each of them.
 */
import { shallowReactive, watch } from 'vue'
import type { MallOrder } from '../../../contract'
import { quietly } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { ask } from '../../core/say'
import { readShopTime } from '../../core/shopTime'
import LogisticsDialog from '../../shared/mall/LogisticsDialog.vue'
import { moves } from '../../shared/mall/moves'
import { useOrderList } from '../../shared/mall/useOrderList'
import type { OrderButton } from './buttons'
import DetailDialog from './DetailDialog.vue'
import { useReturns } from './returns/useReturns'
import { orderNow, readPurchases, step } from './steps'
import { useBuyAgain } from './useBuyAgain'
import { useOrderPayment } from './useOrderPayment'
import { useReceipt } from './useReceipt'

/** What the shop has bought in the mall, and all that can be done with it. */
export function useOrders(dialogs: Dialogs) {
  const list = useOrderList(async ask => {
    const found = await readPurchases(ask)
    // the time to pay is counted by it: read earlier, it would end orders that the server has ended already
    void quietly(readShopTime())
    // The time is not waited for, so the rows appear without it.
    return found
  })

  /** The order of the open detail, which follows what becomes of it. */
  let detail: MallOrder | undefined
  // The order travels with its answer, so that followDetail can tell whose answer it is.
  const readDetail = newest((order: MallOrder) => orderNow(order).then(now => ({ order, now })))
  async function followDetail() {
    // A failed read ends as undefined and leaves the detail as it is; only an answer without the
    // order closes it.
    const found = detail && (await readDetail(detail).catch(() => undefined))
    // While the answer was on its way the detail may have been closed or replaced by another.
    if (!found || found.order !== detail) return
    if (found.now) Object.assign(detail, found.now)
    // another desk has deleted it
    else dialogs.closeAbout(detail.Id)
  }
  watch(moves, followDetail)
  async function reload() {
    // Whoever awaits reload waits for the detail only, not for the list.
    void list.reload()
    await followDetail()
  }

  // The rows are handed over as a function, so each tick of the clock sees those of the present
  // list.
  const { payment, cancelOrder } = useOrderPayment(dialogs, () => list.rows, reload)
  const { confirmReceipt, showStockIn } = useReceipt(dialogs, reload)
  const { askForReturn, showReturn, sendBack } = useReturns(dialogs, reload)

  const press: Record<OrderButton, (order: MallOrder) => unknown> = {
    去支付: payment.pay,
    取消订单: cancelOrder,
    尾款支付: payment.payBalance,
    确认收货: confirmReceipt,
    申请售后: askForReturn,
    入库: showStockIn,
    再次购买: useBuyAgain(dialogs, payment),
    审核未通过: showReturn,
    审核中: showReturn,
    // This one only tells the state; pressing it does nothing.
    等待卖家收货: () => undefined,
    售后单填写: sendBack,
    查看退款: showReturn
  }

  async function showDetail(order: MallOrder) {
    // A reactive copy: Object.assign in followDetail changes what the dialog shows and leaves the
    // row of the list alone. Both names must hold the same object, as it is compared by identity.
    const shown = (detail = shallowReactive({ ...order }))
    await dialogs.open(DetailDialog, { order: shown, pay: () => payment.pay(shown) }, order.Id)
    // If another detail was opened meanwhile, that one must go on being followed.
    if (detail === shown) detail = undefined
  }

  async function deleteOrder(order: MallOrder) {
    if (!(await ask(`确定删除？ “${order.billcode} ${order.WareGoodsName}”`, '删除订单', { type: 'warning' }))) return
    // The step counts as done once the order can no longer be found.
    const done = await carryOut({
      ...step(
        order,
        '删除订单',
        () => post('WareOrder/DelOrder', { Id: order.Id }),
        now => !now
      ),
      lead: '错误：',
      late: reload
    })
    if (done) await reload()
  }

  return {
    list,
    press,
    showDetail,
    showLogistics: (order: MallOrder) => dialogs.open(LogisticsDialog, { order }),
    deleteOrder
  }
}
