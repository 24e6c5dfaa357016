// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { payrollSums, payrollTable } from './payroll'
import type { TypedRow } from './useWages'

/**
 * The given figures come last and replace the defaults. Subsidy is an empty text, which has to
 * count as 0.
 */
const row = (MasterName: string, figures: Partial<TypedRow>): TypedRow => ({
  MasterID: 1,
  MasterName,
  RoleName: '收银员',
  Aday: 26,
  Commission: 0,
  Dixin: 0,
  Fullattendance: 0,
  Bonus: 0,
  PerformanceAward: 0,
  Subsidy: '',
  Socialsecurity: 0,
  Accommodation: 0,
  Publiccompensation: 0,
  Fine: 0,
  ...figures
})

it('the average is rounded to the cent, also of nobody', () => {
  // 301 cents for two people are 150.5 each, rounded to 151.
  expect(payrollSums([row('林晓', { Bonus: '3.01' }), row('顾青', {})]).average).toBe('1.51')
  expect(payrollSums([])).toEqual({ earned: '0', off: '0', net: '0', average: '0.00' })
})

it('what is exported has no empty columns, unless they are wanted', () => {
  // "4500." is a number half typed, and is exported as 4500.
  const rows = [row('林晓', { Dixin: '4500.', Commission: 12.05, Fine: 20 }), row('顾青', { Dixin: 7500 })]
  const { columns, rows: lines } = payrollTable(rows, false)
  expect(columns.map(({ title }) => title).join(' ')).toBe(
    '姓名 角色 出勤 标准底薪 底薪 提成 罚款 应领合计 应扣合计 实发薪资'
  )
  // The first line is 4500 + 12.05 - 20 = 4492.05; the last one also adds the days, 26 + 26.
  expect(lines.map(({ cells }) => cells.join(' '))).toEqual([
    '林晓 收银员 26 4500 4500 12.05 20 4512.05 20 4492.05',
    '顾青 收银员 26 7500 7500 0 0 7500 0 7500',
    '总计  52 12000 12000 12.05 20 12012.05 20 11992.05'
  ])
  // Two fixed columns, twelve candidates and three sums.
  expect(payrollTable(rows, true).columns).toHaveLength(17)
})
