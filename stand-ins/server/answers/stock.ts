import type { Ask, PeriodMovedGoods, ReportAsk, StockEndpoints } from '../../../contract'
import { cents } from '../books/fees'
import type { Goods } from '../books/goods'
import { stockroom, type StockMove } from '../books/stock'
import { dayText, now, timeOf } from '../clock'
import type { Shop } from '../company'
import { done } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

interface Kept {
  goods: Goods
  /** Oldest first. */
  movements: StockMove[]
}

/** The goods whose stock is counted, or was counted since that day, each with what became of it. */
function keptGoods(shop: Shop, { goodsname, dt }: { goodsname: string; dt: string }): Kept[] {
  const { goods, gone, movements } = stockroom(shop)
  return [...goods, ...gone]
    .filter(({ GoodsName }) => GoodsName.includes(goodsname.trim()))
    .map(each => ({ goods: each, movements: movements.filter(({ goods_id }) => goods_id === each.Id) }))
    .filter(({ goods, movements }) => goods.isKcjs || movements.some(({ at }) => at >= timeOf(dt)))
}

interface Span {
  dtstr: string
  from: Date
  to: Date
}

/** The days, months or years of a range in which the shop has kept a stock, oldest first. */
function periodsOf({ dt, ed, rpttype }: ReportAsk, kept: Kept[]): Span[] {
  const start = Math.min(...kept.map(({ movements }) => Number(movements[0]?.at ?? now())))
  const end = Math.min(Number(timeOf(ed)), Number(now()))
  const periods: Span[] = []
  for (let from = timeOf(dayText(new Date(Math.max(Number(timeOf(dt)), start)))); Number(from) < end;) {
    const to = new Date(from)
    if (rpttype === 0) to.setDate(to.getDate() + 1)
    else if (rpttype === 1) to.setMonth(to.getMonth() + 1, 1)
    else to.setFullYear(to.getFullYear() + 1, 0, 1)
    periods.push({ dtstr: dayText(from).slice(0, [10, 7, 4][rpttype]), from, to })
    from = to
  }
  return periods
}

const within = ({ movements }: Kept, { from, to }: Omit<Span, 'dtstr'>) =>
  movements.filter(({ at }) => at >= from && at < to)
const sum = (numbers: number[]) => cents(numbers.reduce((total, number) => total + number, 0))

function figures(kept: Kept, span: Omit<Span, 'dtstr'>) {
  const moved = within(kept, span).map(({ quantity }) => quantity)
  const later = kept.movements.find(({ at }) => at >= span.to)
  const leftqty = later ? later.before : kept.goods.StockNum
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
function movedGoods(kept: Kept, span: Span, way: 1 | -1): PeriodMovedGoods[] {
  const moved = within(kept, span).filter(({ quantity }) => quantity * way > 0)
  if (!moved.length) return []
  const quantity = sum(moved.map(({ quantity }) => quantity * way))
  const value = sum(moved.map(({ quantity, price }) => quantity * way * price))
  return [
    {
      ...named(kept.goods),
      g_code: kept.goods.GoodsID,
      dtstr: span.dtstr,
      price: cents(value / quantity),
      ...(way === 1 ? { inqty: quantity, intotal: value } : { outqty: quantity, outtotal: value }),
      initqty: moved[0].before,
      leftqty: moved.at(-1)!.after
    }
  ]
}

const overview = (ask: Ask<'Report/Get_Stock_Inprpt'>, shop: Shop, way: 1 | -1) => {
  const span = { dtstr: '', from: timeOf(ask.dt), to: timeOf(ask.ed) }
  return done({ realdata: keptGoods(shop, ask).flatMap(kept => movedGoods(kept, span, way)) })
}

function details(ask: Ask<'Report/Get_Stock_Inprpt_Detail'>, shop: Shop, way: 1 | -1) {
  const kept = keptGoods(shop, ask)
  const periods = periodsOf(ask, kept)
  const { rows, total } = pageOf(
    kept.flatMap(each => periods.flatMap(period => movedGoods(each, period, way))),
    ask
  )
  return done({ realdata: rows, recordcount: total })
}

export const stockAnswers: Answers<StockEndpoints> = {
  'Report/Get_GoodsStock_Rpt': (ask, { shop }) => {
    const kept = keptGoods(shop, ask)
    const whole = { from: timeOf(ask.dt), to: timeOf(ask.ed) }
    return done({
      realdata: kept.map(each => ({ g_name: each.goods.GoodsName, ...figures(each, whole) })),
      detaildata: periodsOf({ ...ask, rpttype: 0 }, kept).flatMap(day =>
        kept.map(each => ({ ...named(each.goods), dtstr: day.dtstr, ...figures(each, day) }))
      )
    })
  },
  'Report/Get_GoodsStock_Rpt_Detail': (ask, { shop }) => {
    const kept = keptGoods(shop, ask)
    const periods = periodsOf(ask, kept)
    const { rows, total } = pageOf(
      kept.flatMap(each =>
        periods.map(period => ({ ...named(each.goods), dtstr: period.dtstr, ...figures(each, period) }))
      ),
      ask
    )
    return done({ realdata: rows, recordcount: total })
  },
  'Report/Get_Stock_Inprpt': (ask, { shop }) => overview(ask, shop, 1),
  'Report/Get_Stock_Inprpt_Detail': (ask, { shop }) => details(ask, shop, 1),
  'Report/Get_Stock_outprpt': (ask, { shop }) => overview(ask, shop, -1),
  'Report/Get_Stock_outprpt_Detail': (ask, { shop }) => details(ask, shop, -1)
}
