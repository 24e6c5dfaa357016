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
export function inGroups<Row extends object>(rows: readonly Row[], field?: keyof Row): Placed<Row>[] {
  if (field === undefined) return rows.map((row, index) => ({ row, place: index + 1, lines: 1 }))
  return [...grouped(rows, row => row[field]).values()].flatMap((group, index) =>
    group.map((row, line) => ({ row, place: index + 1, lines: line ? 0 : group.length }))
  )
}
