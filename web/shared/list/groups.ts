import { computed, toRaw } from 'vue'
import { rowKeys } from '../kit/rowKeys'

/** A row with its place in a table whose rows stand in groups. */
interface Placed<Row> {
  row: Row
  /** Number of the row, or of its group, from 1. */
  place: number
  /** Lines that a cell which the group shares covers; 0 where another line's cell covers this one. */
  lines: number
}

/** Rows with the same key, in the order in which their first ones came. */
export function grouped<Row, Key>(rows: readonly Row[], keyOf: (row: Row) => Key): Map<Key, Row[]> {
  const groups = new Map<Key, Row[]>()
  for (const row of rows) {
    const group = groups.get(keyOf(row))
    if (group) group.push(row)
    else groups.set(keyOf(row), [row])
  }
  return groups
}

/** Rows with the same value in this field stand together, in the order in which their first ones came. */
function inGroups<Row extends object>(rows: readonly Row[], field?: keyof Row): Placed<Row>[] {
  if (field === undefined) return rows.map((row, index) => ({ row, place: index + 1, lines: 1 }))
  return [...grouped(rows, row => row[field]).values()].flatMap((group, index) =>
    group.map((row, line) => ({ row, place: index + 1, lines: line ? 0 : group.length }))
  )
}

/** The rows of a table in their groups, and what is known of each; the kit hands them back as proxies. */
export function useGroups<Row extends object>(rows: () => readonly Row[], field: () => keyof Row | undefined) {
  const placed = computed(() => inGroups(rows(), field()))
  const shown = computed(() => placed.value.map(({ row }) => row))
  const places = computed(() => new Map(placed.value.map(each => [toRaw(each.row), each])))
  const keys = computed(() => new Map(rowKeys(shown.value).map((key, index) => [toRaw(shown.value[index]!), key])))
  return {
    shown,
    placeOf: (row: Row) => places.value.get(toRaw(row)),
    keyOf: (row: Row) => keys.value.get(toRaw(row))!
  }
}
