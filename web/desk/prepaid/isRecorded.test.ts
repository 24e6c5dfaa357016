/*
 * Checks when a payment counts as recorded, by comparing a bill's payments before and after.
 */
import { expect, it } from 'vitest'
import { isRecorded } from './isRecorded'

const paid = (paymoney: number, MasterName = '顾青') => ({ paytypeid: 0 as const, paymoney, MasterName })
const first = paid(100)

// One payment of 100 is there before. If 沈遥 adds another, two are left instead of one, but 顾青
// still has one, so the answer stays open: undefined.
it.each([
  ['nothing has come', [], false],
  ['it is there', [paid(100)], true],
  ['another desk has given it back', [paid(100), paid(-100, '沈遥')], false],
  ['another desk has taken as much', [paid(100, '沈遥')], undefined],
  ['both have', [paid(100, '沈遥'), paid(100)], true],
  ['another desk has taken as much and given that back', [paid(100, '沈遥'), paid(100), paid(-100, '沈遥')], true]
])('100 yuan in cash: %s', (_what, since, isThere) => {
  expect(isRecorded([first, ...since], [first], { paytype: '0', money: 100 }, '顾青')).toBe(isThere)
})

it('money that is given back is found as well', () => {
  // Counted for -100, what is left rises from -1 to 0, and 顾青 has one such payment more.
  expect(isRecorded([first, paid(-100)], [first], { paytype: '0', money: -100 }, '顾青')).toBe(true)
})
