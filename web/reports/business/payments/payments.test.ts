/*
 * Checks how the names of a server are sorted into ways of payment under the plans for takings and
 * refunds, over a whole range and by period.
 */
import { expect, it } from 'vitest'
import { cardsOf, columnsOf, periodsOf, refunds, takings, wholeOf } from './payments'
import { totalOf } from '../../../shared/list/columns'

const paid = (paytypename: string, paymoney: number) => ({ paytypename, paymoney, ct: 1 })
const paidOn = (dt: string, paytypename: string, paymoney: number) => ({ dt, paytypename, paymoney, chkcount: 1 })
const names = ['现金', 'POS刷卡', '会员金额', '会员余额', '其它', '积分抵现', '团购', '现金']

it.each([
  // a balance has another name among the refunds, where whatever is unknown counts as "其它"
  ['takings', takings, { 现金: [16, '2次'], 刷卡: [2, '1次'], 会员余额: [3, '1次'], 其它: [5, '1次'] }],
  ['refunds', refunds, { 现金: [16, '2次'], 刷卡: [2, '1次'], 会员余额: [4, '1次'], 其它: [15, '3次'] }]
] as const)('%s count the ways that they know', (_name, plan, expected) => {
  const sign = plan === refunds ? -1 : 1
  // Different amounts show which names were added. 现金 comes twice, 1 + 15 = 16. Among the refunds
  // 其它 is 3 + 5 + 7 = 15, while the 6 of 积分抵现 counts nowhere. The minus sign must vanish in the
  // cards.
  const realdata = [...names.entries()].map(([at, name]) => paid(name, sign * [1, 2, 3, 4, 5, 6, 7, 15][at]!))
  const cards = cardsOf(wholeOf(plan, { realdata }))
  expect(Object.fromEntries(cards.map(({ label, value, count }) => [label, [value, count]]))).toEqual({
    在线支付: [0, '0次'],
    支付宝: [0, '0次'],
    微信: [0, '0次'],
    ...expected
  })
})

it('periods keep their order among the takings, and refunds their sign with the latest first', () => {
  const detailst = [
    paidOn('2026-01-01', '微信', -0.1),
    paidOn('2026-01-03', '扫码收款', -3),
    paidOn('2026-01-02', '微信', -5),
    paidOn('2026-01-01', '微信', -0.2)
  ]
  // -0.1 and -0.2 have to give exactly -0.3, which needs the rounding after each sum.
  expect(periodsOf(takings, { detailst }).map(({ dt, wechat }) => [dt, wechat])).toEqual([
    ['2026-01-01', -0.3],
    ['2026-01-03', 0],
    ['2026-01-02', -5]
  ])
  const back = periodsOf(refunds, { detailst })
  expect(back.map(({ dt, wechat, other }) => [dt, wechat, other])).toEqual([
    ['2026-01-03', 0, -3],
    ['2026-01-02', -5, 0],
    ['2026-01-01', -0.3, 0]
  ])
  // Column 0 is the time, then each way has an amount and a count: 3 and 4 are the online ones, 11
  // and 12 those of 微信.
  const totals = columnsOf(refunds).map(column => totalOf(column, back))
  expect(totals.slice(1, 5)).toEqual(['0.00', '0', '?', '?'])
  expect(totals.slice(11, 13)).toEqual(['-5.30', '3'])
})

it('an answer without its lists is an empty one', () => {
  expect([cardsOf(wholeOf(takings, {}))[0]!.value, periodsOf(refunds, {})]).toEqual([0, []])
})
