/*
 * Pins where a card's term ends: a month too short for the starting day gives its last day, and
 * seven days from 30 December cross the year.
 */
import { expect, it } from 'vitest'
import { timeOf } from '../clock'
import { company } from '../company'
import { levels, termEnd } from './levels'

it.each([
  ['2027-01-31', 2, 1, 20270228],
  ['2028-02-29', 3, 1, 20290228],
  ['2027-10-31', 2, 4, 20280229],
  ['2027-12-30', 1, 1, 20280106]
] as const)('a card of %s with term %i for %i ends on %i', (made, TimeCardType, TimeCardQty, end) => {
  const [level] = levels(company.shops[0]!)
  expect(termEnd({ ...level!, IsTimeCard: 1, TimeCardType, TimeCardQty }, timeOf(made))).toBe(end)
})
