import type { PageIndexRows, PageRows, ReportAsk } from '../../../contract'
import type { Stretch } from '../books/periods'
import { grouped } from '../books/sums'
import { businessPeriods } from '../books/turnover'
import type { Shop } from '../company'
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
export function pageByKey<Row>(rows: readonly Row[], keyOf: (row: Row) => unknown, ask: PageAsk) {
  const { data, recordcount } = pageOf(
    grouped(rows, keyOf).flatMap(([, own]) => own),
    ask
  )
  return done({ realdata: data, recordcount })
}

/** The same for what there is in each period of a range. */
export const periodPage = <Row extends object>(
  shop: Shop,
  ask: ReportAsk & PageAsk,
  keyOf: (row: Row) => unknown,
  rowsIn: (stretch: Stretch) => Row[]
) =>
  pageByKey(
    businessPeriods(shop, ask).flatMap(period => rowsIn(period).map(row => ({ ...row, dt: period.label }))),
    keyOf,
    ask
  )
