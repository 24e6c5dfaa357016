import type { Booking } from '../../core/carryOut'
import { roundMoney } from '../../core/money'
import { notice, say } from '../../core/say'
import { charge, type Charge } from './charge'
import { paidBy, paymentsText, type Payment as Amount } from './doubts'
import type { Entry, PayLine } from './entry'
import { openAlone } from './openAlone'
import { mayCharge, saveWanted, type Doubts } from './paidBefore'
import type { WalletCode } from './payTypes'
import { isPaidElsewhere } from './recall'
import { showFailure } from './results'
import ScanDialog from './ScanDialog.vue'
import { follow, notePayment, takenSince, type Keys, type PaidFor, type Payment } from './taken'
import { isMade, isOfThisShop, keep, nameOf } from './till'

interface ScanAsk extends PaidFor, Doubts {
  /** With those that are paid together with it. */
  keys?: Keys
  /** The save that follows. An earlier one without an answer is asked about now, and not between payment and save. */
  booking: Booking
  /** That earlier one was all that was wanted. */
  onSavedBefore?: () => unknown
  /** What the cashier has entered beside it: cash of the same payment, a discount. */
  entry?: Entry
  /** Yuan. */
  amount: number
  payway: WalletCode
  /** The server is told the wallet as well. */
  sendsPayway?: boolean
  /** Asked with the scanned code, right before anybody is charged: why that can't be now, or nothing. */
  refusal?: (auth_code: string) => Promise<string | undefined>
  /** Lets go of the prompt for the customer's code. A payment that was sent is waited for all the same. */
  signal?: AbortSignal
  /** Called when the code has been sent: from now on the customer may be charged. */
  onSent?: () => void
  /** Tells a refusal in the caller's own way. */
  onRefused?: (reason: string, by: 'server' | 'provider') => void
  /** What the prompt says. */
  prompt?: string
  /** What is entered beside it, where that is not in the `entry`: the prompt names it. */
  others?: readonly Amount[]
  /** The payments that the form has, where they are not in the `entry`. */
  counted?: readonly PayLine[]
}

/** In sight of whoever waits for the money; where the form has gone, nothing opens over other work, and it says whose. */
function tellRefused(payment: Payment, { reason, by }: Extract<Charge, { state: 'refused' }>, isGone = false) {
  const title = by === 'server' ? '付款失败' : '支付失败'
  if (isGone) notice({ title, message: `${nameOf(payment)}：${reason}`, type: 'error', duration: 0 })
  else showFailure(reason, title)
}

/**
 * Takes a payment with the code on the customer's phone: prompts for the code, sends it and waits for the customer.
 * Gives the payment once it is confirmed, or nothing; why, the cashier has been told by then. It lives on when the
 * dialog that asked has closed. `takenFor(keys)` has the money until `saveTaken(payments, ...)` has recorded it.
 */
export async function scanPay(ask: ScanAsk): Promise<Payment | undefined> {
  const { payway, signal, sendsPayway, key, keys = [key] } = ask
  const total_amount = roundMoney(ask.amount)
  const others = paymentsText(ask.others ?? paidBy(ask.entry?.lines ?? []))
  if (!(total_amount > 0)) return void say.error(`请输入正确付款金额${others && `，现在已由${others}付清`}`)
  if (await isPaidElsewhere(keys, ask.beside)) return
  const wanted = await saveWanted(keys, ask.booking)
  if (wanted === 'done') {
    say.success('已经保存，没有再收款')
    ask.onSavedBefore?.()
  }
  if (typeof wanted === 'string' || !wanted) return
  const earlier = await mayCharge(keys, ask)
  if (typeof earlier !== 'boolean') {
    await wanted()
    return earlier
  }
  const paidBefore = () =>
    takenSince(keys, ask.counted ?? ask.entry?.lines ?? []) > 0 ? '客户已经扫码付款，没有再收款' : undefined
  const reason = paidBefore()
  if (reason) return void say.warning(reason)
  const refusal = async (code: string) => paidBefore() ?? ask.refusal?.(code)
  const prompt = { refusal, prompt: ask.prompt, payway, amount: total_amount, others }
  const auth_code = earlier && (await openAlone<string>(ScanDialog, prompt, signal))
  if (!auth_code) return

  const { name, record, form, entry } = ask
  const payment = await notePayment({ key, keys, name, record, form, entry }, payway, total_amount)
  ask.onSent?.()
  const sent = charge({ total_amount, auth_code, ...(sendsPayway && { payway }) }, async trade => {
    await keep(payment, { trade })
    say.error('用户支付中，请等待')
  })
  const result = await follow(payment, sent)
  if (result.state === 'unknown' && result.timedOut) say.error('支付超时，请重新支付')
  if (result.state === 'refused') {
    if (ask.onRefused && !signal?.aborted) ask.onRefused(result.reason, result.by)
    else tellRefused(payment, result, signal?.aborted)
  }
  if (!isMade(payment)) return
  // the cashier has logged out meanwhile: nothing is saved in another shop, and the next login to this one tells of it
  if (!isOfThisShop(key)) return void keep(payment, { reason: '付款完成时已经退出登录' })
  await wanted()
  return payment
}
