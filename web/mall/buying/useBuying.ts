import { accepted } from '../../core/accepted'
import { covered } from '../../core/covered'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import OrderDialog from './OrderDialog.vue'
import type { Terms, Wanted } from './sums'
import type { Payment } from './usePayment'

interface How {
  terms?: Terms
  /** Goods of a cart are paid with one code for all of them. */
  isCart?: boolean
  /** What the address book hands back to the page. */
  handed?: { Id: number }
}

/** Orders goods of one supplier, and shows the code for what is to be paid at once. */
export function useBuying(dialogs: Dialogs, payment: Pick<Payment, 'pay' | 'payAll' | 'reload'>) {
  /** Gives the lines as they were left, ordered or not; nothing when the addresses did not come. */
  async function buy(lines: readonly Wanted[], { terms, isCart = false, handed }: How = {}) {
    const isOnTop = dialogs.mark()
    const answer = await accepted(covered(() => post('WareAddress/addresslist')))
    if (!answer || !isOnTop()) return
    const result = await dialogs.open(OrderDialog, {
      lines,
      addresses: answer.result?.data ?? [],
      terms,
      handed,
      late: payment.reload,
      success: isCart ? '下单成功' : '购买成功',
      noAddress: isCart ? '收货地址不能为空，请添加收获地址！' : '请填写地址'
    })
    if (!result) return
    const [first] = result.due ?? []
    if (first) void (isCart ? payment.payAll(result.due!) : payment.pay(first))
    return { lines: result.lines, terms: result.terms }
  }
  return { buy }
}
