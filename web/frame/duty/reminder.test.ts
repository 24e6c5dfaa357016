/*
 * Checks the pure helpers behind the daily duty setting against tables of clock times: how long to
 * wait for a reminder, which end times are refused, which quarters are offered, and how staff are
 * grouped. Each case hands in its own moment or strings, so no clock is faked.
 */
import { expect, test } from 'vitest'
import { quarters, untilReminder, wrongTimes } from './reminder'
import { byRole } from './staff'

const minutes = (text: string) => Number(text.slice(0, 2)) * 60 + Number(text.slice(3))

test.each([
  ['08:00', '09:00', '15', 45],
  ['08:45', '09:00', '15', 0],
  ['08:50', '09:00', '15', 0],
  ['09:00', '09:00', '15', 0],
  ['10:00', '09:00', '15', 23 * 60],
  ['10:00', '', '15', undefined],
  ['10:00', '9:00', '15', undefined],
  ['08:00', '09:00', '', undefined]
])('armed at %s for a duty at "%s", "%s" minutes ahead', (now, start, advance, wait) => {
  // The whole time goes in as minutes, which Date carries over into hours: 600 becomes 10:00.
  const at = new Date(2026, 4, 12, 0, minutes(now))
  // A start that has passed gets no advance: 10:00 for 09:00 is a gap of -60 minutes, plus a day
  // 1380.
  expect(untilReminder(start, advance, at)).toBe(wait === undefined ? undefined : wait * 60_000)
})

// Times compare as strings, so "26:00" comes after "10:00" and passes as the next day.
test.each([
  ['10:00', '09:30', '值班开始时间不能大余结束时间,请重新设置'],
  ['10:00', '10:00', '值班开始时间和结束时间不能相同,请重新设置'],
  ['10:00', '26:00', undefined],
  ['10:00', '', undefined]
])('a duty from %s to "%s"', (start, end, problem) => expect(wrongTimes(start, end)).toBe(problem))

test('a duty may end on the next day', () => {
  // From 0.5 to 48 there are 47.5 hours of 4 quarters, and one more for the closing end: 191.
  const ends = quarters(0.5, 48)
  expect([ends[0], ends[1], ends.at(-1), ends.length]).toEqual(['00:30', '00:45', '48:00', 191])
})

test('staff are chosen in groups of one role, in the order of the answer', () => {
  const staff = [3, 1, 3, 2].map((RoleId, index) => ({
    Id: index,
    MasterName: `${index}`,
    RoleId,
    RoleName: `${RoleId}`
  }))
  expect(byRole(staff).map(group => group.map(({ Id }) => Id))).toEqual([[0, 2], [1], [3]])
})
