/*
 * Checks the month calendar and the way from a stored row to a sent one. daysIn splits the code
 * string into an editable map, and changedRows joins it again and compares.
 */
import { expect, it, test } from 'vitest'
import type { AttendanceRow } from '../../../contract'
import { changedRows, daysIn, daysOf } from './attendance'

test.each([
  ['2024-02', 29, '周四'],
  ['2025-02', 28, '周六'],
  ['2025-03', 31, '周六']
])('%s has %i days and begins on %s', (month, count, first) => {
  const days = daysOf(month)
  expect([days.length, days[0]]).toEqual([count, { day: 1, weekday: first }])
})

it('only changed rows are sent, with what they brought and new counts', () => {
  // Aday starts at 9, so the expected 2 shows that counts replace the stored ones.
  const row = (MasterID: number, AContent: string | undefined) =>
    ({ MasterID, AContent, Aday: 9, Remark: '夜班' }) as AttendanceRow
  const rows = [row(13, '1,1,4,0'), row(14, '1,1,1,1'), row(15, undefined)]
  const typed = Object.fromEntries(rows.map(each => [each.MasterID, daysIn(each)]))
  expect(changedRows(rows, typed)).toEqual([])
  typed[13]![4] = '5'
  // Typed back, the codes join to '1,1,1,1' again, so row 14 stays out.
  typed[14]![1] = '2'
  typed[14]![1] = '1'
  expect(changedRows(rows, typed)).toEqual([
    {
      MasterID: 13,
      Remark: '夜班',
      AContent: '1,1,4,5',
      AContentcopy: ['1', '1', '4', '5'],
      Aday: 2,
      Bday: 0,
      Cday: 0,
      Dday: 1,
      Eday: 1
    }
  ])
})
