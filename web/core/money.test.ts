/*
 * Checks the rounding of single amounts and the summing of a list's field, above all where doubles
 * and halves surprise.
 */
import { expect, it } from 'vitest'
import { roundMoney, totalText } from './money'

it.each([
  ['12.345', 12.35],
  [0.125, 0.13],
  [-0.125, -0.12],
  [1.005, 1],
  [2.675, 2.68],
  ['', 0],
  ['茶', NaN]
])('rounds %s to %d', (value, rounded) => expect(roundMoney(value)).toBe(rounded))

// Unlike `roundMoney`, `toFixed` rounds exact halves away from zero: -0.125 gives -0.13 here and
// -0.12 above.
it.each([
  [[0.1, 0.2], '0.30'],
  [[0.125], '0.13'],
  [[-0.125], '-0.13'],
  [[0.3, -0.1, -0.2], '0.00'],
  [[5, undefined, '2.5'], '7.50'],
  [[], '0.00']
])('sums %j to %s', (amounts, sum) =>
  expect(
    totalText(
      amounts.map(amount => ({ amount })),
      'amount'
    )
  ).toBe(sum)
)

it('gives the number 0 for no list', () => expect(totalText<{ amount: number }>(undefined, 'amount')).toBe(0))
