/*
 * Runs all listed parameters through reading and saving, to pin how the record's mixed values
 * become typed ones and what goes back. Saving gets the typed values and the original record, so
 * fields that weren't typed can still be sent.
 */
import { expect, it } from 'vitest'
import type { SystemParameters } from '../../../contract'
import { groups, parametersOf } from './parameters'
import { parametersToSave, parametersTyped } from './record'

const all = groups.flatMap(parametersOf)
const typedOf = (record: SystemParameters) => parametersTyped(all, record)

it('no parameter stands in two dialogs', () => expect(new Set(all.map(({ name }) => name)).size).toBe(all.length))

it('every writing of a switch is read, and written as a number', () => {
  const record = {
    isRegMemPwd: true,
    isRechargePwd: 1,
    isConsumptionPwd: '1',
    isBusinessPwd: '0',
    isTwice: true
  } satisfies SystemParameters
  const typed = typedOf(record)
  expect([typed.isRegMemPwd, typed.isRechargePwd, typed.isConsumptionPwd]).toEqual([true, true, true])
  expect([typed.isBusinessPwd, typed.skzk]).toEqual([false, false])
  // Just one switch is typed here. The others come from the record and still have to go out as 0
  // or 1.
  expect(parametersToSave({ isRegMemPwd: false }, record)).toMatchObject({
    isRegMemPwd: 0,
    isConsumptionPwd: 1,
    isBusinessPwd: 0,
    // missing ones are off, also those without a box
    skzk: 0,
    BirthdaySms: 0,
    isTwice: 1
  })
})

it.each([
  ['0,1', [true, true]],
  ['1', [false, true]],
  ['', [false, false]],
  [null, [false, false]]
])('the notices "%s" are the boxes %j', (SendCoupType, boxes) => {
  expect(typedOf({ SendCoupType }).SendCoupType).toEqual(boxes)
  // The stored '0' differs from every case, so the text and both flags must come from the boxes:
  // '0,1' means both, '1' the second alone.
  const saved = parametersToSave({ SendCoupType: boxes }, { SendCoupType: '0' })
  expect(saved).toMatchObject({
    SendCoupType: SendCoupType ?? '',
    SendCoupType1: Number(boxes[0]),
    SendCoupType2: Number(boxes[1])
  })
})

it('what nobody touched goes back as it came, what was typed as text without blanks', () => {
  const record: SystemParameters = {
    MoneyPrecision: 2,
    CashPercent: 100,
    LimitWithdraw: 10,
    RefGivePointType: 5,
    WithdrawRemark: '<p>true </p> '
  }
  const typed = typedOf(record)
  expect(typed.MoneyPrecision).toBe('2')
  // The blanks around 20 go, but the one that ends the rich text stays, and so does the 5 that is
  // neither of its two choices.
  const saved = parametersToSave({ ...typed, LimitWithdraw: ' 20 ' }, { ...record, unknown: 'x' } as SystemParameters)
  expect(saved).toMatchObject({ ...record, MoneyPrecision: '2', LimitWithdraw: '20', unknown: 'x' })
  // a precision that was never set is not made up
  expect('PointPrecision' in saved).toBe(false)
})
