/*
 * Checks that `minutesText` splits minutes into days and hours and drops empty parts.
 */
import { expect, it } from 'vitest'
import { minutesText } from './rooms'

it.each([
  [0, ''],
  [59, '59分钟'],
  [61, '1小时1分钟'],
  [1500, '1天1小时'],
  [2880, '2天']
])('%i minutes read "%s"', (minutes, text) => {
  expect(minutesText(minutes)).toBe(text)
})
