/*
 * Checks how one finance result becomes card sums, month columns and chart data. Rows are matched
 * to months by dt, so the fixture has them out of order and with gaps.
 */
import { expect, test } from 'vitest'
import type { FinanceOverview } from '../../../contract'
import { cardsOf, chartsOf, valuesIn } from './overview'

/**
 * One month comes to 3000.1 + 100 + 50 - 200.2 - 20 = 2929.9, as Socialsecurity and Fine are taken
 * off.
 */
const wages = {
  Dixin: 3000.1,
  Fullattendance: 100,
  Bonus: 0,
  PerformanceAward: 0,
  Subsidy: 50,
  Socialsecurity: 200.2,
  Accommodation: 0,
  Publiccompensation: 0,
  Fine: 20
}
const month = { dt: '2024-02', a1: 0.1, a2: 0.2, a4: 5, a5: 5, a6: 0, a7: 0 }
const result: FinanceOverview = {
  // the server's order is no place in the range
  ds: [
    { dt: '2024-02', ...wages },
    { dt: '2023-12', ...wages }
  ],
  ds1: [{ dt: '2023-12', CommisstionMoney: 12.3, Ygmoney: 0.4 }],
  ds2: [{ realyyje: 100.1, vipczsr: 0.2, tkje: 30, thje: 10, sharemoney: 5, mdzc: 9, mdsr: 3 }],
  ds3: [month],
  ds4: [
    { dt: '2024-01', Column1: 0.1 },
    { dt: '2024-02', Column1: 0.2 }
  ],
  ds5: []
}

test('the cards hold the sums of the range', () => {
  expect(cardsOf(result).map(({ value }) => value)).toEqual(['￥75.3', '￥0', '￥5872.5', '￥9', '￥3'])
  // ds1 still holds 12.3 and 0.4 here, yet the wage card is 0: commission without a wage row in
  // its month doesn't count.
  expect(cardsOf({ ...result, ds: [], ds2: [] }).map(({ value }) => value)).toEqual(Array(5).fill('￥0'))
})

test('a row stands in the column of its month', () => {
  expect(valuesIn(['2023-12', '2024-01', '2024-02'], result.ds, ({ Dixin }) => Dixin)).toEqual([3000.1, 0, 3000.1])
  // Months are compared as text, so '2024-3' doesn't match '2024-03' and the column stays 0.
  expect(valuesIn(['2024-03'], [{ dt: '2024-3' }], () => 1)).toEqual([0])
})

test('the bars of a range over new year, and the slices beside them', () => {
  const skin = { series: [], text: '', label: '', grid: '', axis: '', split: '' }
  const drawn = chartsOf(result, { first: '2023-12', last: '2024-02' }).map(({ chart }) => chart(skin))
  const [takings, monthly, , paid, cash] = drawn as { xAxis: { data: string[] }; series: [{ data: unknown[] }] }[]
  expect(monthly!.xAxis.data).toEqual(['12月', '1月', '2月'])
  // In floating point 0.1 + 0.2 isn't exactly 0.3, so this passes only with a rounded sum.
  expect(monthly!.series[0].data).toEqual([0, 0, 0.3])
  // December adds 12.3 + 0.4 to 2929.9, January has no wages, and February has no commission.
  expect(paid!.series[0].data).toEqual([2942.6, 0, 2929.9])
  expect(takings!.series[0].data).toContainEqual({ name: '退货退款', value: '20.00' })
  expect(cash!.series[0].data).toEqual([
    { name: '门店支出', value: 0.3 },
    // what is nothing has no label to lie on the others
    { name: '门店收入', value: 0, label: { show: false }, labelLine: { show: false } }
  ])
})
