import { shownText } from './text'

/** Servers also write yes as a text, or as 1. */
export const isYes = (value: unknown) => /^(true|1)$/i.test(String(value))

const readers = {
  number: (value: unknown) => Number(value) || 0,
  boolean: isYes,
  string: shownText
}

/**
 * A row whose fields hold what those of `form` hold, texts, numbers or yes and no: a server sends an empty text as null,
 * and may write a number as text. Fields that `form` doesn't name stay as they came.
 */
export const inForm = <Row extends object>(row: Row, form: Partial<Row>): Row => ({
  ...row,
  ...Object.fromEntries(
    Object.entries(form).map(([field, kind]) => [
      field,
      readers[typeof kind as keyof typeof readers](row[field as keyof Row])
    ])
  )
})

const asNumber = (value: unknown) =>
  typeof value === 'string' && value.trim() !== '' && !isNaN(Number(value)) ? Number(value) : value

/** A row with these numbers as numbers where a server has written them as texts; all else stays as it came. */
export const withNumbers = <Row extends object>(row: Row, fields: readonly PropertyKey[]): Row => ({
  ...row,
  ...Object.fromEntries(fields.filter(field => field in row).map(field => [field, asNumber(row[field as keyof Row])]))
})
