import type { BillingRuleName } from '../../contract'

/** Those of the shop's billing rules that a room may be opened with, in the shop's order. */
export function rulesFor(rules: readonly BillingRuleName[], room: { defaultrule: number; otherrule: string }) {
  const allowed = [String(room.defaultrule), ...room.otherrule.split(',').map(id => id.trim())]
  return rules.filter(({ Id }) => allowed.includes(String(Id)))
}
