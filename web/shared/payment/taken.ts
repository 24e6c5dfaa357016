import { jsonText } from '../../core/json'
import { notice } from '../../core/say'
import type { PayLine } from './entry'
import { payName } from './payTypes'

interface Taken {
  /** How notices call what it was paid for. */
  name: string
  lines: PayLine[]
  told?: { close(): void }
}

/**
 * Money that a provider has taken and no save has recorded yet, by what it was paid for. It outlives the checkout, so
 * that the next one for the same bill begins with it and nobody pays twice.
 */
const taken = new Map<unknown, Taken>()

export const takenFor = (key: unknown): PayLine[] => taken.get(key)?.lines ?? []

export function keepTaken(key: unknown, name: string, lines: PayLine[]) {
  taken.set(key, { ...taken.get(key), name, lines })
}

/** A save has recorded it. */
export function dropTaken(key: unknown) {
  taken.get(key)?.told?.close()
  taken.delete(key)
}

/** Says, until somebody closes it or a save succeeds, what was taken and is not on the bill. */
export function tellTaken(key: unknown, reason: string) {
  const entry = taken.get(key)
  if (!entry) return
  entry.told?.close()
  entry.told = notTold(entry, reason)
}

function notTold({ name, lines }: Taken, reason: string) {
  const sums = lines.map(({ paytype, realValue, scanned }) => `${payName(paytype)}${realValue}元，流水号 ${scanned}`)
  return notice({
    title: '款已收到，账单还没有保存',
    message: `${name} ${sums.join('；')}。${reason}。再次结账时不要重复收款。`.trim(),
    type: 'error',
    duration: 0,
    held: true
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
  taken: { key?: string; name: string; lines: PayLine[] }[]
  asked: string[]
}

// The page may go in the middle: somebody reloads it, or the session ends, which empties the storage before that.
addEventListener('pagehide', () => {
  const left: Left = {
    taken: [...taken].map(([key, { name, lines }]) => ({
      key: typeof key === 'string' ? key : undefined,
      name,
      lines
    })),
    asked: [...asked].map(({ what }) => what)
  }
  if (left.taken.length || left.asked.length) sessionStorage.setItem(storage, JSON.stringify(left))
  else sessionStorage.removeItem(storage)
})

const left = jsonText<Left>(sessionStorage.getItem(storage), { taken: [], asked: [] })
for (const { key = {}, name, lines } of left.taken) {
  keepTaken(key, name, lines)
  tellTaken(key, '页面关闭时还没有确认保存')
}
for (const what of left.asked) tellUnknown(what, '页面在等待付款结果时关闭')
