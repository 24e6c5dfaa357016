/*
 * Checks how moments are sorted into business days when the hour of the day's end changes, and how
 * a range is cut into days, months or years. The clock stands still at 10:00 on 2 March 2026,
 * because periodsOf goes no further than now. The company is reset once for both tests, so the
 * hours set in the first are still there in the second.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { timeOf } from '../clock'
import { company, resetCompany } from '../company'
import { dayOf, dayStart, periodsOf, setDayHour, today } from './periods'

const at = (text: string) => timeOf(text)
beforeAll(() => {
  vi.useFakeTimers({ now: at('2026-03-02 10:00:00') })
  resetCompany()
})
afterAll(() => void vi.useRealTimers())

it('a new hour for the end of the day holds from tomorrow on, and leaves earlier days as they were', () => {
  const shop = company.shops[0]!
  const deed = { shop, operator: company.staff[0]!, at: at('2026-03-02 10:00:00') }
  expect(dayOf(shop, at('2026-03-02 01:00:00'))).toBe('2026-03-02')
  setDayHour(deed, 4)
  // Both calls hold from 2026-03-03. The one pushed last wins, so that day begins at 5, not at 4.
  setDayHour(deed, 5)
  const days = ['2026-03-02 01:00:00', '2026-03-03 04:59:59', '2026-03-03 05:00:00', '2026-03-04 02:00:00']
  expect(days.map(time => dayOf(shop, at(time)))).toEqual(['2026-03-02', '2026-03-02', '2026-03-03', '2026-03-03'])
  // At 01:00 on the 3rd it is still the business day of the 2nd. That day began at midnight by the
  // old hour and ends at 5 by the new one, so it lasts 29 hours.
  expect(today(shop, at('2026-03-03 01:00:00'))).toEqual({
    from: at('2026-03-02 00:00:00'),
    to: at('2026-03-03 05:00:00')
  })
  // the end of a day, 24 o'clock, is the beginning of the next one
  setDayHour({ ...deed, at: at('2026-03-05 09:00:00') }, 24)
  expect(dayStart(shop, '2026-03-06')).toEqual(at('2026-03-06 00:00:00'))
})

it('periods reach from the first day of the books to today', () => {
  const labels = (dt: string, ed: string, rpttype: 0 | 1 | 2) =>
    periodsOf(company.shops[0]!, { dt, ed, rpttype }, at('2026-01-20 09:00:00')).map(({ label }) => label)
  // The 3rd begins at 05:00, after the stopped clock, so it is left out although the range goes
  // on.
  expect(labels('2026-02-28', '2026-03-09', 0)).toEqual(['2026-02-28', '2026-03-01', '2026-03-02'])
  // The books begin on 20 January, so the first month starts there but keeps its label.
  expect(labels('2026-01-01', '2027-01-01', 1)).toEqual(['2026-01', '2026-02', '2026-03'])
  expect(labels('2021-01-01', '2027-01-01', 2)).toEqual(['2026'])
  expect(labels('2026-03-02', '2026-03-01', 0)).toEqual([])
})
