import type { PageIndexRows, PageRows } from '../../../contract'
import { grouped } from '../books/sums'
import { done } from '../visit'

/** The forms in which a page is asked for; some endpoints write them with capitals. */
interface PageAsk {
  page?: number
  rows?: number
  pageindex?: number
  pagesize?: number
  PageIndex?: number
  PageSize?: number
}

/** One page of what was found, in every form that an answer may have. */
export function pageOf<Row>(found: readonly Row[], ask: PageAsk): PageRows<Row> & PageIndexRows<Row> {
  const page = ask.page ?? ask.pageindex ?? ask.PageIndex ?? 1
  const size = ask.pagesize ?? ask.PageSize ?? ask.rows ?? 20
  const rows = found.slice((page - 1) * size, page * size)
  return { rows, data: rows, total: found.length, recordcount: found.length }
}

/** A page of a report's rows: those of one person or one goods stand together, so that few are split between pages. */
export function pageByKey<Row>(rows: readonly Row[], keyOf: (row: Row) => number, ask: PageAsk) {
  const { data, recordcount } = pageOf(
    grouped(rows, keyOf).flatMap(([, own]) => own),
    ask
  )
  return done({ realdata: data, recordcount })
}
