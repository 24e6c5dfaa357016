/*
 * Holds shiftOf and paymentLines to giving whole results for sparse answers: every payment line is
 * there, and what is missing becomes 0 or an empty list.
 */
import { expect, it } from 'vitest'
import type { ShiftHandoverRecord } from '../../../contract'
import { paymentLines, shiftOf } from './shift'

it('the six kinds of payment always stand there, each with its own name alone', () => {
  // Names are compared whole: the 9 under POS counts neither for POS刷卡 nor for 其它.
  const ds = [
    { paytypename: 'POS', Column1: 9 },
    { paytypename: '会员金额', Column1: 20.1 },
    { paytypename: '微信', Column1: 0.1 }
  ]
  // The -5 is raised to 0, and 0.1 + 0.2 is rounded to 0.3.
  const lines = paymentLines({ ds, ds2: [{ PayWx: 0.2, PayZfb: -5, PayUnion: 0, PayCash: 300 }] })
  expect(lines.map(({ paytypename, Column1, Column2, total }) => [paytypename, Column1, Column2, total])).toEqual([
    ['微信', 0.1, 0.2, 0.3],
    ['支付宝', 0, 0, 0],
    ['POS刷卡', 0, 0, 0],
    ['现金', 0, 300, 300],
    ['会员金额', 20.1, 0, 20.1],
    ['其它', 0, 0, 0]
  ])
})

it('what is missing or unreadable of a shift is empty', () => {
  // Broken JSON reads as no goods, and a number sent as text becomes a number.
  const record = { Yjgoods: '', Wjgoods: '{"Name"', Yyss: null, tkje: '12.5' } as unknown as ShiftHandoverRecord
  const { record: read, payments, entries, settled, open } = shiftOf(record, { ds2: [] })
  expect([read.Yyss, read.tkje, read.discountdjq]).toEqual([0, 12.5, 0])
  expect([payments.every(({ total }) => total === 0), entries, settled, open]).toEqual([true, [], [], []])
})
