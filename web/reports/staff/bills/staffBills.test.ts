/*
 * Checks how rows of bills are added up by person, by name and by period, all on one small set of
 * rows. Staff 1 and 9 share a name, which is what separates the two ways of grouping.
 */
import { expect, it } from 'vitest'
import { byPeriod, byStaff, courseOf, slicesOf, type BillsRow } from './staffBills'

const row = (staffid: number, staffname: string, dts: string, realmoney: number, more: Partial<BillsRow> = {}) =>
  ({
    staffid,
    staffname,
    dts,
    billcount: 1,
    phraseMoney: 0,
    roomMoney: 0,
    serviceMoney: 0,
    realmoney,
    ...more
  }) as BillsRow

// two members of one name; the third day comes before the second
const rows = [
  row(1, '林晓', '2026-12-01', 0.1, { mdje: 5 }),
  row(2, '顾青', '2026-12-01', 40),
  row(1, '林晓', '2026-12-03', 0.2, { mdje: 6 }),
  row(9, '林晓', '2026-12-03', 59.7),
  row(2, '顾青', '2026-12-02', 0)
]
/**
 * The months begin one before the days do, so that November comes out as a period without money.
 */
const range = {
  sdt: '2026-12-01',
  edt: '2026-12-03',
  smonth: '2026-11',
  emonth: '2026-12',
  syear: '2026',
  eyear: '2026'
}
const days = { range, kind: 0 } as const

// Staff 1 has 0.1 + 0.2, rounded to 0.3, and 5 + 6 = 11 in `mdje`.
it('the tables tell people of one name apart, the one with the most money first', () => {
  expect(
    byStaff(rows).map(({ staffid, realmoney, billcount, mdje }) => [staffid, realmoney, billcount, mdje ?? 0])
  ).toEqual([
    [9, 59.7, 1, 0],
    [2, 40, 2, 0],
    [1, 0.3, 2, 11]
  ])
})

// By name it is 0.1 + 0.2 + 59.7 = 60 of 100.
it('bills opened are shares of all by name, checkouts the money of each person', () => {
  expect(slicesOf(rows, 'opened')).toEqual([
    { name: '林晓', value: '60.00' },
    { name: '顾青', value: '40.00' }
  ])
  expect(slicesOf(rows, 'checkouts').map(({ value }) => value)).toEqual(['0.30', '40.00', '59.70'])
  // A sum of 0 gives no slices, as there is nothing to divide by.
  expect(slicesOf([row(1, '林晓', '2026-12-01', 0)], 'opened')).toEqual([])
  // A person below 0 is left out before the sum is taken, so the other slices stay as they were.
  const below = row(3, '许宁', '2026-12-01', -50)
  expect(slicesOf([...rows, below], 'checkouts')).toEqual(slicesOf(rows, 'checkouts'))
})

it('money stands at its own period, and what two of one name have adds up', () => {
  expect(courseOf(rows, 'opened', days)).toEqual({
    periods: ['2026-12-01', '2026-12-02', '2026-12-03'],
    lines: [
      { name: '林晓', values: [0.1, 0, 59.9] },
      { name: '顾青', values: [40, 0, 0] }
    ]
  })
  // By `staffid` the shared name gives two lines.
  expect(courseOf(rows, 'checkouts', days).lines).toHaveLength(3)
  expect(courseOf(rows, 'opened', { range, kind: 1 })).toMatchObject({
    periods: ['2026-11', '2026-12'],
    lines: [{ values: [0, 60] }, { values: [0, 40] }]
  })
})

// Periods come in the order in which the rows first name them, so the third day is the second
// entry here.
it('a period adds up its people, also those that come later', () => {
  const [, third] = byPeriod(rows, days)
  expect(third!.line).toMatchObject({ dts: '2026-12-03', realmoney: 59.9, mdje: 6, billcount: 2 })
  expect(third!.parts.map(({ staffid }) => staffid)).toEqual([1, 9])
  expect(byPeriod(rows, { range, kind: 2 }).map(({ line }) => line.dts)).toEqual(['2026'])
})
