import type { SelectedGoodsLine } from '../shared/goods/basket'

/** What one page of the counter hands to another. */
export interface CounterValues extends Record<string, unknown> {
  /** A basket that was never kept. */
  selectgood?: readonly SelectedGoodsLine[]
  /** The id of a kept order. */
  userId?: number
}
