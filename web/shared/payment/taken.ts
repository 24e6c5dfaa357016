import { notice } from '../../core/say'
import type { PayLine } from './entry'
import { payName } from './payTypes'

/**
 * Money that a provider has taken and no save has recorded yet, by what it was paid for. It outlives the checkout, so
 * that the next one for the same bill begins with it and nobody pays twice.
 */
const taken = new Map<unknown, { lines: PayLine[]; told?: { close(): void } }>()

export const takenFor = (key: unknown): PayLine[] => taken.get(key)?.lines ?? []

export function keepTaken(key: unknown, lines: PayLine[]) {
  taken.set(key, { ...taken.get(key), lines })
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
  const sums = entry.lines.map(
    ({ paytype, realValue, scanned }) => `${payName(paytype)}${realValue}元，流水号 ${scanned}`
  )
  entry.told = notice({
    title: '款已收到，账单还没有保存',
    message: `${sums.join('；')}。${reason}。再次结账时不要重复收款。`,
    type: 'error',
    duration: 0
  })
}

/** Bills with a payment or a save under way, which may outlive the dialog that has started it. */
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
