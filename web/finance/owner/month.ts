import type { DaySummary, MonthSummary, OwnerMonth, YearMonth } from '../../../contract'
import { formatDate } from '../../core/dates'
import { roundMoney, summed } from '../../core/money'
import type { Column } from '../../shared/list/columns'
import { cents, firstLines, netTakings, payCents, total, withCommission } from '../sums'
import { tablesOf } from '../tables'

/** What the owner reads of a month. */

/** The tables of a month. */
export const monthOf = (answer: unknown) =>
  tablesOf<OwnerMonth>(answer, 'ds', 'ds1', 'ds2', 'ds3', 'ds4', 'ds5', 'ds6', 'ds7', 'ds8', 'ds9')

/** Amounts together; what a record lacks counts as 0. */
export const sum = (...amounts: (number | undefined)[]) => total(amounts, cents) / 100

/** The month's summary, what was paid in wages, and what is left of it all. */
export function outcomeOf({ ds, ds2 }: OwnerMonth) {
  const summary: Partial<MonthSummary> = ds[0] ?? {}
  const wages = sum(...ds2.map(({ Fine }) => Fine))
  return { summary, wages, profit: netProfit(summary, wages) }
}
/** 实际利润 */
const netProfit = (summary: Partial<MonthSummary>, wages: number) =>
  sum(netTakings(summary), -wages, -sum(summary.mdzc), summary.mdsr)

/** How the two sums of a month come about. */
const profitRule = '实际利润 = 营业实收 - 薪资支出 -采购支出 - 门店支出 + 门店收入'
const takingsRule = '营业实收 = 实收支付 + 会员充值 - 退货退款 - 云仓回本'
export const rules = [takingsRule, profitRule]

/** All figures of a month, by their names. */
export function cardsOf(month: OwnerMonth) {
  const { summary: s, wages, profit } = outcomeOf(month)
  const card = (label: string, value: string | number) => ({ label, value, unit: '元' })
  return [
    card('应收金额', sum(s.ysje, s.min_phrase_money).toFixed(2)),
    card('营业实收', roundMoney(netTakings(s))),
    card('优惠总金额', roundMoney(sum(s.spyh, s.fhyh, s.fwyh, s.jfdx, s.djq, s.hdyh, s.sdyh))),
    card('未收金额', roundMoney(sum(s.gdje, s.mdje))),
    card('会员充值', roundMoney(sum(s.vipczsr) - sum(s.hyjetk))),
    card('退货退款', roundMoney(sum(s.tkje) - sum(s.thje))),
    card('余额支付', sum(s.hyje)),
    card('云仓回本', sum(s.sharemoney)),
    card('实际利润(纯利)', roundMoney(profit)),
    card('薪资支出', wages),
    card('采购支出', '0'),
    card('门店支出', sum(s.mdzc)),
    card('门店收入', sum(s.mdsr))
  ]
}
/** Those that stand over the expenses. */
export const expenseCards = ['应收金额', '优惠总金额', '营业实收', '门店支出', '门店收入', '采购支出', '薪资支出']

export const ringOf = ({ ds: [summary] }: OwnerMonth) => {
  const [phraseMoney, roomMoney, serviceMoney, min_phrase_money] = (
    ['phraseMoney', 'roomMoney', 'serviceMoney', 'min_phrase_money'] as const
  ).map(field => sum(summary?.[field])) as [number, number, number, number]
  return {
    name: '应收金额',
    sum: sum(phraseMoney, roomMoney, serviceMoney, min_phrase_money).toFixed(2),
    slices: [
      { name: '商品费', value: phraseMoney },
      { name: '包间费', value: roomMoney },
      { name: '服务费', value: serviceMoney },
      { name: '差价', value: min_phrase_money }
    ]
  }
}

/** A sum of money in each row, and in the line of totals. */
export const money = <Row extends object>(
  field: keyof Row & string,
  label: string,
  more: Partial<Column<Row>> = {}
): Column<Row> => ({
  field,
  label,
  form: 'money',
  value: row => cents(row[field]) / 100,
  total: true,
  ...more
})

const ofDays: Column<DaySummary>[] = [
  { field: 'dts', label: '时间', width: 104 },
  money('phraseMoney', '应收金额', {
    value: row => sum(row.phraseMoney, row.roomMoney, row.serviceMoney, row.min_phrase_money)
  }),
  money('discount', '会员优惠', { under: '营业优惠' }),
  money('jfdx', '积分抵现', { under: '营业优惠' }),
  money('yhmoney', '手动优惠', { under: '营业优惠' }),
  money('djqyh', '代金券优惠', { under: '营业优惠', width: 88 }),
  money('yxyh', '活动优惠', { under: '营业优惠' }),
  money('mdje', '免单金额', { under: '未收金额' }),
  money('gdje', '挂单金额', { under: '未收金额' }),
  money('tkje', '退货退款', { value: row => sum(row.tkje, -row.thje) }),
  money('xzje', '销账金额'),
  money('sharemoney', '云仓回本'),
  money('realyyje', '营业实收', { value: netTakings, kept: true })
]
/** All of them are seen at once. */
export const dayColumns = ofDays.map(column => ({ width: 84, ...column }))

type YearRow = YearMonth & { bought?: never; profit?: never }
const discountsOf = (row: YearMonth) =>
  sum(
    row.discount,
    row.discountactivity,
    row.discountpoint,
    row.discountroom,
    row.djq,
    row.discountservice,
    row.yhMoney
  )
const profitOf = (row: YearMonth) => sum(netTakings(row), -row.xzzc, -row.mdzc, row.mdsr)
/** Without a line of totals. */
const ofYear = (field: keyof YearRow, label: string, value: (row: YearRow) => number): Column<YearRow> => ({
  field,
  label,
  form: 'money',
  value
})
export const yearColumns = (year: string): Column<YearRow>[] => [
  { field: 'dts', label: `${year}年`, value: ({ dts }) => dts && formatDate('mm月', dts), width: 80 },
  ofYear('yyls', '应收金额', row => sum(row.yyls, row.min_phrase_money)),
  ofYear('discount', '优惠总金额', discountsOf),
  ofYear('realyyje', '营业实收', netTakings),
  ofYear('mdsr', '门店收支', row => sum(row.mdsr, -row.mdzc)),
  ofYear('bought', '采购支出', () => 0),
  ofYear('xzzc', '薪资支出', ({ xzzc }) => xzzc),
  ofYear('profit', '实际利润（纯利）', profitOf)
]

/** What the staff were paid. */
export const staffOf = ({ ds3, ds4 }: OwnerMonth) => withCommission(ds3, firstLines(ds4, 'MasterID'), 'MasterID')
export type PaidStaff = ReturnType<typeof staffOf>[number]
export const paidTogether = (staff: readonly PaidStaff[]) => total(staff, payCents) / 100

/** The entries of the cash book by their days; expenses are negative. */
export function cashRows({ ds9 }: OwnerMonth) {
  const rows = ds9.map(({ Name, dt, CType, Money }) => ({
    name: Name,
    day: Number(/^\d{4}\D\d{1,2}\D(\d{1,2})/.exec(dt)?.[1]),
    money: Number(CType) === 0 ? -sum(Money) : sum(Money)
  }))
  return { rows, total: sum(...rows.map(({ money }) => money)) }
}

/** The first groups of a ranking, in the order of the answer. */
export function firstGroups<Row extends object>(rows: readonly Row[], key: keyof Row, count: number) {
  const first = [...new Set(rows.map(row => row[key]))].slice(0, count)
  return rows.filter(row => first.includes(row[key]))
}

/** 商品毛利率 */
export const margin = (sold: number, cost: number) =>
  sold > 0 ? `${roundMoney(((sold - summed(cost)) / sold) * 100).toFixed(2)}%` : '-100%'
