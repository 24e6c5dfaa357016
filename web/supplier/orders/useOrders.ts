import { shallowRef } from 'vue'
import type { MallOrder, SendWay } from '../../../contract'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import LogisticsDialog from '../../shared/mall/LogisticsDialog.vue'
import { hasEndedUnpaid } from '../../shared/mall/orders'
import { useOrderList } from '../../shared/mall/useOrderList'
import DetailDialog from './DetailDialog.vue'
import EditDialog from './EditDialog.vue'
import { useReturns } from './returns/useReturns'
import ShipDialog from './ShipDialog.vue'
import type { OrderButton } from './states'
import { orderNow, readSales, step } from './steps'

/** What shops have ordered, and all that their supplier does with it. */
export function useOrders(dialogs: Dialogs) {
  const list = useOrderList(readSales)

  /** What was moved from another window shows so in the list, and nothing stays open that was begun for it. */
  async function look(order: MallOrder) {
    void list.reload()
    const now = await orderNow(order).catch(() => order)
    const isMoved = now?.orderstate !== order.orderstate || now.orderreturnstate !== order.orderreturnstate
    if (isMoved) dialogs.closeAbout(order.Id)
  }

  async function settle({ Id }: MallOrder) {
    dialogs.closeAbout(Id)
    await list.reload()
  }

  /** How the last parcel left: orders of one shop often share theirs. */
  const dispatched = shallowRef({ sendway: '1' as SendWay, name: '', number: '' })
  let dispatchedFor = 0

  async function showDispatched(order: MallOrder) {
    const { sendway } = dispatched.value
    // a courier's number belongs to one parcel, a telephone to whoever carries them all
    if (order.Id !== dispatchedFor && sendway === '1') dispatched.value = { ...dispatched.value, number: '' }
    dispatchedFor = order.Id
    const keep = (now: typeof dispatched.value) => (dispatched.value = now)
    await dialogs.open(ShipDialog, { order, last: dispatched.value, keep, look }, order.Id)
    await list.reload()
  }

  async function editOrder(order: MallOrder) {
    await dialogs.open(EditDialog, { order }, order.Id)
    await list.reload()
  }

  async function closeOrder(order: MallOrder) {
    const done = await carryOut({
      ...step(look, order, '关闭订单', () => post('WareOrder/CancelOrder2', { Id: order.Id }), hasEndedUnpaid),
      question: `此操作将关闭该订单, 是否继续? “${order.billcode} ${order.WareGoodsName}”`,
      success: '关闭订单成功!',
      late: () => settle(order)
    })
    if (done) await settle(order)
  }

  const showLogistics = (order: Pick<MallOrder, 'shipconame' | 'shipsn'>) => dialogs.open(LogisticsDialog, { order })
  const { handleReturn, confirmReceipt } = useReturns(dialogs, { reload: list.reload, look, settle, showLogistics })

  const press: Record<OrderButton, (order: MallOrder) => unknown> = {
    编辑: editOrder,
    关闭: closeOrder,
    发货: showDispatched,
    物流: showLogistics,
    确认收货: confirmReceipt,
    处理售后: handleReturn,
    详情: order => dialogs.open(DetailDialog, { order, showLogistics })
  }

  return { list, press }
}
