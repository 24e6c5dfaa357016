import { computed, reactive } from 'vue'
import type { ReportAsk } from '../../../contract'
import { dayAfterRange, formatDate, type RangeKind } from '../../core/dates'
import type { root } from '../../core/root'
import { shopNow } from '../../core/shopTime'
import { lastDays } from '../kit/dayRange'

/** The days, months and years that a report can be asked by, each from the first through the last. */
export type ReportRange = Pick<typeof root, 'sdt' | 'edt' | 'smonth' | 'emonth' | 'syear' | 'eyear'>

/** For a report that keeps a range of its own: the last week, this year, and the years back to the fifth before it. */
export function ownRange(): ReportRange {
  const [sdt, edt] = lastDays(7)
  const year = Number(formatDate('YYYY', shopNow()))
  return { sdt, edt, smonth: `${year}-01`, emonth: `${year}-12`, syear: String(year - 5), eyear: String(year) }
}

/**
 * For a report that may stay open over New Year: its months and years move on as its days do, as long as nobody has
 * changed them. Called before somebody asks by it anew.
 */
export function endingThisYear(range: ReportRange) {
  let given = ownRange()
  return () => {
    const now = ownRange()
    for (const [start, end] of [ends[1], ends[2]]) {
      if (range[start] !== given[start] || range[end] !== given[end]) continue
      range[start] = now[start]
      range[end] = now[end]
    }
    given = now
  }
}

/** What the server is asked by. */
export function askedBy(range: ReportRange, rpttype: RangeKind): ReportAsk {
  const [dt, last] = (
    [
      [range.sdt, range.edt],
      [`${range.smonth}-01`, `${range.emonth}-01`],
      [`${range.syear}-01-01`, `${range.eyear}-01-01`]
    ] as const
  )[rpttype]
  return { dt, ed: dayAfterRange(last, rpttype), rpttype }
}

/** The two ends of each kind of range, days first. */
export const ends = [
  ['sdt', 'edt'],
  ['smonth', 'emonth'],
  ['syear', 'eyear']
] as const

/** "2027-01-05 至 2027-01-11" */
export const rangeText = ({ range, kind }: { range: ReportRange; kind: RangeKind }) =>
  ends[kind].map(end => range[end]).join(' 至 ')

/**
 * The two ends of a range, of the kind that is chosen, for the models of `RangeFields.vue` and `DayRange.vue`. Nothing can
 * be asked by an open end: one that is emptied stays as it was.
 */
export function endsOf(range: ReportRange, kind: () => RangeKind) {
  const endAt = (at: 0 | 1) =>
    computed({
      get: () => range[ends[kind()][at]],
      set: value => (range[ends[kind()][at]] = value || range[ends[kind()][at]])
    })
  return reactive({ start: endAt(0), end: endAt(1) })
}
