/*
 * Checks the axis of a chart, the values placed on it and the two kinds of bars, with ranges that
 * cross New Year and lists just longer than the 15 bars allowed.
 */
import { expect, it } from 'vitest'
import { periodsOf, valuesAt } from './periods'
import { summedBars, topBars } from './ranking'

const range = {
  sdt: '2026-12-30',
  edt: '2027-01-02',
  smonth: '2026-11',
  emonth: '2027-01',
  syear: '2025',
  eyear: '2027'
}

it.each([
  [0, ['2026-12-30', '2026-12-31', '2027-01-01', '2027-01-02']],
  [1, ['2026-11', '2026-12', '2027-01']],
  [2, ['2025', '2026', '2027']]
] as const)('the axis of a range of kind %i names each of its periods', (kind, periods) => {
  expect(periodsOf({ range, kind })).toEqual(periods)
})

it('a value stands at its own period, wherever its row comes and however its date is written', () => {
  const days = [
    ['2027-01-09', 7],
    ['2027-01-02T00:00:00', 3],
    ['2026-12-31', 2],
    ['2027-01-01', null]
  ] as const
  // January 9 lies outside the range and is dropped, null counts as 0, and December 30 has no row.
  expect(valuesAt({ range, kind: 0 }, days)).toEqual([0, 2, 0, 3])
  expect(valuesAt({ range, kind: 1 }, [['2027/1/15', 4]])).toEqual([0, 0, 4])
})

it('of a long list the first 15 are ranked, equal ones as they came', () => {
  // The 99 stands in the sixteenth row, so it is cut off before the sorting.
  const rows = Array.from({ length: 16 }, (_, at) => ({ name: `员工${at}`, money: at === 15 ? 99 : at % 2 }))
  const bars = topBars(rows, 'name', 'money')
  expect(bars).toHaveLength(15)
  expect(bars.slice(0, 2)).toEqual([
    ['员工1', 1],
    ['员工3', 1]
  ])
})

it('rows that belong together are one bar, and later ones have none, however large', () => {
  // Rows 0 and 16 share id 0 and make 1.1 + 1.1 = 2.2 although row 16 comes last; id 15 is the
  // sixteenth group and gets no bar.
  const rows = Array.from({ length: 17 }, (_, at) => ({ id: at % 16, name: `茶${at}`, money: at === 15 ? 99 : 1.1 }))
  const bars = summedBars(rows, { key: 'id', name: 'name' }, ({ money }) => money)
  expect(bars).toHaveLength(15)
  expect(bars.slice(0, 2)).toEqual([
    ['茶0', 2.2],
    ['茶1', 1.1]
  ])
})
