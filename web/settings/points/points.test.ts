/*
 * Takes points rules from the record into the form and back, to pin down what is sent for unset,
 * emptied and hidden ones.
 */
import { expect, it } from 'vitest'
import type { PointsCashRule } from '../../../contract'
import { cashToSave, cashTyped, exchangeToSave, exchangeTyped } from './points'

const unset: PointsCashRule = {
  CashPercent: '',
  CashNum: '',
  IsCashPercent: '',
  CashPercentNum: '',
  CashMaxPercent: '',
  CashMaxNum: ''
}

it('rules that were never set are shown and saved as 0, an emptied one as nothing', () => {
  expect(exchangeToSave(exchangeTyped(unset))).toEqual({ CashPercent: 0 })
  expect(exchangeToSave({ CashPercent: '' })).toEqual({ CashPercent: null })
  // Three cases meet here: an unset number goes out as 0, one emptied by hand as null, and
  // `IsCashPercent` untouched as ''.
  expect(cashToSave({ ...cashTyped(unset), CashNum: '' }, unset)).toEqual({
    CashPercent: 0,
    CashNum: null,
    IsCashPercent: '',
    CashPercentNum: 0,
    CashMaxPercent: 0,
    CashMaxNum: 0
  })
})

it('what the cash rules don’t show goes back as it came', () => {
  // None of these three is among the typed fields, so they must come from the record.
  const rules = { ...unset, CashPercent: 120, IsCashPercent: 0, CashMaxNum: 500 }
  expect(cashToSave(cashTyped(rules), rules)).toMatchObject({ CashPercent: 120, IsCashPercent: 0, CashMaxNum: 500 })
})
