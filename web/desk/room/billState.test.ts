// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { ConsumptionBill } from '../../../contract'
import { billState, type BillState } from './billState'

/**
 * Months count from 0, so 4 is May, the day that stopAt writes out.
 */
const now = new Date(2026, 4, 1, 14, 30)
const stopAt = (time: string, isyujiezhang_date = true) => ({
  isyujiezhang: true,
  isyujiezhang_date,
  yujiezhang_date: `2026-05-01 ${time}`
})

// A pre-checkout rules out pausing, yet the paused bill with a stop at 15:30 keeps mayPause,
// because being paused is enough by itself. In the last row the stop lies one second after now and
// still has to count as come, or isStopped would be false.
test.each<[what: string, bill: Partial<ConsumptionBill>, state: Partial<BillState>]>([
  ['runs', {}, { isPaused: false, mayPause: true, hasPreCheckout: false, isStopped: false, awaitsStop: false }],
  ['is paused', { pauseTiming_Minutes: 15 }, { isPaused: true, mayPause: true }],
  ['has a fixed time', { istime: 1 }, { mayPause: false }],
  [
    'is paused, with a pre-checkout time',
    { ...stopAt('15:30:00'), pauseTiming_Minutes: 15 },
    { isPaused: true, mayPause: true }
  ],
  [
    'will stop in an hour',
    stopAt('15:30:00'),
    { mayPause: false, hasPreCheckout: true, isStopped: false, awaitsStop: true }
  ],
  ['stopped by itself', stopAt('14:29:00'), { hasPreCheckout: true, isStopped: true, awaitsStop: false }],
  // its clock may be a second ahead
  ['the server has stopped just now', stopAt('14:30:01', false), { isStopped: true, awaitsStop: false }]
])('a bill that %s', (_what, given, state) => {
  // A running bill without a pre-checkout; the fields of a row are laid over it.
  const bill = { istime: 0, pauseTiming_Minutes: 0, isyujiezhang: false, isyujiezhang_date: false, yujiezhang_date: '' }
  // Only the fields that a row names are compared, so the others may have any value.
  expect(billState({ ...bill, ...given } as ConsumptionBill, now)).toMatchObject(state)
})
