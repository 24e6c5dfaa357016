import type { Shareholder } from '../../../contract'
import { cents } from '../sums'

/** How the profit is shared: ratios are per cent, with all their decimals. Three equal partners have 33.333 each. */

/** Whether these ratios and one more are above the whole; what doubles leave behind doesn't count. */
export const isTooMuch = (holders: readonly Shareholder[], more: number | string = 0) =>
  holders.reduce((sum, { Bili }) => sum + Number(Bili), Number(more)) > 100 + 1e-9

/** To the cent. */
export const dividend = (profit: number, ratio: number) =>
  Math.round(Number(((cents(profit) * ratio) / 100).toFixed(6))) / 100
