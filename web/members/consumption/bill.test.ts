/*
 * Tests that refunds are subtracted but never below 0, and that kinds 1 and 2 bring nothing.
 */
import { expect, it } from 'vitest'
import { paidFor } from './bill'

it.each([
  [0, 100.3, 0.2, 100.1],
  [0, 50, 60, 0],
  [1, 50, 0, 0],
  [2, 50, 0, 0],
  [3, 50, 10, 40]
] as const)('a bill of kind %i with %d yuan, %d of them given back, has brought %d', (isfree, realMoney, Expr1, paid) =>
  expect(paidFor({ isfree, realMoney, Expr1 })).toBe(paid)
)
