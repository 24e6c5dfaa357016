// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ReportAsk } from '../../../contract'
import { addDate } from '../../core/dates'
import { askedBy, ownRange } from './range'

/**
 * `vi.mock` is moved above the imports, so the spies its factory uses must be created by
 * `vi.hoisted` to exist by then.
 */
const said = vi.hoisted(() => ({ error: vi.fn(), failure: vi.fn() }))
vi.mock('../../core/say', () => ({ say: said }))
import { useReport } from './useReport'

const range = {
  sdt: '2026-12-31',
  edt: '2027-01-01',
  smonth: '2026-11',
  emonth: '2027-02',
  syear: '2021',
  eyear: '2026'
}
// `ed` is the first day after the range: the month 2027-02 gives 2027-03-01, and the year 2026
// gives 2027-01-01.
it.each([
  [0, { dt: '2026-12-31', ed: '2027-01-02' }],
  [1, { dt: '2026-11-01', ed: '2027-03-01' }],
  [2, { dt: '2021-01-01', ed: '2027-01-01' }]
] as const)('a range of kind %i reaches through its last period', (kind, days) => {
  expect(askedBy(range, kind)).toEqual({ ...days, rpttype: kind })
})

/**
 * The answer repeats the name it was asked by, so `report.result` shows which filters reached the
 * server.
 */
const load = vi.fn(async (_asked: ReportAsk, filters: { name: string }) => ({
  code: '1' as const,
  result: filters.name
}))
/**
 * One row with a count of 41 shows that the total comes from `recordcount`, not from the rows at
 * hand.
 */
const details = vi.fn(async () => ({ code: '1' as const, result: { realdata: [{ Id: 1 }], recordcount: 41 } }))
/**
 * A timer fires only after the waiting promise callbacks have run, so by then the mocked answers
 * have arrived.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))
beforeEach(() => void vi.clearAllMocks())
// The New Year test fakes the clock; left so, `settled` would wait forever in a test after it.
afterEach(() => void vi.useRealTimers())

it('a query asks for the overview and the first page of the details, or only for what is shown', async () => {
  const plan = { filters: { name: ' 茶 ' }, days: 'any', range: ownRange(), load, details } as const
  const report = useReport(plan)
  // Without `lazy` a report asks as soon as it is created.
  await settled()
  expect(report.result).toBe('茶')
  // The filter goes out trimmed, with page 1 and 20 rows to a page.
  expect(details).toHaveBeenCalledWith(expect.anything(), { name: '茶' }, 1, 20)
  await report.details.turn(3)
  expect([report.details.page, report.details.total]).toEqual([3, 41])
  await report.query()
  expect(report.details.page).toBe(1)

  vi.clearAllMocks()
  // With `apart` a query asks only for the open tab, and `lazy` keeps the first automatic question
  // out of the counts.
  const apart = useReport({ ...plan, apart: true, lazy: true })
  apart.tab = 'details'
  await apart.query()
  expect([load.mock.calls.length, details.mock.calls.length]).toEqual([0, 1])
})

it('days that are too many are set back, and asked by again or not', async () => {
  const today = addDate(new Date(), 0)
  // A start 89 days back is just refused, while 88 days back, further down, still passes.
  const long = () => ({ ...ownRange(), sdt: addDate(new Date(), -89) })
  const plan = { filters: { name: '茶' }, load, lazy: true }
  // `back` says how many days before today the new start lies, and "nothing" leaves the next
  // question to the user.
  const report = useReport({ ...plan, days: { back: 6, then: 'nothing' }, range: long() })
  await report.query()
  expect(said.error).toHaveBeenCalledWith('查询时间区间不能超过90天，请重新选择日期。')
  expect(report.range).toMatchObject({ sdt: addDate(new Date(), -6), edt: today })
  expect(load).not.toHaveBeenCalled()

  // Without `then` the same query goes on at once with the days that were set back.
  await useReport({ ...plan, days: { back: 7 }, range: long() }).query()
  expect(load.mock.lastCall![0]).toMatchObject({ dt: addDate(new Date(), -7) })

  const longest = useReport({ ...plan, days: {}, range: { ...ownRange(), sdt: addDate(new Date(), -88) } })
  const months = useReport({ ...plan, days: {}, range: long() })
  // The limit concerns days only, so the long days in this range do not matter while it is asked
  // by months.
  months.kind = 1
  said.error.mockClear()
  await Promise.all([longest.query(), months.query()])
  expect(said.error).not.toHaveBeenCalled()
})

// Even "any" for the days does not lift the check of the order of the two ends.
it('a range that ends before it begins is said, and nothing is asked by it', async () => {
  const report = useReport({
    filters: { name: '' },
    days: 'any',
    range: { ...range, emonth: '2026-10' },
    load,
    lazy: true
  })
  // Only the months are reversed here, so the kind must be switched for the check to meet them.
  report.kind = 1
  await report.query()
  expect(said.error).toHaveBeenCalledWith('结束日期早于开始日期，请重新选择日期')
  expect(load).not.toHaveBeenCalled()
})

it('a refusal is said, and what was found stays', async () => {
  const report = useReport({ filters: { name: '茶' }, days: 'any', load })
  await settled()
  // This answer serves the next call alone; afterwards the mock answers as before.
  load.mockResolvedValueOnce({ code: '0', result: '没有权限' } as never)
  await report.query()
  expect(said.error).toHaveBeenCalledWith('没有权限')
  expect(report.result).toBe('茶')
})

it('an answer keeps what it was asked by', async () => {
  const own = ownRange()
  const report = useReport({ filters: { name: '茶' }, days: 'any', range: own, load, details })
  await settled()
  // Read out before the range is changed, so the expectation holds even if the report works on
  // this very object.
  const { sdt } = own
  Object.assign(report, { kind: 1 })
  report.filters.name = '点心'
  report.range.sdt = '2020-01-01'
  load.mockResolvedValueOnce({ code: '0', result: '没有权限' } as never)
  details.mockResolvedValueOnce({ code: '0', result: '没有权限' } as never)
  await report.query()
  const first = { kind: 0, filters: { name: '茶' }, range: { sdt } }
  // Both questions were refused, so `asked` still describes the rows on the screen and not the
  // fields that were edited meanwhile.
  expect([report.asked, report.details.asked]).toMatchObject([first, first])
  // what nobody can read leaves the rows as they were too
  details.mockResolvedValueOnce({ code: '1', result: null } as never)
  await report.details.turn(2)
  expect(report.details.asked).toMatchObject(first)
  // the next page is asked for by the fields as they stand
  await report.details.turn(2)
  // Turning a page asks for the details alone, so the overview keeps its first question while the
  // details move on to the new one.
  expect([report.asked, report.details.asked]).toMatchObject([first, { kind: 1, filters: { name: '点心' } }])
  // but to read a page anew is no new question
  report.filters.name = '水果'
  // A reload takes the filters and the page of the last answered question: "点心" on page 2, not the
  // "水果" just typed.
  await report.details.reload()
  expect(details).toHaveBeenLastCalledWith(expect.anything(), { name: '点心' }, 2, 20)
})

it('a report may be its details alone, and turn their pages over any range', async () => {
  // Without `load` there is no overview, and the report opens on its details.
  const plan = { filters: {}, details, range: ownRange() }
  const report = useReport({ ...plan, days: { turnsFreely: true } })
  await settled()
  expect([report.tab, report.details.rows.length]).toEqual(['details', 1])
  const long = (report.range.sdt = addDate(new Date(), -200))
  await report.details.turn(2)
  // `turnsFreely` lifts the limit for turning pages only; the query after it sets the start back
  // to 7 days before today, the default.
  expect(details.mock.lastCall).toMatchObject([{ dt: long }, {}, 2, 20])
  await report.query()
  expect(details.mock.lastCall).toMatchObject([{ dt: addDate(new Date(), -7) }, {}, 1, 20])

  // but over none that ends before it begins
  details.mockClear()
  report.range.edt = long
  await report.details.turn(2)
  expect(said.error).toHaveBeenLastCalledWith('结束日期早于开始日期，请重新选择日期')
  expect(details).not.toHaveBeenCalled()
})

// After the days are set back, page 3 may no longer hold the same rows: "first" returns to page 1,
// while "same" asks for page 3 of the new days.
it.each([
  ['first', 1],
  ['same', 3]
] as const)('a page over too many days becomes the %s one of the days that are set back', async (then, page) => {
  const report = useReport({ filters: {}, details, range: ownRange(), days: { then } })
  await settled()
  report.range.sdt = addDate(new Date(), -200)
  await report.details.turn(3)
  expect(details.mock.lastCall).toMatchObject([{ dt: addDate(new Date(), -7) }, {}, page, 20])
})

it('a report that is open over New Year goes on in days, months and years, but for what somebody chose', async () => {
  // Months count from 0 here, so 11 is December; the clock stands ten minutes before New Year.
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 50) })
  const report = useReport({ filters: { name: '' }, days: 'any', load, lazy: true, range: ownRange() })
  // One changed end holds its whole pair: `eyear` stays at 2026 too, while the untouched days and
  // months move on.
  report.range.syear = '2020'
  vi.setSystemTime(new Date(2027, 0, 1, 0, 10))
  await report.query()
  expect(report.range).toEqual({
    sdt: '2026-12-25',
    edt: '2027-01-01',
    smonth: '2027-01',
    emonth: '2027-12',
    syear: '2020',
    eyear: '2026'
  })
})
