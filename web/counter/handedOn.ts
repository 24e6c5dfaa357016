import type { SelectedGoodsLine } from '../shared/goods/basket'

/** What one page of the counter hands to another. */
export interface HandedOn extends Record<string, unknown> {
  /** A basket that was never kept. */
  goods?: readonly SelectedGoodsLine[]
  /** The name under which its sale was begun: it stays one sale, however often somebody goes back to the basket. */
  sale?: string
  /** The id of a kept order. */
  order?: number
}
