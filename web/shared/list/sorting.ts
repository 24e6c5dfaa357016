import { shallowRef, watch } from 'vue'
import { rowKeys } from '../kit/rowKeys'
import { valueOf, type Column } from './columns'

/** A press on a heading, as the kit tells it: without an order nothing sorts any more. */
interface Heading {
  prop: string | null
  order: 'ascending' | 'descending' | null
}

function sortedBy<Row extends object>(rows: readonly Row[], column: Column<Row>, order: Heading['order']): Row[] {
  const values = new Map(rows.map(row => [row, valueOf(column, row) as string]))
  const compare = (one: Row, other: Row) => {
    const [a, b] = [values.get(one)!, values.get(other)!]
    return a < b ? -1 : a > b ? 1 : 0
  }
  const sorted = [...rows].sort(compare)
  return order === 'descending' ? sorted.reverse() : sorted
}

/** Each row where its last version stood; those that are new come last. */
function inPlaces<Row extends object>(rows: readonly Row[], before: readonly Row[]): Row[] {
  const places = new Map(rowKeys(before).map((key, place) => [key, place]))
  const keys = rowKeys(rows)
  const placed = rows.map((row, at) => ({ row, place: places.get(keys[at]!) ?? before.length }))
  return placed.sort((one, other) => one.place - other.place).map(({ row }) => row)
}

/**
 * The rows of a table as the pressed heading sorts them. Rows that were only read anew keep their places: whoever types one
 * price after the other would find the next row somewhere else, or press the wrong one.
 */
export function useSorting<Row extends object>(
  rows: () => readonly Row[],
  columns: () => readonly Column<Row>[],
  isReread: () => boolean
) {
  const heading = shallowRef<Heading>()
  const sorted = shallowRef<readonly Row[]>([])
  watch(
    [rows, heading],
    ([now, { prop, order } = {}], [, pressed]) => {
      const column = order ? columns().find(({ field }) => field === prop) : undefined
      if (!column) sorted.value = now
      else if (isReread() && heading.value === pressed) sorted.value = inPlaces(now, sorted.value)
      else sorted.value = sortedBy(now, column, order!)
    },
    { immediate: true }
  )
  return { sorted, sort: (pressed: Heading) => void (heading.value = pressed) }
}
