import type { Ask, PointsCashRule } from '../../../contract'
import { kept, type Shop } from '../company'

/** What points are worth in a shop: at the checkout, and as member money. */
export const pointsRules = kept((): PointsCashRule => ({
  CashPercent: 100,
  CashNum: 100,
  IsCashPercent: 1,
  CashPercentNum: 20,
  CashMaxPercent: 5000,
  CashMaxNum: 0
}))

/** What was emptied is not set any more. */
export function setPointsRules(shop: Shop, rules: Partial<Ask<'SystemSetup/SaveCash'>>) {
  const entries = Object.entries(rules).map(([field, value]) => [field, value ?? ''])
  Object.assign(pointsRules(shop), Object.fromEntries(entries))
}
