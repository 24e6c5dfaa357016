import { toRaw } from 'vue'

/** Rows without an id: they are told by what they are, as long as they live. */
const marks = new WeakMap<object, string>()
let last = 0

const mark = Symbol('row')

/**
 * A row that may hold the same as another. It stays itself in its next version (`{ ...row }`), and nothing that is sent
 * tells of it.
 */
export const ownRow = <Row extends object>(row: Row): Row => ({ ...row, [mark]: `new ${++last}` })

function markOf(row: object) {
  const own = toRaw(row)
  if (!marks.has(own)) marks.set(own, `new ${++last}`)
  return marks.get(own)!
}

/**
 * Tells rows apart for `:key`, and never by their place: when one goes, its buttons go with it, and a press that is still
 * meant for them hits no other row.
 */
export function rowKeys(rows: readonly object[]): string[] {
  const known = new Set<string>()
  return rows.map((row, place) => {
    const { Id, ID, id, [mark]: itself } = row as Record<string | symbol, unknown>
    const own = String(itself || Id || ID || id || markOf(row))
    const key = known.has(own) ? `${own} at ${place}` : own
    known.add(key)
    return key
  })
}
