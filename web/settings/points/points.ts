/*
 * Turns the points rules into what two forms hold, and back into what their two requests take. An
 * unset rule becomes 0 on its way into the form, so an empty field on the way back means that
 * somebody emptied it.
 */
import type { Ask, PointsCashRule } from '../../../contract'

/** Rules that were never set read 0. */
const shown = (value: number | ''): number | '' => Number(value) || 0
/**
 * Tests for '' and not for a falsy value, since a typed 0 must stay 0 and not become null.
 */
const toSave = (typed: number | '') => (typed === '' ? null : typed)

export const exchangeTyped = ({ CashPercent }: PointsCashRule) => ({ CashPercent: shown(CashPercent) })

export const exchangeToSave = (typed: ReturnType<typeof exchangeTyped>): Ask<'SystemSetup/SaveCashPercent'> => ({
  CashPercent: toSave(typed.CashPercent)
})

export const cashTyped = ({ CashNum, CashPercentNum, CashMaxPercent }: PointsCashRule) => ({
  CashNum: shown(CashNum),
  CashPercentNum: shown(CashPercentNum),
  CashMaxPercent: shown(CashMaxPercent)
})

/** The rules that this form doesn't show go back as they came. */
export const cashToSave = (
  typed: ReturnType<typeof cashTyped>,
  { CashPercent, IsCashPercent, CashMaxNum }: PointsCashRule
): Ask<'SystemSetup/SaveCash'> => ({
  CashPercent: CashPercent || 0,
  CashNum: toSave(typed.CashNum),
  IsCashPercent,
  CashPercentNum: toSave(typed.CashPercentNum),
  CashMaxPercent: toSave(typed.CashMaxPercent),
  CashMaxNum: CashMaxNum || 0
})
