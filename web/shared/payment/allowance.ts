import type { DiscountRange } from '../../../contract'

/**
 * The largest manual discount of a role on an amount; 0 for no limit. Where no range holds the amount, the limit that
 * was found last stays, and before any was found the smallest of the role's ranges.
 */
export function allowance(ranges: readonly DiscountRange[], role: string, amount: number, last = 0) {
  const own = ranges[0]?.type === 1 ? ranges.filter(range => String(range.roletype) === role) : ranges
  const match = own.find(range => range.startnum <= amount && amount <= range.endnum)
  return Number(match?.yhnum ?? (last || (own.length ? Math.min(...own.map(range => range.yhnum)) : 0)))
}
