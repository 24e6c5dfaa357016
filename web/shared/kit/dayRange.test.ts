// @vitest-environment happy-dom
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { say } from '../../core/say'
import { endingToday, lastWeek, refusedRange } from './dayRange'

vi.mock('../../core/say', () => ({ say: { error: vi.fn() } }))

// Today is 20 May 2024 for the whole file, so seven days back through today is 2024-05-13 to
// 2024-05-20, the range that each refusal below gives.
beforeAll(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 23, 30) }))
afterAll(() => void vi.useRealTimers())
// One mock serves all cases: a call left in it would fail the next case that expects no message.
beforeEach(() => void vi.mocked(say.error).mockClear())

// 2024 is a leap year, so 1 January to 30 March is 31 + 29 + 29 = 89 days. `both` adds one and
// makes it 90, which is refused; `inclusive` moves the first refused count from 90 to 91.
it.each([
  ['89 days apart', '2024-01-01', '2024-03-30', undefined, false],
  ['90 days apart', '2024-01-01', '2024-03-31', undefined, true],
  ['90 days with both ends', '2024-01-01', '2024-03-30', { both: true }, true],
  ['89 days with both ends', '2024-01-01', '2024-03-29', { both: true }, false],
  ['90 days apart where the limit passes', '2024-01-01', '2024-03-31', { inclusive: true }, false],
  ['91 days apart where the limit passes', '2024-01-01', '2024-04-01', { inclusive: true }, true],
  ['a start that was cleared', '', '2024-03-30', undefined, true],
  ['an end that was cleared', '2024-01-01', '', undefined, false],
  ['no limit', '2020-01-01', '2024-03-30', { limit: 0 }, false]
])('%s', (_, start, end, rule, refused) => {
  expect(refusedRange(start, end, rule)).toEqual(refused ? ['2024-05-13', '2024-05-20'] : undefined)
  if (refused) expect(say.error).toHaveBeenCalledWith('查询时间区间不能超过90天，请重新选择日期。')
  else expect(say.error).not.toHaveBeenCalled()
})

it('leads from the first of two dates to the second, and refuses only there', () => {
  document.body.innerHTML = '<span class="day-range"><input /><input /></span><button></button>'
  const [first, second] = document.querySelectorAll('input')
  const refuse = (start = '2024-01-01') => refusedRange(start, '2024-05-20')
  first!.focus()
  // The array is filled from left to right, so the focus is read after the call has moved it.
  expect([refuse(), document.activeElement]).toEqual(['led on', second])
  expect(say.error).not.toHaveBeenCalled()
  expect(refuse()).toEqual(['2024-05-13', '2024-05-20'])
  // no second date makes up for a first one that is missing
  first!.focus()
  expect(refuse('')).toEqual(['2024-05-13', '2024-05-20'])
  document.querySelector('button')!.focus()
  expect(refuse()).toEqual(['2024-05-13', '2024-05-20'])
})

it.each([
  ['as the page began with it', {}, { start: '2024-05-15', end: '2024-05-22' }],
  ['that somebody has changed', { start: '2024-05-01' }, { start: '2024-05-01', end: '2024-05-20' }]
])('two days later, a range %s', (_, changed, range) => {
  const days = lastWeek()
  const renew = endingToday(days, 'start', 'end')
  Object.assign(days, changed)
  vi.setSystemTime(new Date(2024, 4, 22, 0, 5))
  // Two days have passed: an untouched range moves from 13-20 May to 15-22 May, while a start that
  // is no longer 13 May makes `renew` return early.
  renew()
  expect(days).toEqual(range)
  // The next case takes its `lastWeek` from this clock.
  vi.setSystemTime(new Date(2024, 4, 20, 23, 30))
})
