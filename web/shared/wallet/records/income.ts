import type { IncomeRow } from '../../../../contract'
import { processRealEndDate, type RangeKind } from '../../../core/dates'
import { lastWeek } from '../../kit/dayRange'

const lengths = [10, 7, 4]

/** The range that a new kind begins with: as it was, cut to months or years. Where it is too short for that, this week's. */
export function rangeFor(kind: RangeKind, range: { start: string; end: string }) {
  const length = lengths[kind]!
  const { start, end } = kind === 0 || range.start.length < length ? lastWeek() : range
  return { start: start.slice(0, length), end: end.slice(0, length) }
}

/** What is asked for a range of days, months or years: its first day, and the first day after it. */
export function askedIncome({ start, end }: { start: string; end: string }, rpttype: RangeKind) {
  const firstDay = (text: string) => text + ['', '-01', '-01-01'][rpttype]!
  return { sdt: firstDay(start), edt: processRealEndDate(firstDay(end), rpttype), rpttype }
}

/** A sum under the income: two of the columns name its unit. */
export function incomeTotal(rows: readonly IncomeRow[], field: 'wx' | 'zfb' | 'zxzf' | 'hj') {
  const amounts = rows.map(row => Number(row[field] ?? NaN)).filter(amount => !isNaN(amount))
  if (!amounts.length) return 'N/A'
  const sum = amounts.reduce((total, amount) => total + amount, 0).toFixed(2)
  return field === 'zfb' || field === 'hj' ? sum : `${sum} 元`
}
