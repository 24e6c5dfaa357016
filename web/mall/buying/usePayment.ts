import { watch } from 'vue'
import { mallOrderState as states, type Envelope, type MallOrder } from '../../../contract'
import { accepted, quietly } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { covered } from '../../core/covered'
import type { Dialogs } from '../../core/dialogs'
import { offer } from '../../core/page'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { readShopTime, shopNow } from '../../core/shopTime'
import PayCode from '../../shared/qr/PayCode.vue'
import { moves } from '../../shared/mall/moves'
import { balanceOf, dueAtFirst, hasEndedUnpaid, mayPayBalance, timeLeft } from '../../shared/mall/orders'
import { orderNow } from '../orders/steps'
import { payAddress } from './payAddress'

const payCode = 'mall-pay-code'

type Payable = Pick<
  MallOrder,
  'Id' | 'billcode' | 'addtime' | 'isyufu' | 'orderamount' | 'realMoney' | 'discountprice' | 'memo'
>

type Shown = Pick<Payable, 'Id' | 'billcode' | 'addtime'>
type IsDue = (order?: MallOrder) => boolean

/**
 * Orders of the mall are paid with one code at a time. It closes when the server tells of a payment; closed by hand, the
 * order may be paid all the same: either way `reload` reads the page anew. Nobody pays an order whose time is over: its
 * code closes by itself.
 */
export function usePayment(dialogs: Dialogs, reload: () => unknown) {
  /** What the open code pays. */
  let shown: { orders: readonly Shown[]; isDue: IsDue } = { orders: [], isDue: () => false }
  const closeCode = (id?: number) => {
    if (id === undefined || shown.orders.some(({ Id }) => Id === id)) dialogs.closeAbout(payCode)
  }

  // another desk may have cancelled it, or the supplier closed it
  watch(moves, async () => {
    const asked = shown
    if (!dialogs.isOpen(PayCode)) return
    const now = await Promise.all(asked.orders.map(orderNow)).catch(() => [])
    if (asked !== shown || !dialogs.isOpen(PayCode) || now.every(asked.isDue)) return
    if (now.some(order => !order || hasEndedUnpaid(order))) say.warning('订单已经取消或关闭，请不要再付款')
    closeCode()
  })

  offer({
    orderPaid() {
      if (dialogs.isOpen(PayCode)) closeCode()
      else reload()
    }
  })

  async function show(
    orders: readonly Shown[],
    ask: () => Promise<Envelope<string>>,
    { amount, confirm, isBalance = false }: { amount?: number; confirm?: () => unknown; isBalance?: boolean } = {}
  ) {
    const isOnTop = dialogs.mark()
    void quietly(readShopTime())
    // whoever waits for a code starts nothing else: it would open in place of another one
    const answer = await accepted(covered(ask), '支付异常', 'code 1')
    if (!answer || !isOnTop()) return void reload()
    const text = payAddress(answer.result)
    if (!text) {
      say.error('支付异常')
      return void reload()
    }
    const [{ billcode, addtime }] = orders as [Payable]
    shown = {
      orders,
      isDue: order => !!order && (isBalance ? mayPayBalance(order) : order.orderstate === states.unpaid)
    }
    const orderamount = amount ?? answer.message ?? ''
    const left = timeLeft(addtime, shopNow())
    // whether an overdue order can still be paid, the server has just decided
    const end = !isBalance && left > 0 ? setTimeout(closeCode, left) : undefined
    await dialogs.open(PayCode, { text, orderamount, billcode, addtime, confirm }, payCode)
    clearTimeout(end)
    reload()
  }

  /** For when nobody was told: whether the server holds the order as paid. */
  async function payOrder({ Id, billcode, discountprice, memo }: Payable) {
    const products = [{ Id, price: discountprice, memo }]
    const done = await carryOut({
      send: () => post('WareOrder/PayOrder', { id: -1, oid: Id, PaySN: billcode, products }),
      doneBy: 'code 1',
      success: '订单支付成功！',
      tell: reason => say.error(`订单支付失败！${reason}`)
    })
    if (done) closeCode(Id)
  }

  return {
    reload,
    closeCode,
    /** What an unpaid order asks for first: all of it, or its prepayment. */
    pay: (order: Payable) =>
      show([order], () => post('Tea/ScanningCodemall', { ids: order.Id }), {
        amount: dueAtFirst(order),
        confirm: () => payOrder(order)
      }),
    payBalance: (order: MallOrder) =>
      show([order], () => post('Tea/ScanningCodemallWeikuan', { ids: order.Id }), {
        amount: balanceOf(order),
        isBalance: true
      }),
    /** Several orders with one code; the server says what they cost together. */
    payAll: (orders: readonly Payable[]) =>
      show(orders, () => post('Tea/ScanningCodemallList', { ids: orders.map(({ Id }) => Id).join() }))
  }
}
export type Payment = ReturnType<typeof usePayment>
