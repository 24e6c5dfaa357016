/*
 * Checks how rows of stock are folded into goods, chart lines and months. The sample rows form a
 * chain for each goods: what is left in one row is what the next begins with.
 */
import { expect, it } from 'vitest'
import { courseOf, goodsLines, inPeriods } from './stockReport'

const row = (g_id: number, dtstr: string, [initqty, inqty, outqty, leftqty]: [number, number, number, number]) => ({
  g_id,
  dtstr,
  g_name: `茶${g_id}`,
  cl_name: '绿茶',
  unit: '杯',
  initqty,
  inqty,
  outqty,
  leftqty
})
// the second goods came into the menu on the second day
const rows = [
  row(7, '01-01', [10, 0, 0.1, 9.9]),
  row(7, '01-02', [9.9, 5, 0.2, 14.7]),
  row(3, '01-02', [0, 4, 0, 4]),
  row(7, '01-03', [14.7, 0, 0, 14.7]),
  row(3, '01-03', [4, 0, 5, -1])
]

it('goods stand in the order in which they come, from their first stock to their last', () => {
  const [tea, late] = goodsLines(rows)
  // The amounts 0.1 and 0.2 add up to 0.30000000000000004 in floating point, so an exact 0.3 shows
  // that sums are rounded.
  expect(tea!.line).toMatchObject({ g_id: 7, initqty: 10, inqty: 5, outqty: 0.3, leftqty: 14.7 })
  expect(tea!.parts.map(({ dtstr, leftqty }) => [dtstr, leftqty])).toEqual([
    ['01-01', 9.9],
    ['01-02', 14.7],
    ['01-03', 14.7]
  ])
  // A stock below zero is kept as it is.
  expect(late!.line).toMatchObject({ g_id: 3, initqty: 0, inqty: 4, outqty: 5, leftqty: -1 })
})

it('a value stands at its own period, also where an earlier one is missing', () => {
  expect(courseOf(rows)).toEqual({
    periods: ['01-01', '01-02', '01-03'],
    lines: [
      { name: '茶7', values: [9.9, 14.7, 14.7] },
      { name: '茶3', values: [0, 4, -1] }
    ]
  })
})

it('the days of a month are one line, from its first stock to its last', () => {
  const days = [
    row(7, '2027-01-30', [10, 0, 4, 6]),
    row(7, '2027-01-31', [6, 3, 1, 8]),
    row(7, '2027-02-01', [8, 0, 8, 0]),
    row(3, '2027-01-31', [1, 1, 0, 2])
  ]
  // January of goods 7 begins with 10, takes in 0 + 3, gives out 4 + 1 and ends with 8. Goods 3
  // come last because their first row does, though their month is earlier.
  expect(inPeriods(days, 1)).toEqual([
    row(7, '2027-01', [10, 3, 5, 8]),
    row(7, '2027-02', [8, 0, 8, 0]),
    row(3, '2027-01', [1, 1, 0, 2])
  ])
})
