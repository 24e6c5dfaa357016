import type { DiscountRange } from '../../../contract'

/** A shop has ranges of one kind only: for everybody, or for each role. Some servers write the kind as text. */
export const isByRole = (range?: DiscountRange) => Number(range?.type) === 1

/**
 * The largest manual discount of a role on an amount; 0 for no limit. Where no range holds the amount, the limit that
 * was found last stays, and before any was found the smallest of the role's ranges.
 */
export function allowance(ranges: readonly DiscountRange[], role: string, amount: number, last = 0) {
  const own = isByRole(ranges[0]) ? ranges.filter(range => String(range.roletype) === role) : ranges
  const match = own.find(range => range.startnum <= amount && amount <= range.endnum)
  return Number(match?.yhnum ?? (last || (own.length ? Math.min(...own.map(range => range.yhnum)) : 0)))
}
