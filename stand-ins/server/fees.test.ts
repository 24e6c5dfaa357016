/*
 * Pins down the arithmetic of billing by the clock: the minutes that count once pauses are taken
 * out, the fee in started steps, and the wording of a duration.
 */
import { expect, it } from 'vitest'
import { chargedMinutes, durationText, roomFee } from './fees'

const at = (minute: number) => new Date(2027, 0, 1, 12, minute)
const span = (from: number, to?: number) => ({ from: at(from), to: to === undefined ? undefined : at(to) })

// Where pauses 10 to 30 and 20 to 40 overlap, the clock stood for 30 minutes, not 40, so 50 - 30
// leaves 20.
it.each([
  ['an open stretch runs until now', span(0), 50, [], 50],
  ['a pause does not count', span(0), 50, [span(10, 20)], 40],
  ['a hold inside a pause counts once', span(0), 50, [span(10, 30), span(20, 40)], 20],
  ['a pause that still runs stops the clock', span(0), 50, [span(30)], 30],
  ['what stood before or after is not its matter', span(20, 40), 50, [span(0, 25), span(45, 50)], 15]
])('%s', (_name, stretch, until, stops, minutes) => expect(chargedMinutes(stretch, at(until), stops)).toBe(minutes))

it('every started step counts', () => {
  const rule = { hourly: 60, step: 15 } as Parameters<typeof roomFee>[0]
  expect([0, 1, 15, 16].map(minutes => roomFee(rule, minutes))).toEqual([0, 15, 15, 30])
  // 1565 is 1440 + 120 + 5.
  expect([durationText(0), durationText(1565)]).toEqual(['', '1天2小时5分钟'])
})
