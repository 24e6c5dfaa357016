/*
 * Pins which amounts may be taken from a line and which fault the others give.
 */
import { expect, it } from 'vitest'
import { takenFrom } from './takenFrom'

// A rest of 0.5 goes whole, whatever was typed; -2 is exceeded by 1.
it.each([
  [3, '2.5', { quantity: 2.5 }],
  [3, 3, { quantity: 3 }],
  [3, 4, { quantity: 4, fault: 'many' }],
  [3, '0.5', { quantity: 0.5, fault: 'few' }],
  [3, '', { quantity: 0, fault: 'few' }],
  [3, '一', { quantity: NaN, fault: 'few' }],
  [0.5, 1, { quantity: 0.5 }],
  [-2, 1, { quantity: 1, fault: 'many' }]
])('of %d, %s', (quantity, typed, expected) => {
  expect(takenFrom({ quantity }, typed)).toEqual(expected)
})
