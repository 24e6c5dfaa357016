/**
 * A row whose fields hold what those of `form` hold, texts or numbers: a server sends an empty text as null, and may
 * write a number as text. Fields that `form` doesn't name stay as they came.
 */
export const inForm = <Row extends object>(row: Row, form: Partial<Row>): Row => ({
  ...row,
  ...Object.fromEntries(
    Object.entries(form).map(([field, kind]) => {
      const value = row[field as keyof Row]
      return [field, typeof kind === 'number' ? Number(value) || 0 : String(value ?? '')]
    })
  )
})
