/*
 * Checks the text and the state shown for a deposit's term together, row by row.
 */
import { expect, it } from 'vitest'
import { leftText, stateOf } from './state'

// Without a date, 0 days left isn't due; with one, it is, and that outranks even state 2.
it.each([
  [null, 0, 0, '无期限', 0],
  [null, 0, 2, '无期限', 2],
  ['', 0, 0, '无期限', 0],
  ['2026-05-09', 3, 0, '3天', 0],
  ['2026-05-06', 0, 0, '已过期', 1],
  ['2026-05-05', -1, 1, '已过期', 1],
  ['2026-05-05', -1, 2, '已过期', 1]
] as const)(
  'goods until %s with %i days left, in state %i, read "%s"',
  (expiredate, realleftday, state, text, shown) => {
    expect([leftText({ expiredate, realleftday }), stateOf({ expiredate, realleftday, state })]).toEqual([text, shown])
  }
)
