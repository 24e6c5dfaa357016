/*
 * Maps the operations of the shared Stockroom onto the warehouse's endpoints, so that code written
 * against that interface can work on either. Most entries pass the query straight on; the others
 * add fixed fields, rename what comes back or unwrap the result. The seller's variant spreads the
 * warehouse object and replaces two entries, so a change to any other entry reaches both.
 */
import type { Envelope, GoodsListQuery, PageRows, WareGoods } from '../../contract'
import { resultOf } from '../core/accepted'
import { post } from '../core/requests'
import { picturesIn } from '../shared/goods/pictures/album'
import { inRows } from '../shared/list/inRows'
import { goodsIn } from '../shared/stock/goodsIn'
import type { Stockroom } from '../shared/stock/stockroom'

// what sellers offer in the mall is listed and saved under the same names, by other bodies
export const wareGoods = (ask: GoodsListQuery) =>
  goodsIn(post('WareGoodsList/WareGetList', ask) as Promise<Envelope<PageRows<WareGoods>>>)

/** The stock of a supplier's warehouse. Some of its records name things differently than the shop's. */
export const warehouse: Stockroom = {
  mark: 'Ware',
  log: '调拨管理',
  lastDay: day => day,
  days: 'any',

  goods: wareGoods,
  goodsById: ask => post('WareGoodsList/WaregetGoods', ask),
  goodsLines: ask => post('WareGoodsList/WareGetGoodsDetail', ask),
  saveGoods: ask => post('WareGoodsList/WareSaveEidt', ask) as ReturnType<Stockroom['saveGoods']>,
  deleteGoods: ({ Id }) => post('WareGoodsList/WareDelete', { ID: Id }),
  newCode: ask => post('WareGoodsList/GuidTo16String', ask),
  goodsForPackage: ask => goodsIn(post('WareGoodsList/WareGetGoodsListForType', ask)),
  // Asks for the result itself through resultOf, where most neighbours hand on the whole answer.
  levels: () => resultOf(post('WareMemLevel/WareLevelSelectList', { hasInit: false })),

  classes: ask => post('Waregoodsclass/WareGetList', ask),
  classRecords: ask => post('Waregoodsclass/WareGetGoodsList', ask),
  addClass: ask => post('Waregoodsclass/WareAdd', ask),
  updateClass: ask => post('Waregoodsclass/WareUpdate', ask),
  deleteClass: ask => post('Waregoodsclass/WareDelete', ask),

  goodsToMove: ask => goodsIn(post('WareGoodsList/WareGetGoodsListFor', ask)),
  stockIn: ask => post('WareStockIn/WareStockOrder', ask),
  // OutShop comes after the spread, so it replaces whatever the query brings; `sort` below does
  // the same.
  stockOut: ask => post('WareStockAppropriation/WareAppropriationOrder', { ...ask, OutShop: 0 }),
  movements: ask => post('WareStockIn/Get_StockList', { ...ask, sort: '' }),
  async overview(ask) {
    const answer = await post('WareGoodsList/WareGetRealgoods', ask)
    // A refusal, or an answer without `ds`, goes back untouched, as there is nothing to rearrange
    // and the caller still needs its code.
    if (answer.code === '0' || !answer.result?.ds) return answer as Awaited<ReturnType<Stockroom['overview']>>
    // The three figures of a class move round by one place: d1 5, d2 20, d3 300 become d3 5, d1
    // 20, d2 300. Whatever isn't named here stays in `sums` unchanged.
    const { ds3, ds1, ds2, ...sums } = answer.result
    // here classes tell kinds, pieces and value in this order
    const classes = (ds3 ?? []).map(({ ClassName, d1, d2, d3 }) => ({ ClassName, d3: d1, d1: d2, d2: d3 }))
    // ds1 and ds2 are handed on twice, the second time as ds5 and ds6.
    return {
      ...answer,
      result: { ...sums, ds1, ds2, ds3: classes, ds5: ds1, ds6: ds2 }
    }
  },

  // GoodsID is overwritten with the goods' code, so rows from here must not be matched by GoodsID
  // against rows of other lists.
  goodsToCount: ask =>
    goodsIn(
      inRows(post('WareGoodsList/WareGetGoodsListPandian', ask), goods => ({ ...goods, GoodsID: goods.GoodsCode }))
    ),
  counts: ask => post('WareStockInventory/GetInventoryList', ask),
  countRecords: ask => post('WareStockInventory/GetInventoryDetailListMingxi', ask),
  // The code of a counted line arrives as Expr1 and is copied to GoodsCode; Expr1 stays on the
  // line.
  countLines: ask =>
    inRows(post('WareStockInventory/GetInventoryDetailList', ask), line => ({ ...line, GoodsCode: line.Expr1 })),
  countDifferences: ask => post('WareStockInventory/GetProfitAndLossBillDetailList', ask),
  openCount: ask => post('WareStockInventory/GetCurrentInventoryAndDetailList', ask),
  // The whole query travels nested under PandianBill, unlike the other count requests.
  addToCount: ask => post('WareStockInventory/AddInventoryAndDetails', { PandianBill: ask }),
  dropFromCount: ask => post('WareStockInventory/DelInventoryAndDetails', ask),
  bookCount: ask => post('WareStockInventory/SubmitStockOrder', ask)
}

/** The same from the seller's page, which deletes the pictures of goods with them. */
export const ofSeller: Stockroom = {
  ...warehouse,
  // Drops the query it is given, so filters or pages asked for have no effect here.
  classes: () => post('Waregoodsclass/WareGetList', undefined),
  deleteGoods({ Id, Images }) {
    // Pictures without a stored key are skipped; the rest are joined by commas, as in "a,b".
    const keys = picturesIn(Images)
      .flatMap(picture => picture?.response?.key ?? [])
      .join(',')
    return post('WareGoodsList/WareDelete', { ID: Id, keys })
  }
}
