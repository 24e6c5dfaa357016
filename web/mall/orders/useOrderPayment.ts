import { mallOrderState as states, type MallOrder } from '../../../contract'
import { quietly } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { hasEndedUnpaid, timeLeft } from '../../shared/mall/orders'
import { usePayment } from '../buying/usePayment'
import { step } from './steps'
import { useSeconds } from './timeLeft'

/** Orders are paid, cancelled, or run out while somebody looks at them. */
export function useOrderPayment(dialogs: Dialogs, orders: () => readonly MallOrder[], reload: () => unknown) {
  const payment = usePayment(dialogs, reload)

  /** What is open for an order that ended unpaid. */
  function close({ Id }: MallOrder) {
    payment.closeCode(Id)
    dialogs.closeAbout(Id)
    return reload()
  }

  const cancel = ({ Id }: MallOrder) => post('WareOrder/CancelOrder2', { Id })

  async function cancelOrder(order: MallOrder) {
    const done = await carryOut({
      ...step(order, '取消订单', () => cancel(order), hasEndedUnpaid),
      question: `此操作将取消支付该订单, 是否继续? “${order.billcode} ${order.WareGoodsName}”`,
      success: '已取消订单!',
      late: () => close(order)
    })
    if (done) await close(order)
  }

  async function cancelExpired(order: MallOrder) {
    await quietly(cancel(order))
    await close(order)
  }

  useSeconds((now, last) => {
    for (const order of orders()) {
      if (order.orderstate !== states.unpaid || timeLeft(order.addtime, last) < 1000) continue
      const left = timeLeft(order.addtime, now)
      // a tick that came too late leaves it to the server
      if (left < 1000) void (left < 0 ? close(order) : cancelExpired(order))
    }
  })

  return { payment, cancelOrder }
}
