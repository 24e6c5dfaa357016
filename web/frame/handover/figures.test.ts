/*
 * Checks the arithmetic of a shift handover: the sums over the server's figures, the rounding to
 * cents, the record that the drawer edits, and the verdict whether a handover was saved. The
 * functions keep no state, so each case is a plain object in and a value out. Amounts that are
 * null or absent count as nothing.
 */
import { expect, test } from 'vitest'
import type { HandoverAnswer } from '../../../contract'
import { discounts, emptyRecord, filled, isHandedOver, payments, received, turnover, wholeCents } from './figures'

// Received adds yye, vipczsr and thje, then takes off tkje and sharemoney: 500 + 200 + 20 - 60 -
// 10 = 650.
test.each([
  ['turnover', turnover, { yye: 300.1, yckje: 0.2 }, 300.3],
  ['turnover without an amount', turnover, { yye: null, yckje: 80 }, 80],
  ['received', received, { yye: 500, vipczsr: 200, tkje: 60, thje: 20, sharemoney: 10 }, 650],
  ['discounts', discounts, { spyh: 0.1, fhyh: 0.2, fwyh: 1, jfdx: 2, djq: 3, hdyh: 4, sdyh: 5 }, 15.3],
  ['payments', payments, { hyje: 1, xj: 2, wx: 3, zfb: 4, pos: 5, qt: 6.05 }, 21.05]
])('%s', (_name, sum, figures, expected) => expect(sum(figures)).toBe(expected))

// 4.35 * 100 is slightly under 435 as a double; rounding to six decimals before the floor saves
// that cent, while 1234.9 cents still fall to 1234.
test.each([
  [12.349, 12.34],
  [4.35, 4.35],
  [1.1 + 2.2, 3.3],
  [0.999, 0.99],
  [128, 128]
])('%d yuan are %d in whole cents', (amount, expected) => expect(wholeCents(amount)).toBe(expected))

test('a new answer renews the figures and keeps what was typed', () => {
  const typed = { ...emptyRecord, JBName: '林晓', LiucunMoney: 500, ShangjiaoMoney: 80, Memo: '备用金' }
  const figures = { yye: null, yckje: 80, mdje: 5, xzje: 6, gdje: 7, salegoodje: 8, hyczsr: 9, mdsr: 10, mdzc: 11 }
  // Without jb the start falls back to a fixed date, and the cast lets the figures stay
  // incomplete.
  const answer = { jb: null, realdata: [figures], Yjgoods: [], Wjgoods: [] } as unknown as HandoverAnswer
  expect(filled(typed, answer)).toEqual({
    ...typed,
    StartTime: '2021-01-01 09:00:00',
    FreeMoney: 5,
    DestoryMoney: 6,
    GuadanMoney: 7,
    TotalMoney: 80,
    SaleMoney: 8,
    RechargeMoney: 9,
    Mdsr: 10,
    Mdzc: 11
  })
  const jb = { StartTime: '2026-12-31 09:00:00', LiucunMoney: 300 }
  // The cash kept by the shift before goes to oldLiucunMoney; the typed LiucunMoney is left alone.
  expect(filled(typed, { ...answer, jb })).toMatchObject({ StartTime: jb.StartTime, oldLiucunMoney: 300 })
})

const shift = '2027-01-04 09:00:00'
test.each([
  ['the next shift has begun', 300, '2027-01-04 21:00:00', 500, true],
  ['the kept cash is the typed one', 300, shift, 300, true],
  ['the kept cash is still the old one', 300, shift, 500, false],
  ['as much was kept as before', 500, shift, 500, undefined]
])('%s', (_name, typed, StartTime, LiucunMoney, expected) => {
  // The old cash is 500 in every case. Typing 300 makes the server's value telling; typing 500
  // would look the same before and after saving, hence undefined. Another start time decides
  // before any cash is compared.
  const record = { ...emptyRecord, StartTime: shift, oldLiucunMoney: 500, LiucunMoney: typed }
  const answer: HandoverAnswer = { jb: { StartTime, LiucunMoney }, realdata: [], Yjgoods: [], Wjgoods: [] }
  expect(isHandedOver(record, answer)).toBe(expected)
})
