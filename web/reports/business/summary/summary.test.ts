/*
 * Checks the derived figures of the business report, once from the sums of a whole range and once
 * from its periods.
 */
import { expect, it } from 'vitest'
import type { BusinessPeriod } from '../../../../contract'
import { totalOf } from '../../../shared/list/columns'
import { businessColumns, cardsOf, nothing } from './summary'

it('the figures of a range follow from each other', () => {
  // The discounts are 5 + 3 + 2 + 1 + 2 + 3 + 4 = 20, so the turnover is 100 + 10 + 20 - 20 - 6 -
  // 7 = 97. Received is 97 + 40 - 30 - 5 - 8 = 94.
  const figures = {
    ...nothing,
    ysje: 100,
    min_phrase_money: 10,
    xzje: 20,
    spyh: 5,
    fhyh: 3,
    fwyh: 2,
    jfdx: 1,
    djq: 2,
    hdyh: 3,
    sdyh: 4,
    mdje: 6,
    gdje: 7,
    vipczsr: 50,
    hyjetk: 10,
    yckje: 30,
    sharemoney: 5,
    tkje: 12,
    thje: 4
  }
  const { leading, others } = cardsOf(figures)
  const cards = Object.fromEntries([...leading, ...others].map(card => [card.label, card]))
  expect(cards).toMatchObject({
    实际营业额: { value: 97 },
    应收金额: { value: '110.00' },
    优惠总金额: { value: 20 },
    营业实收: { value: 94 },
    会员充值收入: { value: '40.00' },
    退款金额: { value: '12.00', parts: [{ value: '8.00' }, { value: 4 }] }
  })
})

it('the line of totals follows from the periods, without the payback of the cards', () => {
  // Each period turns over 70.1 + 20 = 90.1 and receives 90.1 - 8 - 30 = 52.1; the second adds 40
  // of recharges, together 144.2.
  const period = { spje: 80, bjje: 20, fwf: 5, zdxf: 5, zsyye: 70.1, xzje: 20, spthtk: 12, spyetk: 4, yckje: 30 }
  const rows = [period, { ...period, vipczsr: 50, hyjetk: 10 }].map(
    row => ({ vipczsr: 0, hyjetk: 0, ...row }) as BusinessPeriod
  )
  const totals = Object.fromEntries(businessColumns.map(column => [column.label, totalOf(column, rows)]))
  expect(totals).toMatchObject({ 应收金额: '220.00', 退货退款: '16.00', 实际营业额: '180.20', 营业实收: '144.20' })
})
