type DateInput = Date | number | string | null | undefined

/** What the end of a report range is counted in. */
export type RangeKind = 0 | 1 | 2

const minute = 60_000
const hour = 60 * minute
const day = 24 * hour

const written = /^(\d{4})(?:[-/](\d{1,2}))?(?:[-/](\d{1,2}))?(?:[ T](\d{1,2}):(\d{1,2})(?::(\d{1,2})[\d.:Z+-]*)?)?$/

/** Reads a date as the workstation's clock shows it; a text keeps its own digits, whatever zone it names. */
export function readDate(value: DateInput): Date {
  if (value instanceof Date || typeof value === 'number') return new Date(value)
  const parts = written.exec(value?.trim() ?? '')
  if (!parts) return new Date(NaN)
  const [year, month = 1, date = 1, hours = 0, minutes = 0, seconds = 0] = parts
    .slice(1)
    .map(part => (part === undefined ? undefined : Number(part)))
  const read = new Date(2000, 0, 1, hours, minutes, seconds)
  // the constructor takes a year below 100 for one of the last century
  read.setFullYear(year!, month - 1, date)
  return read
}

/** What a box takes: a year, a month, a day, a time of day, or a day with its time. */
export type TypedParts = 'year' | 'month' | 'date' | 'time' | 'datetime'

export const twoDigits = (part: string | number) => String(part).padStart(2, '0')

/** "18:30" and "1830" are whole; seconds may follow. */
function typedTime(text: string): string | undefined {
  const found = /^(\d{1,2}):?(\d{2})(?::?(\d{2}))?$/.exec(text)
  const [hours = '', minutes = '', seconds = '00'] = found?.slice(1) ?? []
  if (!found || Number(hours) > 23 || Number(minutes) > 59 || Number(seconds) > 59) return undefined
  return [hours, minutes, seconds].map(twoDigits).join(':')
}

function typedDay(text: string, count: number): string | undefined {
  const found =
    /^(\d{4})(?:(\d{2})(\d{2})?)?$/.exec(text)?.slice(1).filter(Boolean) ?? text.split(/[-/.年月日]/).filter(Boolean)
  if (found.length !== count || !/^\d{4}$/.test(found[0]!) || !found.every(part => /^\d+$/.test(part))) return undefined
  const written = found.map(twoDigits).join('-')
  // February 30 would be a day of March
  return formatDate('YYYY-mm-dd', written).startsWith(written) ? written : undefined
}

/**
 * What somebody has typed, as dates are written ("2027-01-05 18:30:00"). Undefined for what can't be read in full:
 * nobody guesses the year of "1-5".
 */
export function typedDate(text: string, parts: TypedParts): string | undefined {
  // an input method for Chinese writes digits and colons in its own way
  const [day = '', time = '', ...more] = text.normalize('NFKC').trim().split(/\s+/)
  if (parts === 'time') return time ? undefined : typedTime(day)
  if (parts !== 'datetime') return time ? undefined : typedDay(day, { year: 1, month: 2, date: 3 }[parts])
  const read = [typedDay(day, 3), typedTime(time)]
  return more.length || read.includes(undefined) ? undefined : read.join(' ')
}

/** Fills the first run of each of "Y", "m", "d", "H", "M", "S"; "mm" is the month, "MM" the minute. */
export function formatDate(pattern: string, value: DateInput): string {
  const date = readDate(value)
  const fields = {
    Y: date.getFullYear(),
    m: date.getMonth() + 1,
    d: date.getDate(),
    H: date.getHours(),
    M: date.getMinutes(),
    S: date.getSeconds()
  }
  return Object.entries(fields).reduce(
    (text, [letter, field]) =>
      text.replace(new RegExp(`${letter}+`), run => (isNaN(field) ? 'NaN' : String(field).padStart(run.length, '0'))),
    pattern
  )
}

/** Fills "{y}", "{m}", "{d}", "{h}", "{i}", "{s}" and the weekday "{a}". Ten digits alone are seconds. */
export function parseTime(value: DateInput, pattern = '{y}-{m}-{d} {h}:{i}:{s}'): string {
  if (!value) return ''
  const digits = value instanceof Date ? '' : /^\d+$/.exec(String(value))?.[0]
  const date = digits ? new Date(Number(digits) * (digits.length === 10 ? 1000 : 1)) : readDate(value)
  const fields: Record<string, number> = {
    y: date.getFullYear(),
    m: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    i: date.getMinutes(),
    s: date.getSeconds()
  }
  return pattern.replace(/\{([ymdhisa])\}/g, (_, name: string) =>
    name === 'a' ? ('日一二三四五六'[date.getDay()] ?? '') : twoDigits(fields[name]!)
  )
}

/** The span between two times in words, without seconds: nothing under a minute. */
export function timeBetween(start: DateInput, end: DateInput): string {
  const span = Number(readDate(end)) - Number(readDate(start))
  const days = Math.floor(span / day)
  const named: [number, string][] = [
    [Math.floor(days / 365), '年'],
    [Math.floor((days % 365) / 30), '个月'],
    [(days % 365) % 30, '天'],
    [Math.floor((span % day) / hour), '小时'],
    [Math.floor((span % hour) / minute), '分钟']
  ]
  return named.map(([count, unit]) => (count >= 1 ? count + unit : '')).join('')
}

/** Moves the given date itself, and gives its new day. */
export function addDate(date: Date, days: number): string {
  date.setDate(date.getDate() + days)
  return formatDate('YYYY-mm-dd', date)
}

/** The same day in another month, or that month's last day where it is shorter. */
export function addMonth(value: DateInput, months: number): string {
  const date = readDate(value)
  const target = new Date(date.getFullYear(), date.getMonth() + months, 1)
  const length = new Date(target.getFullYear(), target.getMonth() + 1, 0).getDate()
  target.setDate(Math.min(date.getDate(), length))
  return parseTime(target, '{y}-{m}-{d}')
}

/** January 1 of another year. */
const addYear = (value: DateInput, years: number) => `${readDate(value).getFullYear() + years}-01-01`

/** Whole days from one date to the other; negative when the second is earlier. */
export function daysBetween(start: DateInput, end: DateInput): number {
  const from = readDate(start)
  const to = readDate(end)
  // days of 23 and 25 hours count as days
  const shift = (from.getTimezoneOffset() - to.getTimezoneOffset()) * minute
  return Math.trunc((Number(to) - Number(from) + shift) / day)
}

/** The first day after a range that ends with this day, month or year. */
export function dayAfterRange(value: DateInput, kind: RangeKind): string {
  const date = readDate(value)
  if (kind === 0) date.setDate(date.getDate() + 1)
  else if (kind === 1) date.setMonth(date.getMonth() + 1)
  else date.setFullYear(date.getFullYear() + 1)
  return formatDate('YYYY-mm-dd', date)
}

/** The days through which a record is found again: a shop whose day ends after midnight may count it to the one before. */
export function daysOfRecord(time: DateInput): [first: string, last: string] {
  const date = readDate(time)
  const last = formatDate('YYYY-mm-dd', date)
  return [addDate(date, -1), last]
}

function axis(start: string, end: string, pattern: string, after: (date: Date) => string): string[] {
  const list = [start]
  const last = readDate(end)
  let next = readDate(after(readDate(start)))
  while (next <= last) {
    list.push(formatDate(pattern, next))
    next = readDate(after(next))
  }
  return list
}

/** The days from the first through the last. */
export const daysFrom = (start: string, end: string) => axis(start, end, 'YYYY-mm-dd', date => addDate(date, 1))

/** The months from the first through the last. */
export const monthsFrom = (start: string, end: string) => axis(start, end, 'YYYY-mm', date => addMonth(date, 1))

/** The years from the first through the last. */
export const yearsFrom = (start: string, end: string) => axis(start, end, 'YYYY', date => addYear(date, 1))

type Compact = string | number | null | undefined

/** 14 digits as "yyyy-MM-dd HH:mm:ss". */
export const fullTime = (digits: Compact) =>
  digits ? String(digits).replace(/^(.{4})(.{2})(.{2})(.{2})(.{2})/, '$1-$2-$3 $4:$5:') : ''

/** 8 or more digits as "yyyy-MM-dd". */
export const shortDate = (digits: Compact) =>
  digits ? String(digits).replace(/^(.{4})(.{2})(.{2}).*$/, '$1-$2-$3') : ''

/** A written date and time as digits alone. */
export const digitsOf = (text: Compact) => (text ? String(text).replace(/[-: ]/g, '') : '')
