/*
 * Checks the figures an owner gets from a month's records, and how the profit is divided by
 * ratios. One month, built by monthOf, feeds the first three tests through cards, day columns and
 * cash book; the later tests bring small values of their own.
 */
import { expect, it, test } from 'vitest'
import { totalOf } from '../../shared/list/columns'
import { dividend, isTooMuch } from './holders'
import { cardsOf, cashRows, dayColumns, firstGroups, margin, monthOf, outcomeOf } from './month'

/**
 * The first day has no refund fields at all, so the day totals also show that a missing amount
 * counts as 0.
 */
const month = monthOf({
  ds: [
    {
      realyyje: 1000.1,
      vipczsr: 500.2,
      hyjetk: 0,
      tkje: 30,
      thje: 10,
      sharemoney: 80,
      ysje: 1400,
      min_phrase_money: 20,
      mdzc: 120.3,
      mdsr: 36
    }
  ],
  ds1: [
    { dts: '2027-01-01', realyyje: 0.1, vipczsr: 0.2, phraseMoney: 10 },
    { dts: '2027-01-02', realyyje: 100, vipczsr: 0, phraseMoney: 5, tkje: 7, thje: 2 }
  ],
  ds2: [{ Fine: 300.15 }, { Fine: 99.85 }],
  ds9: [
    { Name: '采购', dt: '2027-01-03 10:00:00', CType: 0, Money: 50 },
    { Name: '采购', dt: '2027-01-03 12:00:00', CType: 0, Money: 70.3 },
    { Name: '废品变卖', dt: '2027-01-31 09:00:00', CType: 1, Money: 36 }
  ]
})

it('the profit is what is left of the takings', () => {
  const cards = Object.fromEntries(cardsOf(month).map(({ label, value }) => [label, value]))
  // Takings are 1000.1 + 500.2 - (30 - 10) - 80 = 1400.3. Less 400 in wages and 120.3 in expenses,
  // plus 36 of income, that leaves 916.
  expect(cards).toMatchObject({
    应收金额: '1420.00',
    营业实收: 1400.3,
    退货退款: 20,
    薪资支出: 400,
    采购支出: '0',
    '实际利润(纯利)': 916
  })
  // Without a summary the takings are 0, and a wage that comes as text still counts: 0 - 40.
  expect(outcomeOf(monthOf({ ds: null, ds2: [{ Fine: '40' }] })).profit).toBe(-40)
})

it('the days add up, whatever a day lacks', () => {
  const totals = Object.fromEntries(dayColumns.map(column => [column.label, totalOf(column, month.ds1)]))
  // Refunds are 7 - 2 = 5, and takings 0.3 on the first day and 100 - 5 = 95 on the second.
  expect(totals).toMatchObject({ 应收金额: '15.00', 退货退款: '5.00', 营业实收: '95.30' })
})

it('each entry of the cash book stands under its own day', () =>
  expect(cashRows(month)).toEqual({
    rows: [
      { name: '采购', day: 3, money: -50 },
      { name: '采购', day: 3, money: -70.3 },
      { name: '废品变卖', day: 31, money: 36 }
    ],
    total: -84.3
  }))

it('a ranking keeps the order of the answer, and whole groups', () => {
  const rows = [3, 1, 3, 2].map((group, name) => ({ group, name }))
  // The first two groups to appear are 3 and 1. Row 2 belongs to group 3 and stays, though it
  // comes after group 1; row 3 falls out.
  expect(firstGroups(rows, 'group', 2).map(({ name }) => name)).toEqual([0, 1, 2])
})

test.each([
  [200, 50, '75.00%'],
  [0, 0, '-100%'],
  [-5, 1, '-100%']
])('%i sold for a cost of %i is a margin of %s', (sold, cost, text) => expect(margin(sold, cost)).toBe(text))

// The ratios with one decimal may add up to a trace above 100 as doubles, which the tolerance lets
// pass; 100.001 is too much.
test.each([
  [[60, 30], 10, false],
  [[60, 40], 0.01, true],
  [[33.333, 33.333], 33.334, false],
  [[33.3, 33.3, 33.3], 0.1, false],
  [[33.333, 33.333], 33.335, true],
  [[100], '', false]
])('ratios of %j and %s are too much: %s', (ratios, more, is) => {
  const holders = ratios.map((Bili, Id) => ({ Id, Name: '', Bili }))
  expect(isTooMuch(holders, more)).toBe(is)
})

// 1% of 100.5 is 1.005, which has to round up to 1.01.
test.each([
  [1000, 25, 250],
  [-1000, 75, -750],
  [100.5, 1, 1.01],
  [300_000, 33.333, 99_999]
])('of %f yuan %f%% are %f', (profit, ratio, share) => expect(dividend(profit, ratio)).toBe(share))
