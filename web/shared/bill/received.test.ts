/*
 * Holds `received` to its rule: free and hung bills give 0, others what was taken less refunds,
 * never negative.
 */
import { expect, it } from 'vitest'
import { received } from './received'

it.each([
  [0, 80, 0, 80],
  [0, 80, 30, 50],
  [0, 80, 100, 0],
  [1, 80, 0, 0],
  [2, 80, 0, 0],
  [3, 80, 30, 50],
  ['2' as never, 80, 0, 0]
] as const)('a bill of kind %i with %i taken and %i given back has received %i', (isfree, realMoney, Expr1, amount) =>
  expect(received({ isfree, realMoney, Expr1 })).toBe(amount)
)
