import { jsonText } from '../../core/json'
import { notice, say } from '../../core/say'
import type { PayLine } from './entry'
import { payName } from './payTypes'

export interface Taken {
  /** How notices call what it was paid for. */
  name: string
  /** What has to be saved. */
  record?: '账单' | '充值'
  lines: PayLine[]
  /** What else belongs into the save, where only this page knows it. */
  form?: object
  /** A save of it may have been carried out. */
  isUnknown?: boolean
  /** What it was paid for went with the page: it ends with its notice. */
  isOrphan?: boolean
}

/**
 * Money that a provider has taken and no save has recorded yet, by what it was paid for. It outlives the dialog, so
 * that the next one for the same thing begins with it and nobody pays twice.
 */
const taken = new Map<unknown, Taken & { told?: { close(): void } }>()

export const takenFor = (key: unknown): Taken | undefined => taken.get(key)

export function keepTaken(key: unknown, money: Taken) {
  taken.set(key, { ...taken.get(key), ...money })
}

/** A save has recorded it. */
export function dropTaken(key: unknown) {
  taken.get(key)?.told?.close()
  taken.delete(key)
}

/** Why nothing was saved, as far as anybody knows. */
export interface Unsaved {
  reason: string
  /** With a title the reason stays on the screen. */
  title?: string
  /** It may have been saved all the same. */
  isUnknown?: boolean
}

/** Says why a save has failed; where money was taken for it, until somebody closes it or a save succeeds. */
export function tellUnsaved(key: unknown, { reason, title, isUnknown }: Unsaved) {
  const money = taken.get(key)
  if (!money) {
    if (!title) return say.error(reason)
    return void notice({ title, message: reason, type: 'error', duration: 0, held: true })
  }
  const { name, record = '账单', lines, told } = money
  const sums = lines.map(({ paytype, realValue, scanned }) => `${payName(paytype)}${realValue}元，流水号 ${scanned}`)
  told?.close()
  money.isUnknown = isUnknown
  money.told = notice({
    title: `款已收到，${record}${isUnknown ? '可能已经保存' : '还没有保存'}`,
    message: `${name} ${sums.join('；')}。${reason}。再次${record === '充值' ? '保存' : '结账'}时不要重复收款。`.trim(),
    type: 'error',
    duration: 0,
    held: true,
    onClose: () => money.isOrphan && taken.delete(key)
  })
}

/** Says that a payment was sent and nobody knows whether it was made. */
export const tellUnknown = (what: string, reason: string) =>
  notice({
    title: '付款结果未知，请先核实',
    message: `${what}：${reason}。客户可能已经付款，请核实后再重新收款。`,
    type: 'warning',
    duration: 0,
    held: true
  })

/** What has a payment or a save under way, which may outlive the dialog that has started it. */
const pending = new Set<unknown>()
export const isPending = (key: unknown) => pending.has(key)
export async function whilePending<Result>(key: unknown, work: () => Promise<Result>) {
  pending.add(key)
  try {
    return await work()
  } finally {
    pending.delete(key)
  }
}

/** Payments that the provider has been asked for, as notices call them. */
const asked = new Set<{ what: string }>()
export async function whileAsked<Result>(what: string, work: Promise<Result>) {
  const payment = { what }
  asked.add(payment)
  try {
    return await work
  } finally {
    asked.delete(payment)
  }
}

const storage = 'unsaved-payments'
interface Left {
  taken: (Taken & { key?: string })[]
  asked: string[]
}

// The page may go in the middle: somebody reloads it, or the session ends, which empties the storage before that.
addEventListener('pagehide', () => {
  const left: Left = {
    taken: [...taken].map(([key, { told: _told, ...money }]) => ({
      ...money,
      isUnknown: money.isUnknown || pending.has(key),
      ...(typeof key === 'string' ? { key } : { isOrphan: true })
    })),
    asked: [...asked].map(({ what }) => what)
  }
  if (left.taken.length || left.asked.length) sessionStorage.setItem(storage, JSON.stringify(left))
  else sessionStorage.removeItem(storage)
})

const left = jsonText<Left>(sessionStorage.getItem(storage), { taken: [], asked: [] })
for (const { key = {}, ...money } of left.taken) {
  keepTaken(key, money)
  tellUnsaved(key, { reason: '页面关闭时还没有确认保存', isUnknown: money.isUnknown })
}
for (const what of left.asked) tellUnknown(what, '页面在等待付款结果时关闭')
