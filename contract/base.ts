/** The forms that answers of the server share. */

/** The body of most answers. A refusal carries its reason in `result`, so `code` is read first. */
export type Envelope<Result> =
  { code: '1'; result: Result; message?: string } | { code: '0'; result: string; message?: string }

/** The same for saves that also send an SMS: "2" means saved, and `result` says why the SMS failed. */
export type EnvelopeWithSms<Result> = Envelope<Result> | { code: '2'; result: string; message?: string }

/** What most saves nest in `result`: 1 saved, 0 failed, -1 failed for the reason in `msg`, 2 saved with a notice. */
export interface ActionResult {
  status: 1 | 0 | -1 | 2
  msg?: string
}

/** A text that holds JSON of this shape; read it with `jsonText()`. */
export type Json<Shape> = string & { readonly holds?: Shape }

/** What the server says of a spreadsheet that it was given. */
export interface Imported {
  code: string
  message: string
}

/** Two paging forms of the server; pages count from 1. */
export interface PageRowsQuery {
  page: number
  rows: number
}
export interface PageRows<Row> {
  rows: Row[]
  total: number
}
export interface PageIndexQuery {
  pageindex: number
  pagesize: number
}
export interface PageIndexRows<Row> {
  data: Row[]
  recordcount: number
}

/** All that was taken off (优惠总金额), in yuan. */
export interface Discounts {
  /** By member prices: on goods, rooms and service. */
  spyh: number
  fhyh: number
  fwyh: number
  /** By points: 积分抵现. */
  jfdx: number
  /** By coupons: 优惠券. */
  djq: number
  /** By activities: 营销优惠. */
  hdyh: number
  /** By hand: 手动优惠. */
  sdyh: number
}

/** What a report is asked by: its first day, and the first one that counts no more, as "YYYY-MM-DD". */
export interface ReportDays {
  dt: string
  ed: string
}
export interface ReportAsk extends ReportDays {
  /** The periods that the range is cut into: 0 days, 1 months, 2 years. */
  rpttype: 0 | 1 | 2
}
/** The day, month or year that a row is about. */
export interface InPeriod {
  dt: string
}
/** One page of a report's single rows. */
export interface ReportRows<Row> {
  realdata: Row[]
  recordcount: number
}
