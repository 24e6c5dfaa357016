import type { PageIndexRows, PageRows } from '../../../contract'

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
