import { dayText } from '../clock'

/** How lists are searched and sorted. */

export const has = (texts: (string | undefined)[], part: string) =>
  texts.some(text => text?.toLowerCase().includes(part.trim().toLowerCase()))

type Day = string | null | undefined

/** From the first of these days through the last; one that is missing or empty sets no limit. */
export const isFromTo = (at: Date, first: Day, last: Day) =>
  (!first || dayText(at) >= first) && (!last || dayText(at) <= last)

export const latestFirst =
  <Row>(when: (row: Row) => Date) =>
  (one: Row, other: Row) =>
    when(other).getTime() - when(one).getTime()
