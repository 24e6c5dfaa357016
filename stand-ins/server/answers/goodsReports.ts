/*
 * Reports goods sold and goods returned, by class or by single item. Both kinds of entry carry a
 * bill line, so `byClass` and `byItem` group either of them and leave the adding up to the figures
 * function passed in. The handlers choose the entries and the matching function, for the whole
 * stretch at once or through `periodPage` for the detailed lists. The finance reports use the two
 * exported functions as well.
 */
import type { GoodsReportsEndpoints, ItemsAsked } from '../../../contract'
import { ledger, type Line, type Refund } from '../books/bills'
import { cents } from '../books/fees'
import { daysOf, within, type Stretch } from '../books/periods'
import { linesOf, soldSums, type SoldLine } from '../books/soldGoods'
import { goodsOf } from '../books/stock'
import { grouped, total } from '../books/sums'
import { sales } from '../books/turnover'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { periodPage } from './paging'
import { has } from './search'
import type { Answers } from './types'

const soldIn = (shop: Shop, stretch: Stretch) => linesOf(sales(shop, stretch))
/**
 * A saletotal of 200 with a costtotal of 150 gives a profit of 50 and a profitrate of 25, in
 * percent of the sales and not of the cost.
 */
function soldFigures(lines: SoldLine[]) {
  const { quantity: salequantity, pzquantity, discounttotal: saletotal } = soldSums(lines)
  // A line without a cost counts as 0, so all its money shows as profit.
  const costtotal = total(lines, ({ line }) => (line.cost ?? 0) * line.quantity)
  const profit = cents(saletotal - costtotal)
  // profitrate is null when nothing was taken, which avoids a division by zero.
  return {
    salequantity,
    pzquantity,
    ysje: total(lines, ({ line }) => line.price * line.quantity),
    saletotal,
    costtotal,
    profit,
    profitrate: saletotal ? cents((profit / saletotal) * 100) : null
  }
}

/** What came back counts on its own day, whenever it was sold. */
const returnedIn = (shop: Shop, stretch: Stretch) => within(ledger(shop).refunds, stretch)
const returnedFigures = (refunds: Refund[]) => ({
  salequantity: total(refunds, ({ quantity }) => quantity),
  saletotal: total(refunds, ({ money }) => money)
})

/**
 * The least that sold lines and refunds have in common; the grouping below may rely on nothing
 * more.
 */
type Entry = { line: Line }
type Figures<From extends Entry, Sums> = (entries: From[]) => Sums
/**
 * The class is that of the goods as looked up now, not one noted on the line, so older sales
 * follow goods that have changed class.
 */
const classOf = (shop: Shop, { line }: Entry) => goodsOf(shop, line.goods_id).ClassName

const byClass = <From extends Entry, Sums extends object>(shop: Shop, entries: From[], figures: Figures<From, Sums>) =>
  grouped(entries, entry => classOf(shop, entry)).map(([classname, own]) => ({ classname, ...figures(own) }))

/**
 * Groups by goods id, so a renamed item stays one row under the name on its last entry. The name
 * search looks at that name only.
 */
const byItem = <From extends Entry, Sums extends object>(
  shop: Shop,
  entries: From[],
  figures: Figures<From, Sums>,
  { classname, goodsname = '' }: ItemsAsked
) =>
  grouped(entries, ({ line }) => line.goods_id)
    .map(([goods_id, own]) => ({
      names: { goods_id, GoodsName: own.at(-1)!.line.GoodsName, classname: classOf(shop, own[0]!) },
      sums: figures(own)
    }))
    .filter(({ names }) => has([names.GoodsName], goodsname))
    .filter(({ names }) => !classname || names.classname === classname)
    .map(({ names, sums }) => ({ ...names, ...sums }))

/** What was sold in a stretch, by class and one by one. */
export const classSales = (shop: Shop, stretch: Stretch) => byClass(shop, soldIn(shop, stretch), soldFigures)
/**
 * With `ask` left out neither filter removes a row; the finance report calls it that way.
 */
export const itemSales = (shop: Shop, stretch: Stretch, ask: ItemsAsked = {}) =>
  byItem(shop, soldIn(shop, stretch), soldFigures, ask)

export const goodsReportsAnswers: Answers<GoodsReportsEndpoints> = {
  'Report/Get_Goods_SaleRpt': (ask, visit) => {
    const { shop } = needs(visit, '查看分类统计')
    return done({ realdata: classSales(shop, daysOf(shop, ask)) })
  },
  'Report/Get_Goods_SaleRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看分类统计')
    const rowsIn = (period: Stretch) => classSales(shop, period)
    return periodPage(shop, ask, ({ classname }) => classname, rowsIn)
  },
  'Report/Get_Goods_DelRpt': (ask, visit) => {
    const { shop } = needs(visit, '查看分类退货统计')
    return done({ realdata: byClass(shop, returnedIn(shop, daysOf(shop, ask)), returnedFigures) })
  },
  'Report/Get_Goods_DelRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '查看分类退货统计')
    const rowsIn = (period: Stretch) => byClass(shop, returnedIn(shop, period), returnedFigures)
    return periodPage(shop, ask, ({ classname }) => classname, rowsIn)
  },

  'Report/Get_GoodsList_SaleRpt': (ask, visit) => {
    // A `dire` of 1 means sales and any other value returns. The same test picks the right and the
    // data, so both must change together.
    const { shop } = needs(visit, ask.dire === 1 ? '查看单品统计' : '查看单品退货统计')
    const days = daysOf(shop, ask)
    const realdata =
      ask.dire === 1 ? itemSales(shop, days, ask) : byItem(shop, returnedIn(shop, days), returnedFigures, ask)
    return done({ realdata })
  },
  'Report/Get_Goods_List_SaleRpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, ask.dire === 1 ? '查看单品统计' : '查看单品退货统计')
    // Keyed by id, so two goods with the same name stay apart.
    const keyOf = ({ goods_id }: { goods_id: number }) => goods_id
    return ask.dire === 1
      ? periodPage(shop, ask, keyOf, period => itemSales(shop, period, ask))
      : periodPage(shop, ask, keyOf, period => byItem(shop, returnedIn(shop, period), returnedFigures, ask))
  }
}
