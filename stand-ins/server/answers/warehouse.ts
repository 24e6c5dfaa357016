/*
 * Gives a warehouse its own set of endpoints over the stock, catalogue and counting that shops use
 * too. Many answers are the shop's own, run through asKeeper with full stock rights; the rest read
 * the books and rename or recode fields to suit the warehouse's pages. Lists are filtered first
 * and then cut by pageOf, so totals cover all that was found. What is exported is a wrapped table
 * that looks at the shop on each call and refuses, before the answer runs, unless it is a
 * warehouse.
 */
import {
  stockMoveType,
  type MovedToday,
  type StoredPicture,
  type WareGoods,
  type WarehouseEndpoints
} from '../../../contract'
import { classOf, deleteClass, deleteGoods, saveClass, saveGoods } from '../books/catalogue'
import { addToCount, bookCount, countOf, countStates, dropFromCount, openCount } from '../books/counting'
import { classes, type Goods } from '../books/goods'
import { saveListing } from '../books/ownListings'
import { goodsOf, stockroom, worthOf, type StockMove } from '../books/stock'
import { suppliers } from '../books/suppliers'
import { dayText, timeDigits, timeOf } from '../clock'
import { staffOf } from '../books/staff'
import type { Shop } from '../company'
import { deletePicture } from '../pictures'
import { needs, rightsOf } from '../rights'
import { done, nested, refuse, type Visit } from '../visit'
import { askedGoods, catalogueAnswers, catalogueGoods } from './catalogue'
import { bill, countsOf, foundOn, goodsToCount, line, recordsOf } from './counting'
import { askedListings } from './listings'
import { movedToday, moveRecord, movesAsked, overview, stockIn, stockOut } from './movements'
import { pageOf } from './paging'
import { stockAnswers } from './stock'
import type { Answers } from './types'

/** A warehouse's own endpoints for the same stock. Their pages ask for no right: only a warehouse's accounts come here. */

const everything = rightsOf(['库存'])
/** What a shop shows to those with a right, a warehouse shows to all of its accounts. */
const asKeeper =
  <Ask, Result>(answer: (ask: Ask, visit: Visit) => Result) =>
  (ask: Ask, visit: Visit) =>
    answer(ask, { ...visit, operator: { ...visit.operator, role: { ...visit.operator.role!, rights: everything } } })

/**
 * Adds to the catalogue's view a state, 0 when none was set, and the pictures just as they are
 * stored, as JSON text.
 */
const wareGoods = (goods: Goods): WareGoods => ({
  ...catalogueGoods(goods),
  State: goods.State ?? 0,
  Images: goods.pictures
})

/** The last day of a range counts: the first one that doesn't. */
function dayAfter(day: string) {
  // setDate carries over the end of a month: 2027-02-28 becomes day 29 of February, which is
  // 2027-03-01. The books take the end of a range as excluded, so without this step the last day
  // asked for would be missing.
  const date = timeOf(day)
  date.setDate(date.getDate() + 1)
  return dayText(date)
}

/** Deletes goods, and of the files that are named those that were stored for them. */
function deleteWithPictures(shop: Shop, id: number, keys: string) {
  // Has to be read before the goods are deleted, as they are looked up by their id. Goods without
  // pictures count as an empty list.
  const stored = JSON.parse(goodsOf(shop, id).pictures ?? '[]') as StoredPicture[]
  // Comes before the files: if the deletion is refused, the error leaves here and the pictures
  // stay.
  deleteGoods(shop, id)
  // A file goes only if it is both stored with these goods and named in the request. Whole keys
  // are compared, so a key that merely begins like another one doesn't match.
  for (const { response } of stored)
    if (response?.key && keys.split(',').includes(response.key)) deletePicture(response.key)
}

/** Goods that came in today (1) or went out (-1), one row for each kind. */
function kindsToday(shop: Shop, way: 1 | -1): MovedToday[] {
  const moves = movedToday(shop, way)
  // The Set keeps each id once, in the order of its first movement, so goods that moved five times
  // today still make one row.
  return [...new Set(moves.map(({ goods_id }) => goods_id))].map(id => {
    const { ClassName, GoodsName, Price } = goodsOf(shop, id)
    const own = moves.filter(({ goods_id }) => goods_id === id)
    // Quantities that go out are negative, and the way turns them round: -2 and -3 with way -1
    // make 5.
    const Number = own.reduce((sum, { quantity }) => sum + quantity * way, 0)
    // GoodsPrice becomes the average over today's movements, not the price of one of them: 2
    // pieces worth 10 and 3 worth 20 give 30 / 5 = 6.
    const cost = own.reduce((sum, move) => sum + worthOf(move), 0)
    return { ClassName, GoodsName, Number, GoodsPrice: cost / Number, Price }
  })
}

/** A movement by the codes of the warehouse's log. */
const wareCode = ({ ManType, quantity }: StockMove) => stockMoveType(ManType, quantity > 0 ? 1 : 0, 1).ware

/**
 * The check for a warehouse isn't in here but is put around each entry on export, so these answers
 * may take it as done. Entries wrapped in asKeeper hand on a copy of the visit, and the operator's
 * real rights stay unchanged. A new entry that borrows a shop's answer needs the same wrapping, or
 * that answer's own question for a right meets the operator's real ones.
 */
const warehouseOnly: Answers<WarehouseEndpoints> = {
  'WareGoodsList/WareGetList': (ask, visit) => {
    // Two lists share this path: an ask with goodsInfo searches the warehouse's goods by name, one
    // without it is for listings.
    if (!('goodsInfo' in ask)) return done(pageOf(askedListings(ask, visit), ask))
    const { shop } = visit
    // A name of nothing but spaces is trimmed to an empty one, which every name includes, so all
    // goods are found.
    const wanted = ask.goodsInfo.GoodsName.trim()
    const found = stockroom(shop).goods.filter(({ GoodsName }) => GoodsName.includes(wanted))
    return done(pageOf(askedGoods(ask, found).map(wareGoods), ask))
  },
  'WareGoodsList/WareSaveEidt': (ask, visit) =>
    'models' in ask
      ? nested(() => saveGoods(visit, ask.models, ask.packageList))
      : done({ result: saveListing(needs(visit, '库存'), ask) ? 1 : 0 }),
  'WareGoodsList/WaregetGoods': asKeeper(catalogueAnswers['GoodsList/getGoods']),
  'WareGoodsList/WareGetGoodsDetail': asKeeper(catalogueAnswers['GoodsList/GetGoodsDetail']),
  'WareGoodsList/GuidTo16String': asKeeper(catalogueAnswers['GoodsList/GuidTo16String']),
  'WareGoodsList/WareDelete': ({ ID, keys = '' }, { shop }) => nested(() => deleteWithPictures(shop, ID, keys)),
  'WareGoodsList/WareGetGoodsListForType': asKeeper(catalogueAnswers['GoodsList/GetGoodsListForType']),
  'WareGoodsList/WareGetGoodsListFor': asKeeper(catalogueAnswers['GoodsList/GetGoodsListFor']),
  'WareGoodsList/WareGetAdvanceSearchParam': (_ask, { shop }) =>
    done({
      a: classes(shop).map(({ Id, ClassName }) => ({ Id, ClassName })),
      b: staffOf(shop).map(({ Id, MasterName }) => ({ id: Id, text: MasterName }))
    }),
  'WareMemLevel/WareLevelSelectList': (_ask, { shop }) => done(suppliers[shop.id]?.levels ?? []),

  'Waregoodsclass/WareGetList': (_ask, { shop }) =>
    done({ rows: classes(shop).map(({ Id, ClassName }) => ({ Id, ClassName })) }),
  'Waregoodsclass/WareGetGoodsList': asKeeper(catalogueAnswers['goodsclass/GetGoodsList']),
  'Waregoodsclass/WareAdd': ({ model }, { shop }) => nested(() => saveClass(shop, { ...model, Id: 0 })),
  'Waregoodsclass/WareUpdate': ({ model }, { shop }) =>
    nested(() => saveClass(shop, { ...model, Id: classOf(shop, model.Id).Id })),
  'Waregoodsclass/WareDelete': ({ ID }, { shop }) => nested(() => deleteClass(shop, ID)),

  'WareStockIn/WareStockOrder': stockIn,
  'WareStockAppropriation/WareAppropriationOrder': stockOut,
  'WareStockIn/Get_StockList': ({ rpttype, Etime, ...ask }, { shop }) => {
    // An empty rpttype lets all movements through. The filter's code arrives as text, so the
    // number is made text before the two are compared.
    const isOfType = (move: StockMove) => !rpttype || String(wareCode(move)) === rpttype
    // With Etime 2027-03-10 the books are asked up to 2027-03-11, which takes in all of the 10th.
    // The rows below set CreateTime and ManType after spreading the record, so theirs win; ManType
    // there tells only the way, 1 for out and 0 for in.
    const { rows, total } = pageOf(movesAsked(shop, { ...ask, Etime: dayAfter(Etime) }, isOfType), ask)
    return done({
      rows: rows.map(move => ({
        ...moveRecord(shop, move),
        CreateTime: timeDigits(move.at),
        ManType: move.quantity < 0 ? 1 : 0
      })),
      total
    })
  },
  'WareGoodsList/WareGetRealgoods': (_ask, { shop }) => {
    // The two pages number their columns differently: the overview's d3, d1 and d2 become d1, d2
    // and d3 here. Mixing them up breaks no type but puts figures under the wrong heading.
    const { ds, ds3 } = overview(shop)
    return done({
      ds,
      ds1: kindsToday(shop, 1),
      ds2: kindsToday(shop, -1),
      ds3: ds3.map(({ ClassName, d3, d1, d2 }) => ({ ClassName, d1: d3, d2: d1, d3: d2 }))
    })
  },

  'WareStockInventory/GetInventoryList': ({ ed, ...ask }, { shop }) => {
    const { rows, total } = pageOf(countsOf(shop, { ...ask, ed: dayAfter(ed) }, ask.StaffID), ask)
    return done({
      rows: rows.map(count => {
        // Takes two fields out of the bill by naming them; all the others are handed on.
        const { Id: _id, MasterName: _name, ...told } = bill(count)
        return told
      }),
      total
    })
  },
  'WareStockInventory/GetInventoryDetailListMingxi': ({ ed, ...ask }, { shop }) =>
    done(pageOf(recordsOf(shop, countsOf(shop, { ...ask, ed: dayAfter(ed) }, ask.MasterID)), ask)),
  'WareStockInventory/GetProfitAndLossBillDetailList': ({ ed, ...ask }, { shop }) => {
    const booked = countsOf(shop, { ...ask, ed: dayAfter(ed) }, ask.MasterID)
    // Keeps the records where at least one of the two numbers isn't 0. This happens before paging,
    // so the total counts just these.
    const found = recordsOf(shop, booked).filter(each => each.ReservedNumber2 || each.ReservedNumber3)
    return done(pageOf(found, ask))
  },
  'WareStockInventory/GetInventoryDetailList': ({ BillCode, ...ask }, { shop }) => {
    // An unknown BillCode isn't refused here: without a count there are no lines, and the page is
    // empty.
    const count = countOf(shop, BillCode)
    const { rows, total } = pageOf(count?.lines ?? [], ask)
    return done({
      rows: rows.map(each => {
        // StockNum changes its meaning with the state of the count. While it waits, a book stock
        // of 12 is told as both StockNum and ReservedNumber1; afterwards StockNum is the number
        // counted, say 10, and ReservedNumber1 stays as the line has it.
        const { GoodsCode, Number, StockNum, ...told } = line(shop)(each)
        return {
          ...told,
          Expr1: GoodsCode,
          Price: goodsOf(shop, each.goods_id).Price,
          // nobody has counted what waits: it follows the books
          ...(count?.state === countStates.waiting ? { StockNum, ReservedNumber1: StockNum } : { StockNum: Number })
        }
      }),
      total
    })
  },
  'WareStockInventory/GetCurrentInventoryAndDetailList': (_ask, visit) => done(openCount(visit).BillCode),
  'WareStockInventory/AddInventoryAndDetails': ({ PandianBill: { BillCode, GoodsID } }, visit) =>
    done(addToCount(visit, BillCode, GoodsID).Id),
  'WareStockInventory/DelInventoryAndDetails': ({ Id }, visit) => done(dropFromCount(visit, Id)),
  'WareStockInventory/SubmitStockOrder': ({ BillCode, list, Remark }, visit) =>
    done(bookCount(visit, BillCode, foundOn(list), Remark)),
  'WareGoodsList/WareGetGoodsListPandian': (ask, { shop }) => {
    const { rows, total } = pageOf(goodsToCount(shop, ask), ask)
    return done({
      rows: rows.map(goods => {
        // The catalogue's GoodsID goes out under the name GoodsCode, and not under both.
        const { GoodsID, ...told } = catalogueGoods(goods)
        return { ...told, GoodsCode: GoodsID }
      }),
      total
    })
  },

  'WareReport/Get_GoodsStock_Rpt': asKeeper(stockAnswers['Report/Get_GoodsStock_Rpt']),
  'WareReport/Get_GoodsStock_Rpt_Detail': ({ catename: _class, roomname: _room, ...ask }, visit) =>
    asKeeper(stockAnswers['Report/Get_GoodsStock_Rpt_Detail'])({ ...ask, goodsname: '' }, visit),
  'WareReport/Get_Stock_Inprpt': asKeeper(stockAnswers['Report/Get_Stock_Inprpt']),
  'WareReport/Get_Stock_Inprpt_Detail': asKeeper(stockAnswers['Report/Get_Stock_Inprpt_Detail']),
  'WareReport/Get_Stock_outprpt': asKeeper(stockAnswers['Report/Get_Stock_outprpt']),
  'WareReport/Get_Stock_outprpt_Detail': asKeeper(stockAnswers['Report/Get_Stock_outprpt_Detail'])
}

/** A tea house's cashier could change its stock through them. */
export const warehouseAnswers = Object.fromEntries(
  Object.entries(warehouseOnly).map(([path, answer]) => [
    path,
    (ask: never, visit: Visit) =>
      visit.shop.warehouse ? (answer as (...given: unknown[]) => unknown)(ask, visit) : refuse('没有权限')
  ])
) as unknown as typeof warehouseOnly
