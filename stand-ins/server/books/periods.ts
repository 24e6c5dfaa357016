import type { ReportAsk } from '../../../contract'
import { dayText, now, timeOf } from '../clock'
import { kept, type Shop } from '../company'
import type { Deed } from '../visit'

/** The days, months and years by which a shop reckons. */

/** From its first moment to the one where the next stretch begins. */
export interface Stretch {
  from: Date
  to: Date
  /** A shift and an account keep a checkout that was undone, and take it off when that is done. Days have lost it. */
  keepsUndone?: true
}
export interface Period extends Stretch {
  /** "YYYY-MM-DD", "YYYY-MM" or "YYYY". */
  label: string
}

export const always: Stretch = { from: new Date(0), to: new Date(8.64e15) }

export const liesIn = (at: Date, { from, to }: Stretch) => at >= from && at < to

/** What a book has of a stretch. Books are in the order of their time, and mostly asked for their last pages. */
export function within<Entry extends { at: Date }>(book: readonly Entry[], { from, to }: Stretch) {
  const end = book.findLastIndex(({ at }) => at < to) + 1
  let start = end
  while (start && book[start - 1]!.at >= from) start--
  return book.slice(start, end)
}

const daysLater = (day: string, days: number) => {
  const date = timeOf(day)
  date.setDate(date.getDate() + days)
  return dayText(date)
}

/** 日结: the hour at which a business day begins, and the first day for which it holds. */
const hours = kept(() => [{ since: '', hour: 0 }])
export const dayHour = (shop: Shop) => hours(shop).at(-1)!.hour

/** A new hour holds from tomorrow on: what was reckoned until then stays as it is. */
export function setDayHour({ shop, at }: Deed, hour: number) {
  const since = daysLater(dayText(at), 1)
  hours(shop).push({ since, hour })
}

export function dayStart(shop: Shop, day: string) {
  const start = timeOf(day)
  // the end of a day, 24 o'clock, is midnight too
  start.setHours(hours(shop).findLast(({ since }) => since <= day)!.hour % 24)
  return start
}

/** The business day in which a moment lies: every list, report and statement tells the day of a record by this. */
export function dayOf(shop: Shop, at: Date) {
  const day = dayText(at)
  return at < dayStart(shop, day) ? daysLater(day, -1) : day
}

/** As it is asked for: one that is missing or empty sets no limit. */
export type Day = string | null | undefined

/** Business days, from the first one to the one that counts no more. */
export const daysOf = (shop: Shop, { dt, ed }: { dt: Day; ed: Day }): Stretch => ({
  from: dt ? dayStart(shop, dt) : always.from,
  to: ed ? dayStart(shop, ed) : always.to
})
/** Business days, from the first one through the last. */
export const daysThrough = (shop: Shop, first: Day, last: Day) =>
  daysOf(shop, { dt: first, ed: last && daysLater(last, 1) })
export function today(shop: Shop, at: Date) {
  const day = dayOf(shop, at)
  return daysThrough(shop, day, day)
}

/** The day, month or year after the one in which this day lies begins with this one. */
function nextPeriod(day: string, rpttype: ReportAsk['rpttype']) {
  const [year, month] = day.split('-').map(Number) as [number, number]
  if (rpttype === 0) return daysLater(day, 1)
  return dayText(rpttype === 1 ? new Date(year, month, 1) : new Date(year + 1, 0, 1))
}

/** The periods of a range up to now, oldest first, and none before the day on which the books begin. */
export function periodsOf(shop: Shop, { dt, ed, rpttype }: ReportAsk, begin: Date) {
  const periods: Period[] = []
  const first = dayOf(shop, begin)
  for (let day = dt > first ? dt : first; day < ed && dayStart(shop, day) < now();) {
    const next = nextPeriod(day, rpttype)
    periods.push({ label: day.slice(0, [10, 7, 4][rpttype]), ...daysOf(shop, { dt: day, ed: next }) })
    day = next
  }
  return periods
}
