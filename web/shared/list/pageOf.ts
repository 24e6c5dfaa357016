import type { Json, PageRows } from '../../../contract'
import { jsonText } from '../../core/json'

/** The forms in which the server answers a page of a list; some lists are always whole. */
type Form<Row> =
  | readonly Row[]
  | { rows: readonly Row[] | null }
  | { data: readonly Row[] | null }
  | { realdata: readonly Row[] | null }
  | { bills: readonly Row[] | null }

/** The rows of such an answer. */
export type RowOf<Result> = Result extends string & { readonly holds?: infer Shape }
  ? RowOf<Shape>
  : Result extends Form<infer Row>
    ? Row
    : never

/** Reads a page in whichever form it comes; nothing when it is none. */
export function pageOf<Result>(result: Result): PageRows<RowOf<Result>> | undefined {
  const page: unknown = typeof result === 'string' ? jsonText<unknown>(result as Json<unknown>, undefined) : result
  if (typeof page !== 'object' || page === null) return undefined
  if (Array.isArray(page)) return { rows: page as RowOf<Result>[], total: page.length }
  const { rows, data, realdata, bills, total, recordcount, status } = page as Record<string, unknown>
  const found = rows ?? data ?? realdata ?? bills
  // no list stands for an empty one
  return { rows: Array.isArray(found) ? found : [], total: Number(total ?? recordcount ?? status) || 0 }
}

/** The rows alone; none where the answer is no page. */
export const rowsOf = <Result>(result: Result) => pageOf(result)?.rows ?? []
