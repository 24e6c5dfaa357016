import { cents } from './fees'

export const total = <Row>(rows: readonly Row[], amount: (row: Row) => number | undefined) =>
  cents(rows.reduce((sum, row) => sum + (amount(row) || 0), 0))

export const sum = (amounts: readonly number[]) => total(amounts, amount => amount)

/** Whether anything is left of these sums: what is undone takes all of its own off again. */
export const isAnything = (sums: object) => Object.values(sums).some(sum => typeof sum === 'number' && sum)

/** The rows by what they have in common, in the order in which each first came. */
export function grouped<Row, Key>(rows: readonly Row[], keyOf: (row: Row) => Key): [Key, Row[]][] {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) {
    const key = keyOf(row)
    const group = groups.get(key)
    if (group) group.push(row)
    else groups.set(key, [row])
  }
  return [...groups]
}
