/*
 * Checks how the chain of rows is rebuilt when an end or the first start changes. Every built row
 * carries its original position as its price, and the result is told as "start-end:price", so a
 * surviving price shows which row was kept and an empty one marks a new row. Hours past 24 belong
 * to the next day: 25 is 1 o'clock tomorrow.
 */
import { expect, it } from 'vitest'
import { hourMark, hourOf, type BillingSegment } from '../../../contract'
import { firstRows, withEnd, withStart, type ChainKind } from './chain'

const kind: ChainKind = { word: '时段', hasLength: true }

/** Rows that begin at these hours, each with its number as its price. */
const rowsAt = (...starts: number[]): BillingSegment[] =>
  starts.map((start, index) => ({
    Id: index + 1,
    name: '',
    market1_start: hourMark(start),
    market1_end: hourMark(starts[index + 1] ?? starts[0]! + 24),
    market1_money: index + 1,
    segment_market1_per: 2
  }))

/** "1-7:1" is a row from 1 to 7 that costs 1. */
const told = (rows: BillingSegment[]) =>
  rows.map(row => `${hourOf(row.market1_start)}-${hourOf(row.market1_end)}:${row.market1_money}`).join(' ')

// Columns: the starting hours, the index of the changed row, its new end, the chain that results.
// In the second case row 2 now ends at 20, so the row 12-18 has no time left and drops out, while
// the last row stays and begins at 20.
it.each([
  ['the last one is split', [1, 7], 1, 12, '1-7:1 7-12:2 12-25:'],
  ['a later end swallows rows', [1, 7, 12, 18], 1, 20, '1-7:1 7-20:2 20-25:4'],
  ['up to the end of the next row', [1, 7, 12], 0, 12, '1-12:1 12-25:3'],
  ['an end before the start drops the row', [1, 7, 12], 1, 5, '1-7:1 7-25:3'],
  ['and moves the day when it was the first', [1, 7], 0, 0, '7-31:2'],
  ['a single row gives way to a new one', [3], 0, 1, '1-25:'],
  ['the last row begins anew', [1, 7], 1, 5, '1-7:1 7-25:'],
  ['the end of the day is refused in the middle', [1, 7, 12], 1, 25, '1-7:1 7-12:2 12-25:3'],
  ['and is the most for the last one', [1, 7], 1, 40, '1-7:1 7-25:2'],
  ['the day never begins tomorrow', [20, 25], 0, 3, '20-25:1 25-44:2']
])('%s', (_name, starts, at, end, chain) =>
  expect(told(withEnd(rowsAt(...starts), at, hourMark(end), kind))).toBe(chain)
)

it('a new start leaves one row, with its price and length', () => {
  // The mark keeps its blank as typed, also behind the prefix for the next day.
  expect(withStart(rowsAt(1, 7, 12), '3 点', kind)).toEqual([
    { Id: 1, name: '时段1', market1_start: '3 点', market1_end: '次日3 点', market1_money: 1, segment_market1_per: 2 }
  ])
})

it('a row that was split off is new, and knows its length where it has one', () => {
  // Index 1 is the last of the two first rows, so ending it at 12 appends the row under test.
  const split = (kind: ChainKind) => withEnd(firstRows(kind), 1, '12 点', kind).at(-1)
  const row = { market1_start: '12 点', market1_end: '次日1点', market1_money: '' }
  expect(split(kind)).toEqual({ ...row, name: '时段3', segment_market1_per: 4 })
  expect(split({ word: '场次' })).toEqual({ ...row, name: '场次3' })
})
