// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import type { SalaryRow } from '../../../contract'
import { changedWages, salaryRefusal, typedWages } from './wages'

/**
 * The given figures are spread last, so a test names just what differs from the plain row. A row
 * whose Id is undefined has no record to compare with, and changedWages leaves it out.
 */
const row = (Id: number | undefined, figures: Partial<SalaryRow>): SalaryRow => ({
  Id,
  MasterID: 13,
  MasterName: '林晓',
  RoleName: '收银员',
  Aday: 26,
  Dixin: 4500,
  Fullattendance: 0,
  Bonus: 0,
  PerformanceAward: 0,
  Subsidy: 0,
  Socialsecurity: 386.5,
  Accommodation: 0,
  Publiccompensation: 0,
  Fine: 0,
  ...figures
})

it('only rows that differ in value are sent, whole and as numbers', () => {
  const rows = [row(1, {}), row(2, {}), row(3, { Fine: 20 }), row(undefined, {})]
  const typed = Object.fromEntries(rows.flatMap(each => (each.Id ? [[each.Id, typedWages(each)]] : [])))
  expect(changedWages(rows, typed)).toEqual([])
  // Texts are compared by their cents: "4500.00" is 450000 like the record's 4500, and an emptied
  // box is 0 like its Bonus. Row 1 therefore stays out.
  Object.assign(typed[1]!, { Dixin: '4500.00', Bonus: '' })
  Object.assign(typed[2]!, { Bonus: '0.5' })
  // Emptying a box is a change where the record holds 20: 0 cents against 2000, sent as the number
  // 0.
  Object.assign(typed[3]!, { Fine: '' })
  expect(changedWages(rows, typed)).toMatchObject([
    { Id: 2, Dixin: 4500, Bonus: 0.5, Socialsecurity: 386.5 },
    { Id: 3, Fine: 0 }
  ])
})

it.each([
  [{ code: '0', message: '本月已结算', result: '其他原因' }, '本月已结算'],
  [{ code: '0', result: '其他原因' }, '其他原因'],
  ['' as never, '保存失败'],
  [{ code: '-1', result: '没有权限' }, '没有权限'],
  [{ code: '1', result: { status: -1, msg: '本月已结算' } }, '本月已结算'],
  [{ code: '1', result: 0 }, undefined]
])('%o is refused with %s', (answer, reason) => expect(salaryRefusal(answer, '保存失败')).toBe(reason))
