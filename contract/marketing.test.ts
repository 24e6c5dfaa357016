/*
 * Pins both stored forms of an activity's times: the exact text from `writeTimes`, and the way
 * back from text or flat fields to an equal rule.
 */
import { expect, it } from 'vitest'
import { flatTimes, noTimes, readTimes, timesOfFlat, writeTimes, type TimeRule } from './marketing'

/**
 * Days rest at 1 and hours at 0, just what reading gives a range that is off, so rules built on
 * this survive a round trip.
 */
const off = noTimes()
it.each<[name: string, rule: TimeRule, text: string]>([
  [
    'from the 1st to the 15th on weekends',
    { days: { isOn: true, start: 1, end: 15 }, hours: off.hours, weekdays: [7, 6] },
    '[{"timeType":true,"start":1,"end":15},{"timeType":false,"start":0,"end":0},{"timeType":false,"start":"6,7","end":0}]'
  ],
  [
    'ranges that are chosen and not on',
    { days: { isOn: false, start: 3, end: 9 }, hours: { isOn: false, start: 8, end: 22 }, weekdays: [] },
    '[{"timeType":false,"start":0,"end":0},{"timeType":false,"start":0,"end":0},{"timeType":false,"start":"","end":0}]'
  ]
])('times are written as the server keeps them: %s', (_name, rule, text) => {
  // Compares characters, so key order counts too.
  expect(writeTimes(rule)).toBe(text)
})

// At the end, '{' fails to parse, while '[]' and 'null' parse but throw when taken apart;
// `readTimes` catches all three.
it('both forms are read as they were written', () => {
  const rule: TimeRule = { ...off, hours: { isOn: true, start: 0, end: 23 }, weekdays: [1, 3] }
  expect(readTimes(writeTimes(rule))).toEqual(rule)
  expect(timesOfFlat(flatTimes(rule))).toEqual(rule)
  expect(flatTimes(rule)).toMatchObject({ ActTime1: false, Start1: 0, End1: 0, Start3: '1,3', End3: '1,3' })
  expect(timesOfFlat({ ...flatTimes(rule), ActTime2: 'True' as never }).hours.isOn).toBe(true)
  expect([readTimes('[]'), readTimes('{'), readTimes('null')]).toEqual([undefined, undefined, undefined])
})
