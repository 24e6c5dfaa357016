/**
 * Rounds money to two decimals the way the server's amounts are rounded: on the double-precision product, halves
 * towards positive infinity.
 */
export const roundMoney = (value: unknown): number => Math.round(Number(value) * 100) / 100

/** Amounts added up, where some of them may be texts or missing. */
export const summed = (...amounts: unknown[]) => amounts.reduce<number>((sum, amount) => sum + (Number(amount) || 0), 0)

/** Sums a field over a list, as text with two decimals; no list at all gives the number 0. */
export function totalText<Row extends object>(list: readonly Row[] | null | undefined, field: keyof Row): string | 0 {
  if (!list) return 0
  const sum = summed(...list.map(row => row[field]))
  // what doubles leave of amounts that cancel out is no debt
  return sum.toFixed(2).replace('-0.00', '0.00')
}

/** An amount as it was sent; "--" where it can't be read. */
export const shownAmount = (amount: unknown) =>
  String(amount ?? '').trim() === '' || isNaN(Number(amount)) ? '--' : String(amount)
