import type { GoodsEndpoints } from '../../../contract'
import { bestSellers, classes } from '../books/goods'
import { discountsFor } from '../books/marketing'
import { contentsOf, goodsOf, stockroom } from '../books/stock'
import { tagRows } from '../books/tags'
import { done } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

export const goodsAnswers: Answers<GoodsEndpoints> = {
  'goodsclass/GetListNoZero': (_ask, { shop }) => {
    const { goods } = stockroom(shop)
    const used = classes(shop).filter(({ Id }) => goods.some(({ classId }) => classId === Id))
    return done({ rows: [bestSellers, ...used.map(({ Id, ClassName }) => ({ Id, ClassName }))] })
  },
  'GoodsList/GetGoodsListNoZero': ({ page, rows, CatelogId, searchKey }, { shop }) => {
    const found = stockroom(shop)
      .goods.filter(goods => CatelogId <= 1 || goods.classId === CatelogId)
      .filter(goods => goods.GoodsName.includes(searchKey.trim()))
    if (CatelogId === 1) found.sort((a, b) => b.sold - a.sold)
    return done(pageOf(found, { page, rows }))
  },
  'Tea/GetTaocanGoods': ({ id }, { shop }) => done(contentsOf(shop, id)),
  'GoodsList/getPeiping': ({ gId }, { shop }) =>
    done((goodsOf(shop, gId).sides ?? []).map(([id, GoodsNum]) => ({ ...goodsOf(shop, id), GoodsNum, GID: gId }))),
  'Goods/GoodsLabel_getlist_ids2': ({ Ids }, { shop }) => {
    const ids = Ids.split(',').map(Number)
    return done(tagRows(shop).filter(({ ParentId }) => ids.includes(ParentId)))
  },
  'Activity/GetActivityListGoods': ({ type }, { shop, at }) => done(discountsFor(shop, Number(type) === 0, at))
}
