import { addDate, daysBetween, readDate } from '../../core/dates'
import { say } from '../../core/say'
import { shopNow } from '../../core/shopTime'

export interface RangeRule {
  /** This many days or more are refused; 0 for no limit. */
  limit?: number
  /** The limit itself still passes. */
  inclusive?: boolean
  /** Counts both ends, as where the request carries the day after the last one. */
  both?: boolean
  /** A refused range becomes this many days before today, through today. */
  back?: number
}

/** The last days through today. */
export const lastDays = (back: number): [string, string] => [addDate(shopNow(), -back), addDate(shopNow(), 0)]

/** What most lists start from: seven days before today, through today. */
export function lastWeek() {
  const [start, end] = lastDays(7)
  return { start, end }
}

/**
 * For a page that may stay open overnight: its range ended today, and does so again as long as nobody has changed it.
 * Called before somebody asks by it anew.
 */
export function endingToday<Key extends string>(range: Record<Key, string>, start: Key, end: Key) {
  let [today] = lastDays(0)
  let first = range[start]
  return () => {
    const [now] = lastDays(0)
    if (now === today || range[start] !== first || range[end] !== today) return
    ;[first, today] = [first && addDate(readDate(first), daysBetween(today, now)), now]
    range[start] = first
    range[end] = now
  }
}

/** Says so when a range ends before it begins: it would find nothing. */
export function isReversed(start: string, end: string) {
  const reversed = !!start && !!end && end < start
  if (reversed) say.error('结束日期早于开始日期，请重新选择日期')
  return reversed
}

/** The second of two dates, where the cursor is in the first: only Enter asks from there. */
function secondDate() {
  const cursor = document.activeElement
  const [first, second] = cursor?.closest('.day-range')?.querySelectorAll('input') ?? []
  return first === cursor ? second : undefined
}

/**
 * Refuses a range that is too long: says so and gives the last days in its place. Whoever has only entered its first day
 * is 'led on' to the last one, which still stands there from before. Undefined when the range may be asked.
 */
export function refusedRange(start: string, end: string, rule: RangeRule = {}) {
  const { limit = 90, inclusive = false, both = false, back = 7 } = rule
  const days = daysBetween(start, end) + Number(both)
  // a start that was cleared reaches back for ever
  if (!limit || (start && !(days >= limit + Number(inclusive)))) return undefined
  const second = start && secondDate()
  if (second) {
    second.focus()
    return 'led on'
  }
  say.error(`查询时间区间不能超过${limit}天，请重新选择日期。`)
  return lastDays(back)
}
