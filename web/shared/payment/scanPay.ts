import { toFixedall } from '../../core/money'
import { notice, say } from '../../core/say'
import { charge } from './charge'
import { openAlone } from './openAlone'
import ScanDialog from './ScanDialog.vue'
import { payName } from './payTypes'
import { showFailure } from './results'
import { tellUnknown, whileAsked } from './taken'

export interface ScanAsk {
  /** Yuan. */
  amount: number
  /** 2 WeChat, 3 Alipay. */
  payway: 2 | 3
  /** How a notice calls what is paid for. */
  name?: string
  /** What of the bill belongs to suppliers; the shop needs a balance for it. */
  shared?: number
  /** Lets go of the prompt for the customer's code. A payment that was sent is waited for all the same. */
  signal?: AbortSignal
  /** Called when the code has been sent: from now on the customer may be charged. */
  onSent?: () => void
  /** Tells a refusal in the caller's own way. */
  onRefused?: (reason: string) => void
}

export interface ScannedPayment {
  amount: number
  /** The provider's number of this payment. */
  log_no: string
}

/**
 * Takes a payment with the code on the customer's phone: prompts for the code, sends it and waits for the customer.
 * Gives the payment once it is confirmed, or nothing; why, the cashier has been told by then. It lives on when the
 * dialog that asked has closed, so the caller must be able to use, or at least tell, a late payment.
 */
export async function scanPay(ask: ScanAsk): Promise<ScannedPayment | undefined> {
  const amount = toFixedall(ask.amount)
  if (!(amount > 0)) return void say.error('请输入正确付款金额')
  const code = await openAlone<string>(ScanDialog, { amount, shared: ask.shared ?? 0 }, ask.signal)
  if (!code) return
  ask.onSent?.()
  const what = `${ask.name ?? ''} ${payName(ask.payway)}${amount}元`.trim()
  const result = await whileAsked(what, charge(amount, code))
  if (result.state === 'paid') return { amount, log_no: result.log_no }
  if (result.state === 'refused') {
    if (ask.onRefused) ask.onRefused(result.reason)
    else if (result.by === 'server') notice({ title: '付款失败', message: result.reason, type: 'error', duration: 0 })
    else showFailure(result.reason)
    return
  }
  if (result.timedOut) say.error('支付超时，请重新支付')
  tellUnknown(what, result.reason)
}
