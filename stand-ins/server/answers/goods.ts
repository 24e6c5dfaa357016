/*
 * Answers what the selling pages ask about goods: classes, lists, set contents, sides, labels and
 * discounts. The handlers only read; each takes the shop from `needs` and shapes rows out of the
 * books.
 */
import type { GoodsEndpoints } from '../../../contract'
import { ofClass } from '../books/catalogue'
import { bestSellers, classes } from '../books/goods'
import { discountsFor } from '../books/marketing'
import { contentsOf, goodsOf, stockroom } from '../books/stock'
import { tagRows } from '../books/tags'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

export const goodsAnswers: Answers<GoodsEndpoints> = {
  'goodsclass/GetListNoZero': (_ask, visit) => {
    const { shop } = needs(visit, '营业', '库存', '营销')
    const { goods } = stockroom(shop)
    // Classes without any goods are dropped, but the best sellers' row is put in front without
    // that test.
    const used = classes(shop).filter(({ Id }) => goods.some(({ classId }) => classId === Id))
    return done({ rows: [bestSellers, ...used.map(({ Id, ClassName }) => ({ Id, ClassName }))] })
  },
  'GoodsList/GetGoodsListNoZero': ({ page, rows, CatelogId, searchKey }, visit) => {
    const { shop } = needs(visit, '营业', '库存', '营销')
    // An empty search text matches every name. Upper and lower case count as different.
    const found = ofClass(stockroom(shop).goods, CatelogId).filter(({ GoodsName }) =>
      GoodsName.includes(searchKey.trim())
    )
    return done(pageOf(found, { page, rows }))
  },
  'Tea/GetTaocanGoods': ({ id }, visit) => {
    const { shop } = needs(visit, '营业')
    return done(contentsOf(shop, id))
  },
  'GoodsList/getPeiping': ({ gId }, visit) => {
    const { shop } = needs(visit, '营业')
    // Sides are pairs of goods id and number. Goods without sides give an empty list, and GoodsNum
    // comes after the spread so that the pair's number wins.
    return done(
      (goodsOf(shop, gId).sides ?? []).map(([id, GoodsNum]) => ({ ...goodsOf(shop, id), GoodsNum, GID: gId }))
    )
  },
  'Goods/GoodsLabel_getlist_ids2': ({ Ids }, visit) => {
    const { shop } = needs(visit, '营业')
    // "3,7" becomes 3 and 7, to be compared with the numeric ParentId.
    const ids = Ids.split(',').map(Number)
    return done(tagRows(shop).filter(({ ParentId }) => ids.includes(ParentId)))
  },
  'Activity/GetActivityListGoods': ({ type }, visit) => {
    const { shop, at } = needs(visit, '营业')
    return done(discountsFor(shop, Number(type) === 0, at))
  }
}
