/*
 * Books goods into and out of a shop's stockroom, and answers the questions about those movements.
 * Orders and scanned lists become lines of goods, quantity and price, are refused if empty, and go
 * to `deliver` or `takeOut`; the log and the day's figures then read the stockroom's movements
 * back. The sign of a quantity carries its direction, above zero for in and below zero for out,
 * and the filters, records and totals rely on that. Rights are checked in the table of answers at
 * the end, so the functions before it do not call `needs` themselves.
 */
import {
  readStockIn,
  readStockOut,
  transferMove,
  transferSent,
  type ActionResult,
  type Ask,
  type MovementsEndpoints,
  type StockMoveRecord
} from '../../../contract'
import { publicGoods } from '../barcodes'
import { goodsWithCode, saveGoods, setPrice } from '../books/catalogue'
import { cents } from '../books/fees'
import { classes } from '../books/goods'
import { daysOf, liesIn, today, within } from '../books/periods'
import { deliver, goodsOf, ownGoods, stockroom, takeOut, worthOf, type StockMove } from '../books/stock'
import { total } from '../books/sums'
import { now, timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, nested, refuse, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

/** A barcode may belong to goods that the shop has, or to none. */
function scanIn({ Rows }: Ask<'StockIn/ScanStockIn'>, visit: Visit) {
  const { shop } = visit
  if (!Rows.length) refuse('入库清单是空的')
  // An `Id` of 0 falls through to the barcode, so a row without an id still finds goods that carry
  // its code. The result is undefined when neither leads to goods.
  const known = (Id: number, Code: string) => Id || goodsWithCode(shop, Code)?.Id
  // All rows are checked before the second pass writes anything, so one bad row refuses the list
  // before goods are saved or prices set.
  for (const { Id, Code, Name, Qty, ClassId } of Rows) {
    if (!Number.isInteger(Qty) || Qty < 1) refuse(`${Name}的数量不正确`)
    const id = known(Id, Code)
    if (id) ownGoods(shop, id)
    else if (!classes(shop).some(each => each.Id === ClassId)) refuse(`请为 ${Name} 选择商品分类`)
  }
  const lines = Rows.map(({ Id, Code, Name, Qty, ClassId, XPrice, Price }) => {
    const basics = { GoodsID: Code, GoodsName: Name, GoodsClass: ClassId, MeasureUnit: '件', Price, XPrice, bjKc: 10 }
    // Looked up again instead of being kept from the first pass, so that goods saved for an
    // earlier row with the same new barcode can be found here and need not be saved twice.
    const id = known(Id, Code)
    // A `Price` of 0 leaves the price of known goods as it is. The delivery itself is booked at
    // `XPrice`.
    if (id && Price > 0) setPrice(shop, id, Price)
    return { goods_id: id ?? saveGoods(visit, basics, '').Id, quantity: Qty, price: XPrice }
  })
  deliver(visit, lines, '扫码入库')
}

/** What a stock-in or stock-out order has booked. */
export function stockIn({ data, Remark }: Ask<'StockIn/StockOrder'>, visit: Visit) {
  const lines = readStockIn(data).map(({ Id, quantity, XPrice }) => ({ goods_id: Id, quantity, price: XPrice }))
  if (!lines.length) refuse('入库清单是空的')
  deliver(visit, lines, Remark)
  return done<ActionResult>({ status: 1 })
}
export function stockOut({ data, Remark }: Ask<'StockAppropriation/AppropriationOrder'>, visit: Visit) {
  // Unlike a stock-in line, a line that goes out names no price.
  const lines = readStockOut(data).map(({ Id, quantity }) => ({ goods_id: Id, quantity }))
  if (!lines.length) refuse('出库清单是空的')
  takeOut(visit, lines, Remark)
  return done<ActionResult>({ status: 1 })
}

const ofName = (shop: Shop, text: string) => (id: number) => {
  // The text is put in capitals for `NameCode` alone; the name has to contain it as typed. An
  // empty text is contained in every name and so filters nothing out.
  const { GoodsName, NameCode } = goodsOf(shop, id)
  return GoodsName.includes(text) || NameCode.includes(text.toUpperCase())
}

/** Transfers have one code, and are asked for by two: which way they went tells them apart. */
const isOfType = (type: string) => (move: StockMove) => {
  if (!type) return true
  if (move.ManType !== transferMove) return type === String(move.ManType)
  // A transfer of 3 answers to `transferMove`, one of -3 to `transferSent`, although both carry
  // the same `ManType`.
  return type === String(move.quantity > 0 ? transferMove : transferSent)
}

type MovesAsked = Pick<Ask<'StockIn/Get_StockList'>, 'Btime' | 'Etime' | 'goodsname' | 'goodsclass'>

/** The movements that a log asks for, the newest first. `Etime` is the first day that counts no more. */
export function movesAsked(shop: Shop, asked: MovesAsked, isOfType: (move: StockMove) => boolean) {
  const days = daysOf(shop, { dt: asked.Btime, ed: asked.Etime })
  const isNamed = ofName(shop, asked.goodsname)
  // `filter` has made a new array by the time `reverse` runs, so the stockroom keeps its own
  // order, in which later movements are taken to stand last.
  return stockroom(shop)
    .movements.filter(({ at }) => liesIn(at, days))
    .filter(isOfType)
    .filter(({ goods_id }) => !asked.goodsclass || goodsOf(shop, goods_id).classId === Number(asked.goodsclass))
    .filter(({ goods_id }) => isNamed(goods_id))
    .reverse()
}

/**
 * `other` is the shop at the far end: with a quantity of 5 it becomes `OutShop` and this shop
 * `InShop`, with -5 they change places. `Number` keeps its sign.
 */
export function moveRecord(shop: Shop, { at, goods_id, ManType, quantity, price, other }: StockMove): StockMoveRecord {
  const { GoodsName, ClassName, GoodsType, MeasureUnit } = goodsOf(shop, goods_id)
  const [OutShop, InShop] = quantity > 0 ? [other, shop.id] : [shop.id, other]
  return {
    CreateTime: timeText(at),
    GoodsName,
    ClassName,
    GoodsType,
    ManType,
    OutShop,
    InShop,
    Number: quantity,
    MeasureUnit,
    GoodsPrice: price
  }
}

/** What came in today (1), or went out (-1). */
export const movedToday = (shop: Shop, way: 1 | -1) =>
  within(stockroom(shop).movements, today(shop, now())).filter(({ quantity }) => quantity * way > 0)

/** What a supplier has brought for the first time waits for its class. */
const unclassed = { Id: 0, ClassName: '未分类' }

/**
 * The stock figures cover just the goods with `isKcjs` set, while today's movements are taken
 * whatever their goods.
 */
export function overview(shop: Shop) {
  const counted = stockroom(shop).goods.filter(({ isKcjs }) => isKcjs)
  const pieces = (rows: typeof counted) => total(rows, ({ StockNum }) => StockNum)
  const worth = (rows: typeof counted) => total(rows, ({ StockNum, XPrice }) => cents(StockNum * XPrice))
  // Multiplying by `way` turns what went out positive: a movement of -4 with `way` -1 counts as 4
  // pieces. Goods moved several times today appear once in `kinds`, but once for each movement in
  // `rows`.
  const moved = (way: 1 | -1) => {
    const rows = movedToday(shop, way)
    return {
      kinds: [...new Set(rows.map(({ goods_id }) => goods_id))].map(Id => ({ Id })),
      pieces: total(rows, ({ quantity }) => quantity * way),
      worth: total(rows, worthOf),
      rows: rows.map(({ goods_id, quantity, price }) => {
        const { ClassName, GoodsName } = goodsOf(shop, goods_id)
        return { ClassName, GoodsName, Number: quantity * way, GoodsPrice: price }
      })
    }
  }
  const [taken, gone] = [moved(1), moved(-1)]
  return {
    ds: [
      {
        a1: counted.length,
        a2: pieces(counted),
        a3: worth(counted),
        b2: taken.pieces,
        b3: taken.worth,
        c2: gone.pieces,
        c3: gone.worth
      }
    ],
    ds1: taken.kinds,
    ds2: gone.kinds,
    ds3: [...classes(shop), unclassed].flatMap(({ Id, ClassName }) => {
      const own = counted.filter(({ classId }) => classId === Id)
      // A class with an Id is listed even when it is empty; the one with Id 0 appears only if
      // counted goods still wait there.
      return Id || own.length ? [{ ClassName, d3: own.length, d1: pieces(own), d2: worth(own) }] : []
    }),
    ds5: taken.rows,
    ds6: gone.rows
  }
}

export const movementsAnswers: Answers<MovementsEndpoints> = {
  'StockIn/StockOrder': (ask, visit) => {
    needs(visit, '商品入库')
    return stockIn(ask, visit)
  },
  'StockIn/ScanStockIn': (ask, visit) => {
    // the list of goods leads here, and so does every delivery
    needs(visit, '添加商品', '商品入库')
    return nested(() => scanIn(ask, visit))
  },
  'StockAppropriation/AppropriationOrder': (ask, visit) => {
    needs(visit, '商品出库')
    return stockOut(ask, visit)
  },
  'GoodsList/LookupBarcode': ({ Code, WithPublic }, visit) => {
    const { shop } = needs(visit, '库存管理')
    const local = goodsWithCode(shop, Code)
    // The public catalogue is consulted only if the caller wants it and the shop has no goods with
    // this code.
    return done({ local, pub: WithPublic && !local ? publicGoods(Code) : undefined })
  },

  'StockIn/Get_StockList': ({ rpttype, ...ask }, visit) => {
    const { shop } = needs(visit, '出入库明细')
    // Records are made for the rows of this page alone, while `total` counts all the movements
    // found.
    const { rows, total } = pageOf(movesAsked(shop, ask, isOfType(rpttype)), ask)
    return done({ rows: rows.map(move => moveRecord(shop, move)), total })
  },
  'GoodsList/GetRealgoods': (_ask, visit) => {
    const { shop } = needs(visit, '商品概览')
    return done(overview(shop))
  }
}
