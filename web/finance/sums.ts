import type { CommissionSums, Takings, WageFigures } from '../../contract'

/** What the pages of the finance area reckon with: whole cents inside, yuan only where something is read or shown. */

/** What a field holds, in cents; a text counts as far as it is a number. */
export const cents = (value: unknown) => Math.round((Number.parseFloat(String(value ?? '')) || 0) * 100)

/** Cents as yuan without trailing zeros: "12", "12.3", "-0.05". */
export const formatCents = (amount: number) => String(amount / 100)
export const money = (value: unknown) => formatCents(cents(value))

/** 营业实收 */
export const netTakings = ({ realyyje, vipczsr, tkje, thje, sharemoney }: Partial<Takings>) =>
  (cents(realyyje) + cents(vipczsr) - (cents(tkje) - cents(thje)) - cents(sharemoney)) / 100

/** What somebody, or a whole shop, is paid; `Commission` comes from the lines beside the wages. */
interface Wages extends Record<keyof WageFigures, number | string> {
  Commission: number
}

/** 应领薪资 and 应扣薪资 */
export const earnings = [
  ['Dixin', '底薪'],
  ['Commission', '提成'],
  ['Fullattendance', '全勤'],
  ['Bonus', '奖金'],
  ['PerformanceAward', '业绩奖'],
  ['Subsidy', '补贴']
] as const
export const deductions = [
  ['Socialsecurity', '社保'],
  ['Accommodation', '住宿'],
  ['Publiccompensation', '公赔'],
  ['Fine', '罚款']
] as const
/** What can be changed by hand. */
export const wageFields = [...earnings, ...deductions].flatMap(([field]) => (field === 'Commission' ? [] : [field]))

const sumOf = (fields: readonly (readonly [keyof Wages, string])[]) => (row: Wages) =>
  fields.reduce((sum, [field]) => sum + cents(row[field]), 0)
export const earnCents = sumOf(earnings)
export const deductCents = sumOf(deductions)
export const payCents = (row: Wages) => earnCents(row) - deductCents(row)

export const total = <Row>(rows: readonly Row[], amount: (row: Row) => number) =>
  rows.reduce((sum, row) => sum + amount(row), 0)

/** The rows with what was earned beside them, by person or by month. */
export function withCommission<Row extends object, Key extends keyof Row>(
  rows: readonly Row[],
  lines: readonly (Partial<CommissionSums> & Pick<Row, Key>)[],
  key: Key
): (Row & { Commission: number })[] {
  const earned = new Map<string, number>()
  for (const line of lines) {
    const whose = String(line[key])
    earned.set(whose, (earned.get(whose) ?? 0) + cents(line.CommisstionMoney) + cents(line.Ygmoney))
  }
  return rows.map(row => ({ ...row, Commission: (earned.get(String(row[key])) ?? 0) / 100 }))
}

/** The first line of each person or month: the reports count no other one. */
export const firstLines = <Line extends object>(lines: readonly Line[], key: keyof Line) => [
  ...new Map(lines.toReversed().map(line => [String(line[key]), line])).values()
]
