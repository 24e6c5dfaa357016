/*
 * Checks with 3 January 2027, late in the evening, that seven days including today begin on 28
 * December 2026.
 */
import { expect, test } from 'vitest'
import { rangeDefaults } from './rangeDefaults'

test('the first days of a year reach back into the old one, its months do not', () => {
  const today = new Date(2027, 0, 3, 23, 59)
  expect(rangeDefaults(today)).toEqual({
    sdt: '2026-12-28',
    edt: '2027-01-03',
    syear: '2022',
    eyear: '2027',
    smonth: '2027-01',
    emonth: '2027-12'
  })
})
