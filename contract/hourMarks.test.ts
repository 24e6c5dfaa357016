import { expect, it } from 'vitest'
import { hourMark, hourOf } from './hourMarks'

it.each([
  ['0点', 0],
  ['23 点', 23],
  ['次日0点', 24],
  ['次日23 点', 47],
  ['次日 1点', 25],
  // a server may leave the word out
  [7 as never, 7]
])('%s is hour %i', (mark, hour) => {
  expect(hourOf(mark)).toBe(hour)
  expect(hourOf(hourMark(hour))).toBe(hour)
})
