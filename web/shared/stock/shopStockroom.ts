/*
 * Fulfils the Stockroom contract by posting to the shop's own endpoints. Requests are passed on as
 * they come, except where a comment says otherwise, and some lists of goods go through goodsIn
 * before the screens get them. Pages know only the contract, so the paths can differ from one
 * stockroom to another.
 */
import { dayAfterRange } from '../../core/dates'
import { post } from '../../core/requests'
import { freshLevels } from '../member/levels'
import { goodsIn } from './goodsIn'
import type { Stockroom } from './stockroom'

/** The stock of the shop itself. */
export const shopStockroom: Stockroom = {
  mark: '',
  log: '出入库明细',
  // the first day that counts no more
  lastDay: day => dayAfterRange(day, 0),
  days: { both: true },

  goods: ask => goodsIn(post('GoodsList/GetList', ask)),
  goodsById: ask => post('GoodsList/getGoods', ask),
  goodsLines: ask => post('GoodsList/GetGoodsDetail', ask),
  // The path is spelled as the endpoint's key has it; the types accept no other spelling.
  saveGoods: ask => post('GoodsList/SaveEidt', ask),
  // Takes whole goods but sends only their Id, under the name ID.
  deleteGoods: ({ Id }) => post('GoodsList/Delete', { ID: Id }),
  newCode: ask => post('GoodsList/GuidTo16String', ask),
  goodsForPackage: ask => goodsIn(post('GoodsList/GetGoodsListForType', ask)),
  labels: ask => post('Goods/GoodsLabel_getlist', ask),
  labelsById: ask => post('Goods/GoodsLabel_getlist_ids', ask),
  levels: freshLevels,

  classes: ask => post('goodsclass/GetList', ask),
  classRecords: ask => post('goodsclass/GetGoodsList', ask),
  addClass: ask => post('goodsclass/Add', ask),
  updateClass: ask => post('goodsclass/Update', ask),
  deleteClass: ask => post('goodsclass/Delete', ask),

  goodsToMove: ask => goodsIn(post('GoodsList/GetGoodsListForKucun', ask)),
  stockIn: ask => post('StockIn/StockOrder', ask),
  // useScan.ts writes this path and that of scanIn again to say what a booking is about, so a
  // change here must be made there too.
  stockOut: ask => post('StockAppropriation/AppropriationOrder', ask),
  // Optional in the contract, as is scanIn; scanning needs both.
  lookUp: ask => post('GoodsList/LookupBarcode', ask),
  scanIn: ask => post('StockIn/ScanStockIn', ask),
  movements: ask => post('StockIn/Get_StockList', ask),
  overview: ask => post('GoodsList/GetRealgoods', ask),

  goodsToCount: ask => goodsIn(post('GoodsList/GetGoodsListPandian', ask)),
  counts: ask => post('StockInventory/GetInventoryList', ask),
  countRecords: ask => post('StockInventory/GetInventoryDetailListMingxi', ask),
  countLines: ask => post('StockInventory/GetInventoryDetailList', ask),
  openCount: ask => post('StockInventory/GetCurrentInventoryAndDetailList', ask),
  addToCount: ask => post('StockInventory/AddInventoryAndDetails', ask),
  dropFromCount: ask => post('StockInventory/DelInventoryAndDetails', ask),
  bookCount: ask => post('StockInventory/SubmitStockOrder', ask),
  // Calling off and resuming are optional in the contract too.
  callOffCount: ask => post('StockInventory/CancelInventory', ask),
  resumeCount: ask => post('StockInventory/RecoveryInventory', ask)
}
