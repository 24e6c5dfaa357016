/*
 * Fixes what the date helpers return for given texts, numbers and `Date` objects, mostly as tables
 * of input and expected text. Reading, writing, stepping and counting run once in each of three
 * time zones and must give the same results there. The later tables cover what is easily broken:
 * ends of months, rounding, empty input and half-typed dates.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import * as dates from './dates'

/**
 * Months count from 0, so this is 5 March, a Tuesday. Several tests share it, so one that moves a
 * date has to work on a copy.
 */
const morning = new Date(2024, 2, 5, 7, 8, 9)

describe.each(['Asia/Shanghai', 'America/New_York', 'UTC'])('on a workstation in %s', zone => {
  beforeEach(() => vi.stubEnv('TZ', zone))
  afterEach(() => vi.unstubAllEnvs())

  // Case matters: `mm` is the month and `MM` the minutes, so YYYY-MM-DD writes 08 from 7:08 and
  // leaves DD standing. Only the first `dd` is replaced.
  it.each([
    ['YYYY-mm-dd HH:MM:SS', '2024-03-05 07:08:09'],
    ['YYYY-mm-dd HH:MM:00', '2024-03-05 07:08:00'],
    ['mm-dd HH:MM', '03-05 07:08'],
    ['YYYY年mm月', '2024年03月'],
    ['Y-m-d H:M:S', '2024-3-5 7:8:9'],
    ['YYYY-MM-DD', '2024-08-DD'],
    ['YY dd dd', '2024 05 dd']
  ])('writes %s as %s', (pattern, text) => expect(dates.formatDate(pattern, '2024/3/5 7:08:09')).toBe(text))

  // The clock time is taken as written: the offset +08:00 shifts nothing, in New York either.
  it.each([
    ['2024-03-05', '2024-03-05 00:00:00'],
    ['2024-3-5 7:08', '2024-03-05 07:08:00'],
    ['2024-03-05T07:08:09.123+08:00', '2024-03-05 07:08:09'],
    ['0001-01-01T00:00:00', '0001-01-01 00:00:00'],
    ['20240305', 'NaN-NaN-NaN NaN:NaN:NaN'],
    [null, 'NaN-NaN-NaN NaN:NaN:NaN']
  ])('reads %s', (text, written) => expect(dates.formatDate('YYYY-mm-dd HH:MM:SS', text)).toBe(written))

  it('steps days, months and years', () => {
    expect(dates.daysFrom('2024-02-27', '2024-03-01')).toEqual(['2024-02-27', '2024-02-28', '2024-02-29', '2024-03-01'])
    expect(dates.monthsFrom('2023-11', '2024-02')).toEqual(['2023-11', '2023-12', '2024-01', '2024-02'])
    expect(dates.yearsFrom('2024', '2026')).toEqual(['2024', '2025', '2026'])
    // A start after the end still gives the start itself, not an empty list.
    expect(dates.yearsFrom('2026', '2024')).toEqual(['2026'])
  })

  // New York loses an hour in March 2024, so its 90 days are one hour short and plain rounding
  // down would give 89. A real 47 hours still count as 1.
  it('counts whole days, also over a change of the clock', () => {
    expect(dates.daysBetween('2024-01-01', '2024-03-31')).toBe(90)
    expect(dates.daysBetween('2024-03-31', '2024-01-01')).toBe(-90)
    expect(dates.daysBetween('2024-01-01 12:00:00', '2024-01-03 11:00:00')).toBe(1)
  })
})

// A day that the target month lacks becomes its last day.
it.each([
  ['2023-01-31', 1, '2023-02-28'],
  ['2024-01-31', 1, '2024-02-29'],
  ['2024-03-31', -1, '2024-02-29'],
  ['2024-11-30', 3, '2025-02-28']
])('%s moved by %i months is %s', (date, months, moved) => expect(dates.addMonth(date, months)).toBe(moved))

it('moves the date it is given by days, and by nothing else', () => {
  const date = new Date(morning)
  expect(dates.addMonth(date, 5)).toBe('2024-08-05')
  expect(date).toEqual(morning)
  // `addDate` changes its argument, so the second call goes on from 28 February; `addMonth` above
  // left it alone.
  expect([dates.addDate(date, -6), dates.addDate(date, -6)]).toEqual(['2024-02-28', '2024-02-22'])
})

// Kind 0 adds a day, 1 a month and 2 a year. Here a missing day runs over, unlike in `addMonth`:
// 31 January plus a month is 31 February, which is 2 March.
it.each([
  ['2024-02-29', 0, '2024-03-01'],
  ['2024-12-01', 1, '2025-01-01'],
  ['2024-01-31', 1, '2024-03-02'],
  ['2024-02-29', 2, '2025-03-01']
] as const)('a range that ends with %s (kind %i) ends before %s', (day, kind, end) =>
  expect(dates.dayAfterRange(day, kind)).toBe(end)
)

const second = 1000
const hour = 3600 * second
// A month counts as 30 days and a year as 365: 400 days leave 35, so one month and 5 days. Begun
// minutes are dropped, and a negative span is empty.
it.each([
  [59 * second, ''],
  [359 * second, '5分钟'],
  [360 * second, '6分钟'],
  [51 * hour + 340 * second, '2天3小时5分钟'],
  [45 * 24 * hour, '1个月15天'],
  [400 * 24 * hour, '1年1个月5天'],
  [-5 * hour, '']
])('a span of %i ms reads "%s"', (span, text) => expect(dates.timeBetween(morning, Number(morning) + span)).toBe(text))

it('reads seconds and milliseconds', () => {
  const written = '2024-03-05 07:08:09 二'
  const pattern = '{y}-{m}-{d} {h}:{i}:{s} {a}'
  // A number is in milliseconds, a text of ten digits in seconds.
  for (const time of [Number(morning), String(Number(morning) / 1000), '2024-03-05 07:08:09'])
    expect(dates.parseTime(time, pattern)).toBe(written)
  expect(dates.parseTime(0)).toBe('')
})

it('turns compact texts into written ones and back', () => {
  expect(dates.fullTime('20240305070809')).toBe('2024-03-05 07:08:09')
  expect(dates.shortDate(20240305070809)).toBe('2024-03-05')
  expect(dates.digitsOf('2024-03-05 07:08:09')).toBe('20240305070809')
  expect([dates.fullTime(0), dates.shortDate(null), dates.digitsOf('')]).toEqual(['', '', ''])
})

// Undefined means not accepted: a day that doesn't exist is refused, not moved on, and so are a
// missing year and two dates run together.
it.each<[string, dates.TypedParts, string | undefined]>([
  ['2027-1-5', 'date', '2027-01-05'],
  ['20270105', 'date', '2027-01-05'],
  ['２０２７年１月５日', 'date', '2027-01-05'],
  ['2028/2/29', 'date', '2028-02-29'],
  ['1-5', 'date', undefined],
  ['2027-2-30', 'date', undefined],
  ['2027-07-312027-08-01', 'date', undefined],
  ['2027-07', 'date', undefined],
  ['2027-7', 'month', '2027-07'],
  ['2027', 'year', '2027'],
  ['18：30', 'time', '18:30:00'],
  ['1830', 'time', '18:30:00'],
  ['8:05:09', 'time', '08:05:09'],
  ['24:00', 'time', undefined],
  ['2027-1-5 18:30', 'datetime', '2027-01-05 18:30:00'],
  ['2027-1-5', 'datetime', undefined],
  ['18:30', 'datetime', undefined]
])('a typed %s is as a %s %s', (text, parts, read) => expect(dates.typedDate(text, parts)).toBe(read))

it('a record of the night is looked for from the day before', () =>
  expect(dates.daysOfRecord('2024-03-01 02:05:00')).toEqual(['2024-02-29', '2024-03-01']))
