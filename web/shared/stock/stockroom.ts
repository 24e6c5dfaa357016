import type { Answer, Ask, Endpoints, MemberLevel } from '../../../contract'

/** A call like that of this endpoint, wherever it goes. */
export type Like<Path extends keyof Endpoints> = (ask: Ask<Path>) => Promise<Answer<Path>>

/**
 * The stockroom that a page works on: everything that its screens ask and save. The pages of the shop name the shop's
 * (`web/stock/stockroom.ts`); another one has other endpoints with the same forms.
 */
export interface Stockroom {
  // the catalogue
  goods: Like<'GoodsList/GetList'>
  goodsById: Like<'GoodsList/getGoods'>
  goodsLines: Like<'GoodsList/GetGoodsDetail'>
  saveGoods: Like<'GoodsList/SaveEidt'>
  deleteGoods: Like<'GoodsList/Delete'>
  newCode: Like<'GoodsList/GuidTo16String'>
  /** Goods for a package, or to go with others. */
  goodsForPackage: Like<'GoodsList/GetGoodsListForType'>
  labels: Like<'Goods/GoodsLabel_getlist'>
  labelsById: Like<'Goods/GoodsLabel_getlist_ids'>
  levels: () => Promise<Pick<MemberLevel, 'Id' | 'LevelName'>[]>

  // classes: those that goods are picked by, and the keeper's own list of them
  classes: Like<'goodsclass/GetList'>
  classRecords: Like<'goodsclass/GetGoodsList'>
  addClass: Like<'goodsclass/Add'>
  updateClass: Like<'goodsclass/Update'>
  deleteClass: Like<'goodsclass/Delete'>

  // what comes in and goes out
  goodsToMove: Like<'GoodsList/GetGoodsListForKucun'>
  stockIn: Like<'StockIn/StockOrder'>
  stockOut: Like<'StockAppropriation/AppropriationOrder'>
  lookUp: Like<'GoodsList/LookupBarcode'>
  scanIn: Like<'StockIn/ScanStockIn'>
  movements: Like<'StockIn/Get_StockList'>
  overview: Like<'GoodsList/GetRealgoods'>

  // stock-taking
  goodsToCount: Like<'GoodsList/GetGoodsListPandian'>
  counts: Like<'StockInventory/GetInventoryList'>
  /** The lines of all bills, and those of one. */
  countRecords: Like<'StockInventory/GetInventoryDetailListMingxi'>
  countLines: Like<'StockInventory/GetInventoryDetailList'>
  openCount: Like<'StockInventory/GetCurrentInventoryAndDetailList'>
  addToCount: Like<'StockInventory/AddInventoryAndDetails'>
  dropFromCount: Like<'StockInventory/DelInventoryAndDetails'>
  bookCount: Like<'StockInventory/SubmitStockOrder'>
  callOffCount: Like<'StockInventory/CancelInventory'>
  resumeCount: Like<'StockInventory/RecoveryInventory'>
}
