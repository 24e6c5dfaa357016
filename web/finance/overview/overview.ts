/*
 * Turns the answer for a range of months into five cards of text and six charts. Cards and charts
 * take the wages from the same join of pay rows and commission lines, so both rest on one
 * calculation. The monthly bars run over the list of months and not over the rows, which keeps
 * bars and period labels equal in length and order.
 */
import type { FinanceOverview } from '../../../contract'
import { namedPie, periodBars, type Chart } from '../../core/chartKinds'
import { monthsFrom } from '../../core/dates'
import type { Sum } from '../../shared/report/SumCards.vue'
import { cents, deductions, earnings, firstLines, money, netTakings, payCents, total, withCommission } from '../sums'

/** The first and the last month of a range, as "YYYY-MM". */
interface Months {
  first: string
  last: string
}

/** What was paid in each month. */
const wagesOf = (ds: FinanceOverview['ds'], ds1: FinanceOverview['ds1']) =>
  withCommission(ds, firstLines(ds1, 'dt'), 'dt')

/** The five cards over a range of months. */
export function cardsOf({ ds, ds1, ds2: [sums] }: FinanceOverview): Sum[] {
  // Added in cents over all months and divided once at the end: adding yuan as doubles would leave
  // traces, as 0.1 + 0.2 does.
  const wages = total(wagesOf(ds, ds1), payCents) / 100
  return [
    {
      label: '营业实收',
      value: `￥${netTakings(sums ?? {})}`,
      tip: '营业实收 = 实收支付 + 会员充值 - 退货退款 - 云仓回本。实收支付不含免单、挂单、代金券、积分抵现、会员余额和退货款'
    },
    { label: '商城采购支出', value: '￥0', tip: '商城购买商品总支出金额' },
    { label: '薪资支出', value: `￥${wages}`, tip: '薪资支出 = 固定薪资 + 绩效提成 - 应扣金额' },
    { label: '门店支出', value: `￥${money(sums?.mdzc)}`, tip: '记录本记录的门店支出总额' },
    { label: '门店收入', value: `￥${money(sums?.mdsr)}`, tip: '记账本记录的门店额外总收入' }
  ]
}

/** A value for each month, wherever its row stands among the others; 0 where there is none. */
export function valuesIn<Row extends { dt: string }>(
  months: string[],
  rows: readonly Row[],
  value: (row: Row) => number
) {
  // Rows are found by the exact text of dt. Of two rows with the same month the later one wins;
  // they are not added together.
  const at = new Map(rows.map(row => [row.dt, value(row)]))
  // With the months 2027-01 and 2027-02 and a row for the second only, this gives 0 and then that
  // row's value. A row outside the months is dropped.
  return months.map(month => at.get(month) ?? 0)
}

/** The sums of the range, and beside each what its months brought. */
export function chartsOf(
  { ds, ds1, ds2: [sums], ds3, ds4, ds5 }: FinanceOverview,
  { first, last }: Months
): { name: string; chart: Chart }[] {
  const months = monthsFrom(first, last)
  // Number takes off the leading zero: "2027-03" becomes "3月".
  const periods = months.map(month => `${Number(month.slice(5))}月`)
  const bars = (title: string, ...series: { name: string; values: number[] }[]) => ({
    name: title,
    chart: periodBars({ title, periods, series })
  })
  // Slices stand in the order in which the keys are written below. Inside the map, name is the key
  // of a slice and hides the outer name.
  const pie = (title: string, name: string, values: Record<string, number | string>) => ({
    name: title,
    chart: namedPie({ title, name, slices: Object.entries(values).map(([name, value]) => ({ name, value })) })
  })

  const wages = wagesOf(ds, ds1)
  // The inner total goes over the fields of one month, the outer one over the months. Below,
  // slice(0, 1) and slice(1) split the earnings, so each of them counts in exactly one slice.
  const paid = (fields: readonly (readonly [keyof (typeof wages)[number], string])[]) =>
    total(wages, row => total(fields, ([field]) => cents(row[field]))) / 100
  const sumOf = (rows: { Column1: number }[]) => total(rows, ({ Column1 }) => cents(Column1)) / 100
  return [
    pie('营业实收', '营业实收', {
      实收支付: (cents(sums?.realyyje) / 100).toFixed(2),
      会员充值: (cents(sums?.vipczsr) / 100).toFixed(2),
      退货退款: ((cents(sums?.tkje) - cents(sums?.thje)) / 100).toFixed(2),
      云仓回本: money(sums?.sharemoney)
    }),
    bars('营业实收月份对比表', {
      name: '营业实收',
      values: valuesIn(
        months,
        ds3,
        ({ a1, a2, a4, a5, a6, a7 }) => (cents(a1) + cents(a2) - (cents(a4) - cents(a5)) - cents(a6) - cents(a7)) / 100
      )
    }),
    pie('薪资支出', '薪资支出', {
      固定薪资: paid(earnings.slice(0, 1)),
      绩效提成: paid(earnings.slice(1)),
      应扣金额: paid(deductions)
    }),
    bars('薪资支出月份对比表', { name: '薪资支出', values: valuesIn(months, wages, row => payCents(row) / 100) }),
    pie('门店收支', '门店支出/门店收入', { 门店支出: sumOf(ds4), 门店收入: sumOf(ds5) }),
    bars(
      '门店收支',
      { name: '门店收入', values: valuesIn(months, ds5, ({ Column1 }) => Column1) },
      { name: '门店支出', values: valuesIn(months, ds4, ({ Column1 }) => Column1) }
    )
  ]
}
