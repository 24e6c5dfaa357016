import type { Envelope, ReportRows } from '../../contract'
import { resultOf } from '../core/accepted'

/**
 * A row whose fields are numbers, but for these texts: a server leaves the sum of nothing empty, and may write an amount
 * as text.
 */
export const inNumbers = <Row extends object>(row: Row, ...texts: (keyof Row)[]): Row =>
  Object.fromEntries(
    Object.entries(row).map(([field, value]) => [
      field,
      texts.includes(field as keyof Row) ? value : Number(value) || 0
    ])
  ) as Row

/** An answer whose rows are changed before anybody shows them. One that has none stays as it is. */
export async function withRows<Row, Changed>(
  asked: Promise<Envelope<ReportRows<Row>>>,
  change: (rows: Row[]) => Changed[]
): Promise<Envelope<ReportRows<Changed>>> {
  const result = (await resultOf(asked)) as Partial<ReportRows<Row>> | null
  return {
    code: '1',
    result: (result && { ...result, realdata: change(result.realdata ?? []) }) as ReportRows<Changed>
  }
}
