import type { CatalogueGoods } from '../../../../contract'
import type { GoodsPages } from '../pages'

/** What moving goods by hand is like in one stockroom, or on one of its pages, and not in another. */
export interface MovesPlan {
  /** The shop that goods leave, as their bill names it; 0 for none. */
  outShop: () => number
  /** What stands beside goods that go out, and what their bill comes to: the cost, or the price for customers. */
  outPrice: 'XPrice' | 'Price'
  outAmount: 'XPrice' | 'Price'
  /** Lines that come in tell the class of their goods. */
  tellsClass?: boolean
  /** Lines that go out are short: see `writeStockOut()`. */
  shortLines?: boolean
  /** Amounts have no more decimals than they need. */
  shortAmounts?: boolean
  /** An emptied quantity takes its line away when the box is left; 0 does the same. */
  dropsEmptied?: boolean
  /** Goods don't come in while their cost is emptied; else they cost nothing then. */
  needsCost?: boolean
  /** The list of goods opens as it was left, also where goods come in. */
  keepsList?: boolean

  // the list of goods
  pages: GoodsPages
  placeholder: string
  marks?: (goods: Partial<CatalogueGoods>) => Record<string, unknown>
  /** By default the number with its unit. */
  stock?: (goods: Partial<CatalogueGoods>) => string
}
