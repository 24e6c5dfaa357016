import type { BillingRuleName } from '../../contract'

/** Those of the shop's billing rules that a room may be opened with, in the shop's order. */
export function rulesFor(rules: readonly BillingRuleName[], room: { defaultRule: number; otherRules: string }) {
  const allowed = [String(room.defaultRule), ...room.otherRules.split(',').map(id => id.trim())]
  return rules.filter(({ Id }) => allowed.includes(String(Id)))
}
