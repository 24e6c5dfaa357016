import { daysFrom, formatDate, monthsFrom, type RangeKind, yearsFrom } from '../../core/dates'
import type { ReportRange } from './range'

/** A range together with what it is counted in. */
export interface Span {
  range: ReportRange
  kind: RangeKind
}

/** Every day, month or year of a range, both ends included: the axis of a chart. */
export function periodsOf({ range, kind }: Span): string[] {
  if (kind === 0) return daysFrom(range.sdt, range.edt)
  return kind === 1 ? monthsFrom(range.smonth, range.emonth) : yearsFrom(range.syear, range.eyear)
}

/** The day, month or year that a date stands in, as `periodsOf` writes it. */
export function periodOf(date: string, kind: RangeKind): string {
  const period = formatDate((['YYYY-mm-dd', 'YYYY-mm', 'YYYY'] as const)[kind], date)
  return period.includes('NaN') ? date : period
}

/** A value for each period, wherever its row comes among the others; 0 where none comes. */
export function valuesAt(span: Span, values: Iterable<readonly [date: string, value: unknown]>): number[] {
  const at = new Map([...values].map(([date, value]) => [periodOf(date, span.kind), Number(value) || 0]))
  return periodsOf(span).map(period => at.get(period) ?? 0)
}
