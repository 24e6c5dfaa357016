/*
 * Checks how an activity's times are shown, opened for typing, saved again and refused. The fault
 * cases are laid over typedTimes(), which holds for ever and has no ranges of its own, so each row
 * names just what it changes.
 */
import { expect, it } from 'vitest'
import { noTimes } from '../../../contract'
import { textOf } from '../../shared/form/wrong'
import { timeRangeText, timesFault, typedTimes, validityText, validityToSave, type TypedTimes } from './times'

const range = (start: number, end: number) => ({ isOn: true, start, end })
const off = noTimes()

// With hours on, each side ends in a space of its own, which is why two stand before "~" and one
// at the end.
it.each([
  [{ ...off }, '未设置'],
  [{ ...off, days: range(5, 5) }, '5日 ~ 5日'],
  [{ days: range(1, 15), hours: range(8, 22) }, '1日8点  ~ 15日22点 ']
])('the time range of %j', (rule, text) => expect(timeRangeText(rule)).toBe(text))

it('the validity in the server’s forms of a date', () => {
  const dates = { StartTime: '2027-01-05T00:00:00', EndTime: '2027/2/1' }
  expect(validityText({ OverTime: 0, ...dates })).toBe('2027-01-05 ~ 2027-02-01')
  // The dates are still there, but OverTime 1 outweighs them.
  expect(validityText({ OverTime: 1, ...dates })).toBe('永久有效')
})

it('dates are picked as days, and go back as they came where nobody picked others', () => {
  const stored = { OverTime: 0 as const, StartTime: '2027/1/5 0:00:00', EndTime: '2027-02-01T00:00:00' }
  const typed = typedTimes(stored)
  expect(typed).toMatchObject({ StartTime: '2027-01-05', EndTime: '2027-02-01' })
  // Saving compares the picked day with the day of the stored text; where they agree, '2027/1/5
  // 0:00:00' goes back letter for letter.
  expect(validityToSave(typed, stored)).toEqual(stored)
  expect(validityToSave({ ...typed, EndTime: '2027-03-01' }, stored)).toEqual({ ...stored, EndTime: '2027-03-01' })
})

const between = (StartTime: string, EndTime: string) => ({ OverTime: '0' as const, StartTime, EndTime })
// Dates count just with OverTime '0', so a lone StartTime passes in a row that leaves it at '1'.
// The same day twice is a valid range, and a turned range is ignored while it is off.
it.each<[Partial<TypedTimes>, string | undefined]>([
  [between('2027-01-05', ''), '自定义时间不能为空!'],
  [between('2027-01-05', null as unknown as string), '自定义时间不能为空!'],
  [between('2027-01-05', '2027-01-04'), '结束日期不能大于开始日期!'],
  [between('2027-01-05', '2027-01-05'), undefined],
  [{ StartTime: '2027-01-05' }, undefined],
  [{ days: range(25, 5) }, '结束日期不能大于开始日期!'],
  [{ hours: range(9, 8) }, '结束时间不能大于开始时间!'],
  [{ days: { isOn: false, start: 25, end: 5 } }, undefined]
])('times %j: %s', (typed, fault) => expect(textOf(timesFault({ ...typedTimes(), ...typed }))).toBe(fault))
