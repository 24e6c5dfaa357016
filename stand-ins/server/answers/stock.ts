/*
 * Works out stock reports from the movements of a shop: what was there, came in, went out and was
 * left. keptGoods picks the goods and pairs them with their movements, and the figures for a span
 * are then read from these. Overviews take the range as one span, details cut it into periods and
 * pages. Incoming and outgoing reports share their code and differ by a sign, 1 or -1. The order
 * of movements matters throughout, as first and last ones are taken by position.
 */
import type { Ask, PeriodMovedGoods, ReportAsk, StockEndpoints } from '../../../contract'
import { cents } from '../books/fees'
import type { Goods } from '../books/goods'
import { dayStart, daysOf, periodsOf, within, type Period, type Stretch } from '../books/periods'
import { stockroom, worthOf, type StockMove } from '../books/stock'
import { sum } from '../books/sums'
import { now } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

/**
 * One kind of goods with its own movements. The code below finds the first movement, the first one
 * after a span and the last one within it by position, so the order must hold.
 */
interface Kept {
  goods: Goods
  /** Oldest first. */
  movements: StockMove[]
}

/** The goods whose stock is counted, or was counted since that day, each with what became of it. */
function keptGoods(shop: Shop, { goodsname, dt }: { goodsname: string; dt: string }): Kept[] {
  const { goods, gone, movements } = stockroom(shop)
  const begin = dayStart(shop, dt)
  // Goods that have left the list are looked at too, or a report on past days would lose their
  // movements. Those whose stock isn't counted stay only if something moved since the first day
  // asked for.
  return [...goods, ...gone]
    .filter(({ GoodsName }) => GoodsName.includes(goodsname.trim()))
    .map(each => ({ goods: each, movements: movements.filter(({ goods_id }) => goods_id === each.Id) }))
    .filter(({ goods, movements }) => goods.isKcjs || movements.some(({ at }) => at >= begin))
}

/** The periods of a range in which the shop has kept a stock. */
function stockPeriods(shop: Shop, ask: ReportAsk, kept: Kept[]) {
  // Goods that never moved count as starting now. The extra now at the end also covers an empty
  // list, where Math.min would give Infinity and no valid date.
  const first = Math.min(...kept.map(({ movements }) => Number(movements[0]?.at ?? now())), Number(now()))
  return periodsOf(shop, ask, new Date(first))
}

/**
 * Reckons backwards from the present stock. With 10 on the shelf, moves of +5 and -2 in the span
 * and a later +3 that found 7, leftqty is 7 and initqty is 7 - 3 = 4. Without a later move, the
 * present StockNum is what was left.
 */
function figures(kept: Kept, span: Stretch) {
  const moved = within(kept.movements, span).map(({ quantity }) => quantity)
  // A move exactly at span.to already belongs to what comes after, and its before is the stock at
  // the end of the span.
  const later = kept.movements.find(({ at }) => at >= span.to)
  const leftqty = later ? later.before : kept.goods.StockNum
  // Negating an empty sum gives -0, which the || 0 turns into a plain 0.
  return {
    initqty: cents(leftqty - sum(moved)),
    inqty: sum(moved.filter(quantity => quantity > 0)),
    outqty: -sum(moved.filter(quantity => quantity < 0)) || 0,
    leftqty
  }
}

const named = ({ Id, ClassName, GoodsName, MeasureUnit }: Goods) => ({
  g_id: Id,
  cl_name: ClassName,
  g_name: GoodsName,
  unit: MeasureUnit
})

/** What came in (1) or went out (-1) of each goods within a span; nothing for goods that didn't move. */
function movedGoods(kept: Kept, span: Period, way: 1 | -1): PeriodMovedGoods[] {
  // Multiplying by way lets one test serve both directions: a move of -3 with way -1 gives 3 and
  // counts as going out.
  const moved = within(kept.movements, span).filter(({ quantity }) => quantity * way > 0)
  // Besides leaving out idle goods, this keeps the quantity above zero for the division below.
  if (!moved.length) return []
  const quantity = sum(moved.map(({ quantity }) => quantity * way))
  const value = sum(moved.map(worthOf))
  // The price is an average over the span: a value of 10 for 3 pieces gives 3.3333. The stock is
  // read around the moves of this direction only: from 4, moves of +5 and -2 give an incoming row
  // with initqty 4 and leftqty 9, though the span ends at 7.
  return [
    {
      ...named(kept.goods),
      g_code: kept.goods.GoodsID,
      dtstr: span.label,
      // costs have more decimals than money
      price: Number((value / quantity).toFixed(4)),
      ...(way === 1 ? { inqty: quantity, intotal: value } : { outqty: quantity, outtotal: value }),
      initqty: moved[0].before,
      leftqty: moved.at(-1)!.after
    }
  ]
}

const overview = (ask: Ask<'Report/Get_Stock_Inprpt'>, shop: Shop, way: 1 | -1) => {
  // The whole range is one span here, and its empty label leaves dtstr empty.
  const span = { label: '', ...daysOf(shop, ask) }
  return done({ realdata: keptGoods(shop, ask).flatMap(kept => movedGoods(kept, span, way)) })
}

function details(ask: Ask<'Report/Get_Stock_Inprpt_Detail'>, shop: Shop, way: 1 | -1) {
  const kept = keptGoods(shop, ask)
  const periods = stockPeriods(shop, ask, kept)
  // Paging comes after idle periods have been dropped, so recordcount counts rows that exist. Rows
  // are ordered by goods first, then by period.
  const { rows, total } = pageOf(
    kept.flatMap(each => periods.flatMap(period => movedGoods(each, period, way))),
    ask
  )
  return done({ realdata: rows, recordcount: total })
}

export const stockAnswers: Answers<StockEndpoints> = {
  'Report/Get_GoodsStock_Rpt': (ask, visit) => {
    const { shop } = needs(visit, '库存', '查看库存统计')
    const kept = keptGoods(shop, ask)
    const whole = daysOf(shop, ask)
    // realdata covers the whole range in one row for each goods. For detaildata rpttype is set to
    // 0 after the spread, so it overrides whatever the request asked for.
    return done({
      realdata: kept.map(each => ({ g_name: each.goods.GoodsName, ...figures(each, whole) })),
      detaildata: stockPeriods(shop, { ...ask, rpttype: 0 }, kept).flatMap(day =>
        kept.map(each => ({ ...named(each.goods), dtstr: day.label, ...figures(each, day) }))
      )
    })
  },
  'Report/Get_GoodsStock_Rpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '库存', '查看库存统计')
    const kept = keptGoods(shop, ask)
    const periods = stockPeriods(shop, ask, kept)
    // Unlike the reports on one direction, this gives a row for each pair of goods and period,
    // also where nothing moved.
    const { rows, total } = pageOf(
      kept.flatMap(each =>
        periods.map(period => ({ ...named(each.goods), dtstr: period.label, ...figures(each, period) }))
      ),
      ask
    )
    return done({ realdata: rows, recordcount: total })
  },
  'Report/Get_Stock_Inprpt': (ask, visit) => {
    const { shop } = needs(visit, '库存', '查看入库统计')
    return overview(ask, shop, 1)
  },
  'Report/Get_Stock_Inprpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '库存', '查看入库统计')
    return details(ask, shop, 1)
  },
  'Report/Get_Stock_outprpt': (ask, visit) => {
    const { shop } = needs(visit, '库存', '查看出库统计')
    return overview(ask, shop, -1)
  },
  'Report/Get_Stock_outprpt_Detail': (ask, visit) => {
    const { shop } = needs(visit, '库存', '查看出库统计')
    return details(ask, shop, -1)
  }
}
