/*
 * Pins how days fold into hours, where the two text functions differ on blank input, and how a
 * time rolls over.
 */
import { expect, test } from 'vitest'
import { returnHours, spanText, timeAfter } from './durations'

test.each([
  ['1天2小时5分钟', '26小时5分钟'],
  ['3天15分钟', '72小时15分钟'],
  ['2天', '48小时'],
  ['10天1小时', '241小时'],
  ['45分钟', '45分钟']
])('%s is shown as %s', (text, shown) => {
  expect([returnHours(text), spanText(text)]).toEqual([shown, shown])
})

test('no time at all is shown for a bill only', () => {
  expect([returnHours(''), returnHours(null), spanText('')]).toEqual(['0分钟', '0分钟', ''])
})

test('times pass midnight and the end of a month', () => {
  // Month 0 is January: 24:15 after 23:50:05 on the 31st is 00:05:05 on 2 February.
  expect(timeAfter(new Date(2027, 0, 31, 23, 50, 5), 24, 15)).toBe('2027-02-02 00:05:05')
})
