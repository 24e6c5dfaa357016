import type { Try } from '../../core/carryOut'
import { ask, notice } from '../../core/say'
import { operator, session } from '../../core/session'
import type { Entry, PayLine } from './entry'
import { dropLasting, keepLasting, type Lasting } from './lasting'
import { payName, type WalletCode } from './payTypes'
import type { Sent } from './sent'

/*
 * Money that a provider was asked for, or has taken, and that no save has recorded yet. It outlives the dialog, the
 * window, a restart and another login, and stays on the screen until it is saved or a person has seen to it.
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
  /** What the cashier has entered beside it: cash of the same payment, a discount. */
  entry?: Entry
}

/** A payment whose code was sent. */
interface Awaited {
  payway: WalletCode
  amount: number
  /** In milliseconds. */
  at: number
  /** The provider's number, to ask for it again. */
  trade?: string
  /** Nobody waits any more, and nobody knows whether it was made. */
  reason?: string
}

export interface Taken extends PaidFor {
  /** The payments that the provider has confirmed. */
  lines: PayLine[]
  /** Why they were not saved, as far as anybody knows. */
  reason?: string
  /** A save that nobody has answered: it may have been carried out. */
  tried?: Try & Sent
  /** Who took them, by name. Whoever comes next may lack the right to save them. */
  by?: string
  /** The manual discount with which they were taken: it stands, whoever saves them. */
  agreed?: number
}

export interface Money extends Taken, Lasting {
  /** The window that sees to it. */
  window: string
  awaited?: Awaited
  notices: Set<{ close(): void }>
}

export const till = new Map<string, Money>()

/** Money that no storage takes: it would go with this window. */
const unkept = new Set<Money>()
let warning: ReturnType<typeof notice> | undefined
const stay = (event: Event) => event.preventDefault()

/** Whether money would be forgotten with this page. */
export const isMoneyUnkept = () => unkept.size > 0
/** Somebody has agreed to that: the page goes without another question. */
export const letUnkeptGo = () => removeEventListener('beforeunload', stay)

function noteKept(money: Money, isKept: boolean) {
  if (isKept) unkept.delete(money)
  else unkept.add(money)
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

/** Changes the money and stores it; where nothing is left of it, it goes. */
export async function keep(money: Money, changes: Partial<Money> = {}) {
  const { notices: _, ...record } = Object.assign(money, changes)
  if (money.lines.length || money.awaited) {
    const isKept = await keepLasting(record)
    // it may have been saved meanwhile
    if (till.get(money.key) === money) noteKept(money, isKept)
    return
  }
  noteKept(money, true)
  hush(money)
  // a late answer may let go of it once more, when other money is kept for the same thing
  if (till.get(money.key) === money) till.delete(money.key)
  await dropLasting(money.id)
}

/** What was taken is saved, or seen to. A payment without an outcome stays. */
export async function clear(money: Money) {
  await keep(money, { lines: [], reason: undefined, tried: undefined })
  if (money.awaited) tell(money)
}

/** Takes its notices off the screen. */
function hush({ notices }: Money) {
  const open = [...notices]
  notices.clear()
  for (const each of open) each.close()
}

export const nameAwaited = ({ name, awaited }: Money) =>
  `${name} ${payName(awaited!.payway)}${awaited!.amount}元`.trim()

/** Says what nobody knows of a payment, and what was taken and is not saved. */
export function tell(money: Money) {
  hush(money)
  if (!isOfThisShop(money.key)) return
  const { name, record = '账单', lines, reason, tried, awaited, by } = money

  function put(type: 'error' | 'warning', title: string, message: string, closed: () => unknown) {
    const onClose = () => void (money.notices.delete(shown) && closed())
    const shown = notice({ title, message, type, duration: 0, held: true, onClose })
    money.notices.add(shown)
  }

  if (awaited?.reason) {
    const text = `${nameAwaited(money)}：${awaited.reason}。客户可能已经付款，请核实后再重新收款。`
    put('warning', '付款结果未知，请先核实', text, () => keep(money, { awaited: undefined }))
  }
  if (lines.length && reason) {
    const sums = lines.map(({ paytype, realValue, scanned }) => `${payName(paytype)}${realValue}元，流水号 ${scanned}`)
    const next = tried
      ? `请核对${record}：没有入账的重新保存，或者退给客户，不要重复收款。`
      : '再次保存时不要重复收款；不能再保存的，请退给客户。'
    const who = by && by !== session.get('MasterName') ? `这笔款由${by}收取，没有权限保存时请${by}登录后完成。` : ''
    const text = `${name} ${sums.join('；')}。${reason}。${next}${who}`.trim()
    put('error', `款已收到，${record}${tried ? '可能已经保存' : '还没有保存'}`, text, () => letGo(money.key))
  }
}

/** Asks whether the money was seen to in another way. True when it is let go of. */
export async function letGo(key: string) {
  const text = '这笔款已经保存，或者已经退给客户了吗？如果还没有，下次登录会再次提醒。'
  const button = '已经处理，不再提醒'
  if (!(await ask(text, '已收的款', { type: 'warning', button, cancel: '还没有' }))) return false
  const money = till.get(key)
  if (money) await clear(money)
  return true
}
