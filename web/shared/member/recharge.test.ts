/*
 * Checks what a recharge earns, what is sent to save it and where its slip is found. The cases
 * start from one level that gives 10 % in money from 100 on and 5 % in points from 200 on.
 */
import { expect, test } from 'vitest'
import type { MemberLevel, RechargeSlip } from '../../../contract'
import { bonusOf, rechargeToSave, ruleFigures, slipIn } from './recharge'

const level = {
  IsValueCard: 1,
  SaleMoney: 100,
  SongMoney: 10,
  IsDiscountCard: 0,
  DiscountPercent: 1,
  IsPointCard: 1,
  isRec: 1,
  RechargePointInfo: '200|5'
} as MemberLevel

// 10 % of 133.35 is 13.335, rounded to 13.34, and 5 % of 200 is 10 points. Money and points are
// switched off independently; with a SaleMoney of 0 even 0.5 earns its 0.05.
test.each<[paid: number, money: number, points: number, of?: Partial<MemberLevel>]>([
  [0, 0, 0],
  [99.99, 0, 0],
  [100, 10, 0],
  [133.35, 13.34, 0],
  [200, 20, 10],
  [200, 20, 0, { isRec: 0 }],
  [200, 20, 0, { IsPointCard: 0 }],
  [200, 20, 0, { RechargePointInfo: '' }],
  [200, 0, 10, { IsValueCard: 0 }],
  [0.5, 0.05, 0, { SaleMoney: 0 }]
])('a recharge of %d earns %d yuan and %d points', (paid, SongMoney, SongPoint, of) => {
  expect(bonusOf({ ...level, ...of }, paid)).toEqual({ SongMoney, SongPoint })
})

// A rule without exactly two parts, or with an empty first one, counts as no figures at all.
test.each([
  ['100|5', [100, 5]],
  ['|5', [0, 0]],
  ['1|2|3', [0, 0]],
  [null, [0, 0]]
])('the rule %s has the figures %o', (text, figures) => expect(ruleFigures(text)).toEqual(figures))

test('what was paid goes into the field of its kind, and only that', () => {
  const form = {
    amounts: { 0: 100.1, 2: 50.2 },
    SongMoney: 0.5,
    SongPoint: 7,
    remark: ' ',
    StaffID: 3,
    isPrint: true
  }
  const { payLog, ...rest } = rechargeToSave({ vipcard: 8, CardID: '8808', CardName: '王' }, form, 'checkout')
  // 100.1 and 50.2 make 150.3, and the gift of 0.5 makes RealMoney 150.8. The way through JSON
  // drops undefined fields, such as the blank remark and the kinds that were not used.
  expect(JSON.parse(JSON.stringify(payLog))).toEqual({
    MemID: 8,
    CardID: '8808',
    CardName: '王',
    PayMoney: 150.3,
    RealMoney: 150.8,
    PrivilegeName: '',
    PrivilegeInfo: '',
    PayCash: 100.1,
    PayWx: 50.2,
    SongMoney: 0.5,
    SongPoint: 7
  })
  expect(rest).toEqual({ isPrint: true, StaffID: 3 })
})

const slip = { BillCode: 'CZ1' } as RechargeSlip
test.each([
  ['in a list', [slip]],
  ['by itself', slip],
  ['within a result', { Result: [slip] }]
])('the slip of a recharge is found %s', (_where, data) => expect(slipIn(data)).toBe(slip))
