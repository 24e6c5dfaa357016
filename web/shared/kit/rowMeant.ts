export interface SearchColumn<Row> {
  field: keyof Row & string
  label: string
  /** The whole of it stands for its row: a telephone or card number, the name or code of goods. */
  isName?: boolean
}

/** The row that a text stands for without a look at the list: no other found has it as its whole number, code or name. */
export function rowMeant<Row extends object>(
  rows: readonly Row[],
  columns: readonly SearchColumn<Row>[],
  text: string
): Row | undefined {
  const wanted = text.trim()
  const named = rows.filter(row => columns.some(({ field, isName }) => isName && String(row[field]).trim() === wanted))
  return wanted && named.length === 1 ? named[0] : undefined
}
