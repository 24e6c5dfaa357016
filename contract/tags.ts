import type { Envelope } from './base'
import type { GoodsLabel } from './goods'

/** The tags that a cashier may put on an ordered line, in categories. */

export interface TagsEndpoints {
  /** One row for each tag, and one without a tag for each category that has none. */
  'Goods/GoodsLabelSon_getlist': { ask: Record<string, never>; answer: Envelope<GoodsLabel[]> }
  /** A category; `Id` 0 for a new one. */
  'Goods/GoodsLabel_save': { ask: { Id: number; Label_name: string }; answer: Envelope<null> }
  'Goods/GoodsLabel_del': { ask: { Id: number }; answer: Envelope<null> }
  /** A tag of the category `ParentId`; answers the id of a new one. */
  'Goods/GoodsLabelSon_save': {
    ask: { Id: number; Label_name: string; ParentId: number }
    answer: Envelope<number>
  }
  'Goods/GoodsLabelSon_del': { ask: { Id: number }; answer: Envelope<null> }
}
