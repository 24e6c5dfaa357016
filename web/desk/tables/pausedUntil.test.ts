/*
 * Checks where a pause starts counting, with a fixed clock in place of the real one.
 */
import { expect, it } from 'vitest'
import { resumeTime } from './pausedUntil'

/**
 * Months count from 0: this is 31 January, so 15 minutes more end in February.
 */
const now = new Date(2027, 0, 31, 23, 50, 5)

it.each([
  ['a new pause counts from now, also into the next month', 0, 15, '', '2027-02-01 00:05:05'],
  ['a running one from its own end', 0, 20, '2027-01-31 18:40:00', '2027-01-31 19:00:00'],
  ['and it may have ended days ago', 24, 59, '2027-01-29 18:40:00', '2027-01-30 19:39:00']
])('%s', (_what, hours, minutes, running, until) => {
  expect(resumeTime(hours, minutes, running, now)).toBe(until)
})
