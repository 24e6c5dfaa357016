import { daysThrough, liesIn, type Day } from '../books/periods'
import type { Shop } from '../company'

/** How lists are searched and sorted. */

export const has = (texts: (string | undefined)[], part: string) =>
  texts.some(text => text?.toLowerCase().includes(part.trim().toLowerCase()))

/** Whether a record belongs to these days of its shop, from the first through the last. */
export const isFromTo = (shop: Shop, at: Date, first: Day, last: Day) => liesIn(at, daysThrough(shop, first, last))

export const latestFirst =
  <Row>(when: (row: Row) => Date) =>
  (one: Row, other: Row) =>
    when(other).getTime() - when(one).getTime()
