export interface SearchColumn<Row> {
  field: keyof Row & string
  label: string
  /** The whole of it stands for its row: a telephone or card number, the name or code of goods. */
  isName?: boolean
}

/** The rows that have a text as their whole number, code or name. */
export function rowsNamed<Row extends object>(
  rows: readonly Row[],
  columns: readonly SearchColumn<Row>[],
  text: string
): Row[] {
  const wanted = text.trim()
  return wanted
    ? rows.filter(row => columns.some(({ field, isName }) => isName && String(row[field]).trim() === wanted))
    : []
}

/** The row that a text stands for without a look at the list: no other found has it as its whole number, code or name. */
export function rowMeant<Row extends object>(...of: Parameters<typeof rowsNamed<Row>>): Row | undefined {
  const named = rowsNamed(...of)
  return named.length === 1 ? named[0] : undefined
}
