import type {
  ActionResult,
  Answer,
  Ask,
  CatalogueGoods,
  Endpoints,
  Envelope,
  MemberLevel,
  PageRows,
  StockTakingBill,
  StockTakingLine,
  StockTakingRecord,
  WareCountBill,
  WareCountLine,
  WareCountRecord,
  WareDifference
} from '../../../contract'
import type { DaysRule } from '../list/useList'

/** A call like that of this endpoint, wherever it goes. */
export type Like<Path extends keyof Endpoints> = (ask: Ask<Path>) => Promise<Answer<Path>>

/** The same with rows of a wider form: not every stockroom tells all of what the shop's does. */
type Rows<Path extends keyof Endpoints, Row> = (ask: Ask<Path>) => Promise<Envelope<PageRows<Row>>>

/** Stock-takings as every stockroom tells of them, with what only some do. */
export type CountBill = WareCountBill & Partial<StockTakingBill>
export type CountLine = Omit<WareCountLine, 'Expr1' | 'Price'> &
  Pick<StockTakingLine, 'GoodsCode'> &
  Partial<StockTakingLine & Pick<WareCountLine, 'Price'>>
export type CountRecord = WareCountRecord & Partial<StockTakingRecord>

/**
 * The stockroom that a page works on: everything that its screens ask and save, in the forms of the shop's own endpoints
 * (`shopStockroom.ts`). What a stockroom lacks, its screens don't show.
 */
export interface Stockroom {
  /**
   * Stands before whatever a booking is about. One account works in two stockrooms, and what was lost in one is neither
   * asked about nor taken for done in the other.
   */
  mark: '' | 'Ware'
  /** The page that lists what came in and went out. */
  log: string
  /** The last day of a range, as its lists are asked for it; and how long such a range may be. */
  lastDay: (day: string) => string
  days: DaysRule | 'any'

  // the catalogue
  goods: Like<'GoodsList/GetList'>
  goodsById: Like<'GoodsList/getGoods'>
  goodsLines: Like<'GoodsList/GetGoodsDetail'>
  saveGoods: Like<'GoodsList/SaveEidt'>
  deleteGoods: (goods: CatalogueGoods) => Promise<Envelope<ActionResult>>
  newCode: Like<'GoodsList/GuidTo16String'>
  /** Goods for a package, or to go with others. */
  goodsForPackage: Like<'GoodsList/GetGoodsListForType'>
  labels?: Like<'Goods/GoodsLabel_getlist'>
  labelsById?: Like<'Goods/GoodsLabel_getlist_ids'>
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
  lookUp?: Like<'GoodsList/LookupBarcode'>
  scanIn?: Like<'StockIn/ScanStockIn'>
  movements: Like<'StockIn/Get_StockList'>
  overview: Like<'GoodsList/GetRealgoods'>

  // stock-taking
  goodsToCount: Like<'GoodsList/GetGoodsListPandian'>
  counts: Rows<'StockInventory/GetInventoryList', CountBill>
  /** The lines of all bills, and those of one. */
  countRecords: Rows<'StockInventory/GetInventoryDetailListMingxi', CountRecord>
  countLines: Rows<'StockInventory/GetInventoryDetailList', CountLine>
  /** Only what was found too much or missing. */
  countDifferences?: Rows<'StockInventory/GetInventoryDetailListMingxi', WareDifference>
  openCount: Like<'StockInventory/GetCurrentInventoryAndDetailList'>
  addToCount: Like<'StockInventory/AddInventoryAndDetails'>
  dropFromCount: Like<'StockInventory/DelInventoryAndDetails'>
  bookCount: Like<'StockInventory/SubmitStockOrder'>
  callOffCount?: Like<'StockInventory/CancelInventory'>
  resumeCount?: Like<'StockInventory/RecoveryInventory'>
}
