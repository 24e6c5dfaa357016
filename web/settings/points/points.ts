import type { Ask, PointsCashRule } from '../../../contract'
import { InputOnchange } from '../../core/money'

/** Rules that were never set read 0. */
const shown = (value: number | '') => String(value || 0)
const toSave = (text: string) => (text === '' ? null : Number(text))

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

/** At most 100, with two decimals. */
export const percent = (text: string) => {
  const cleaned = String(InputOnchange(text))
  return Number(cleaned) > 100 ? '100' : cleaned
}
