import { shallowReactive } from 'vue'
import type { Try } from '../../core/carryOut'
import { ask, notice } from '../../core/say'
import { operator, session } from '../../core/session'
import type { Entry, PayLine } from './entry'
import { dropLasting, keepLasting, type Lasting } from './lasting'
import { payName, type WalletCode } from './payTypes'
import type { Sent } from './sent'

/*
 * Payments that a provider was asked for, or has taken, and that no save has recorded yet. Each has a record of its own,
 * which stays with what it was made for. It outlives the dialog, the window, a restart and another login, and stays on
 * the screen until it is saved or a person has seen to it.
 */

const inShop = (what: string) => (id: number | string) => `${operator().shopId}:${what}:${id}`
/** Nobody may save or hear of it in another shop, or after a logout. */
export const isOfThisShop = (key: string) => key.startsWith(`${operator().shopId}:`)

/** What money is taken for: each shop numbers its own bills. */
export const keyOf = {
  bill: inShop('bill'),
  prepaid: inShop('prepaid'),
  recharge: inShop('recharge'),
  sale: inShop('sale'),
  writeoff: inShop('writeoff')
}

export interface PaidFor {
  /** One of `keyOf`. */
  key: string
  /** How notices call it: a table, a member. */
  name: string
  /** What has to be saved; a bill when nothing is said. */
  record?: '账单' | '充值' | '预付款' | '销账'
  /** What else belongs into the save. */
  form?: object
}

/** What was entered for a bill beside its payments: without it the customer would pay that part twice. */
export interface Beside {
  entry: Entry
  /** The manual discount with which the money was taken: it stands, whoever saves it. */
  agreed: number
}

export interface Payment extends PaidFor, Lasting {
  payway: WalletCode
  amount: number
  /** When its code was sent, in milliseconds. */
  at: number
  /** The window that sees to it. */
  window: string
  /** Who has asked for it, by name. Whoever comes next may lack the right to save it. */
  by?: string
  /** The provider's number of a payment that waits for the customer, to ask for it again. */
  trade?: string
  /** The provider's number of the payment once it was made, even an empty one. */
  log_no?: string
  /** Why nobody knows whether it was made or, once it was, why it was not saved. */
  reason?: string
  /** A save that nobody has answered: it may have been carried out. */
  tried?: Try &
    Sent & {
      /** What it was to be booked on, where that is another bill. */
      on?: string
      /** All that it was to book, with other payments. */
      lines?: PayLine[]
    }
  /** Prepaid money that was taken to settle a bill, which has shrunk since: the guest is about to go. */
  isFromCheckout?: true
  /** A sale's next customer has nothing to do with it. */
  isAnothers?: boolean
  /** By the bills that were paid together: merged ones may be parted again. */
  beside?: Record<string, Beside>
}

/** Each of them is reactive by itself: the clock of a room waits for what becomes of it. */
export const till = shallowReactive(new Map<string, Payment>())

/** Whether the provider has confirmed it. */
export const isMade = ({ log_no }: Payment) => log_no !== undefined

/** Payments that no storage takes: they would go with this window. */
const unkept = new Set<string>()
let warning: ReturnType<typeof notice> | undefined
const stay = (event: Event) => event.preventDefault()

/** Whether money would be forgotten with this page. */
export const isMoneyUnkept = () => unkept.size > 0
/** Somebody has agreed to that: the page goes without another question. */
export const letUnkeptGo = () => removeEventListener('beforeunload', stay)

function noteKept(id: string, isKept: boolean) {
  if (isKept) unkept.delete(id)
  else unkept.add(id)
  if (!unkept.size) {
    warning?.close()
    warning = undefined
    removeEventListener('beforeunload', stay)
  } else if (!warning) {
    const message = '浏览器的存储不可用或者已满。收到的款保存之前，请不要关闭或刷新窗口，否则下次不会再提醒。'
    warning = notice({ title: '收款记录存不到这台电脑上', message, type: 'warning', duration: 0, held: true })
    addEventListener('beforeunload', stay)
  }
}

/** Changes the payment and stores it. */
export async function keep(payment: Payment, changes: Partial<Payment> = {}) {
  till.set(payment.id, Object.assign(payment, changes))
  const isKept = await keepLasting(payment)
  // it may have been saved meanwhile
  if (till.has(payment.id)) noteKept(payment.id, isKept)
  else await dropLasting(payment.id)
}

/** It is saved, was never made, or a person has seen to it. */
export async function drop(payment: Payment) {
  till.delete(payment.id)
  noteKept(payment.id, true)
  hush(payment)
  await dropLasting(payment.id)
}

const shown = new Map<Payment, ReturnType<typeof notice>>()

/** Takes its notice off the screen. */
function hush(payment: Payment) {
  const open = shown.get(payment)
  shown.delete(payment)
  open?.close()
}

export const nameOf = ({ name, payway, amount }: Payment) => `${name} ${payName(payway)}${amount}元`.trim()

/** Says what nobody knows of a payment, or that it was made and is not saved. */
export function tell(payment: Payment) {
  hush(payment)
  const { id, key, record = '账单', log_no, reason = '还没有提交保存', tried, by } = payment
  if (!isOfThisShop(key) || !till.has(id)) return

  function put(type: 'error' | 'warning', title: string, message: string, closed: () => unknown) {
    const onClose = () => void (shown.delete(payment) && closed())
    shown.set(payment, notice({ title, message, type, duration: 0, held: true, onClose }))
  }

  if (!isMade(payment)) {
    // the provider may still answer
    if (!payment.reason) return
    const text = `${nameOf(payment)}：${reason}。客户可能已经付款，请核实后再重新收款。`
    return put('warning', '付款结果未知，请先核实', text, () => drop(payment))
  }
  const next = tried
    ? `请核对${record}：没有入账的重新保存，或者退给客户，不要重复收款。`
    : '再次保存时不要重复收款；不能再保存的，请退给客户。'
  const who = by && by !== session.get('MasterName') ? `这笔款由${by}收取，没有权限保存时请${by}登录后完成。` : ''
  const text = `${nameOf(payment)}，流水号 ${log_no}。${reason}。${next}${who}`
  put('error', `款已收到，${record}${tried ? '可能已经保存' : '还没有保存'}`, text, () => letGo([payment]))
}

/** Its bill is at another table now. */
export async function rename(payment: Payment, name: string) {
  await keep(payment, { name })
  if (shown.has(payment)) tell(payment)
}

/** Whatever was taken and isn't being saved stands on the screen. */
export function tellOpen(isPending: (key: string) => boolean) {
  for (const payment of till.values())
    if (isMade(payment) && !shown.has(payment) && !isPending(payment.key)) tell(payment)
}

/** Asks whether the money was seen to in another way. True when it is let go of. */
export async function letGo(payments: readonly Payment[]) {
  const text = '这笔款已经保存，或者已经退给客户了吗？如果还没有，提醒会留在屏幕上。'
  const button = '已经处理，不再提醒'
  const isSeenTo = await ask(text, '已收的款', { type: 'warning', button, cancel: '还没有' })
  await Promise.all(payments.map(isSeenTo ? drop : tell))
  return isSeenTo
}
