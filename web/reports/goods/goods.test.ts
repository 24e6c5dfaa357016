/*
 * Checks the overall margin, which comes from the sums: 25 earned of 100 sold makes 25.00%, and no
 * sales make 0.00%.
 */
import { expect, it } from 'vitest'
import { marginOf } from './goods'

it.each([
  [
    'a part of what was sold',
    [
      { saletotal: 80, profit: 30 },
      { saletotal: 20, profit: -5 }
    ],
    '25.00%'
  ],
  ['nothing where nothing was sold, whatever was given away', [{ saletotal: 0, profit: -12 }], '0.00%'],
  ['nothing before the first answer', undefined, '0.00%']
])('the margin of all sales is %s', (_name, rows, margin) => {
  expect(marginOf(rows)).toBe(margin)
})
