import type { Shareholder } from '../../../contract'
import { cents } from '../sums'

/** How the profit is shared: ratios are per cent, with two decimals at most. */

const together = (holders: readonly Shareholder[]) => holders.reduce((sum, { Bili }) => sum + cents(Bili), 0)

/** Whether these ratios and one more are above the whole. */
export const isTooMuch = (holders: readonly Shareholder[], more: number | string = 0) =>
  together(holders) + cents(more) > 10_000

/** To the cent. */
export const dividend = (profit: number, ratio: number) => Math.round((cents(profit) * cents(ratio)) / 10_000) / 100
