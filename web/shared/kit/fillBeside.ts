import { toRaw } from 'vue'

/** What was filled in last, by the record that holds it. */
const filled = new WeakMap<object, object>()

const isEmpty = (value: unknown) =>
  value == null || value === '' || (typeof value === 'object' && !Object.keys(value).length)

/**
 * Fills the boxes beside a search with what belongs to the row that was picked there. Where nobody chose the row, but the
 * text alone stood for it (`isTyped`), what a hand has typed beside it stays.
 */
export function fillBeside<Typed extends object>(typed: Typed, values: Partial<Typed>, isTyped: boolean) {
  const record = toRaw(typed)
  const before = (filled.get(record) ?? {}) as Partial<Typed>
  for (const field of Object.keys(values) as (keyof Typed)[])
    if (!isTyped || isEmpty(record[field]) || toRaw(record[field]) === before[field]) typed[field] = values[field]!
  filled.set(record, values)
}
