import type { ActionResult, Envelope, Json, PageIndexQuery, PageRows, PageRowsQuery, ReportAsk } from './base'
import type {
  CatalogueEndpoints,
  CatalogueGoods,
  ClassRecord,
  GoodsListQuery,
  GoodsToSave,
  StoredPicture
} from './catalogue'
import type { CountingEndpoints, StockTakingBill, StockTakingRecord } from './counting'
import type { GoodsClass } from './goods'
import type { MemberLevel } from './levels'
import type { ListingsQuery, ListingToSave, MallListing } from './listings'
import type { MovedToday, MovementsEndpoints, StockOverview } from './movements'
import type { StockEndpoints } from './stock'

/** The stock of a warehouse: the same as that of a shop, asked under names of its own. */

/** The goods as the warehouse lists them. */
export interface WareGoods extends CatalogueGoods {
  /** 0 or none: on sale. */
  State?: number | null
  /** Every picture that was stored for them. */
  Images?: Json<StoredPicture[]> | null
}

/** Goods to be counted. */
interface WareGoodsToCount extends Omit<CatalogueGoods, 'GoodsID'> {
  /** Barcode. */
  GoodsCode: string
}
/** A line of a stock-taking. */
export interface WareCountLine {
  Id: number
  /** `Id` of the goods. */
  GoodsID: number
  /** Barcode. */
  Expr1: string
  GoodsName: string
  ClassName: string
  MeasureUnit: string
  Price: number
  StockNum: number
  /** What was found; then what was found too much, and what was missing. */
  ReservedNumber1: number
  ReservedNumber2: number
  ReservedNumber3: number
}

export type WareCountBill = Omit<StockTakingBill, 'Id' | 'MasterName'>

type Difference =
  | 'BillCode'
  | 'MasterName'
  | 'CreateTime'
  | 'ClassName'
  | 'GoodsName'
  | 'GoodsCode'
  | 'MeasureUnit'
  | 'ReservedNumber2'
  | 'ReservedNumber3'
  | 'Remark'
/** What a stock-taking found too much or missing. */
export type WareDifference = Pick<StockTakingRecord, Difference>
export type WareCountRecord = Pick<
  StockTakingRecord,
  Difference | 'BillType' | 'GoodsPrice' | 'Number' | 'ReservedNumber1'
>

/** `ed` is the last day that counts. */
interface CountDays extends PageRowsQuery {
  st: string
  ed: string
}

interface WareOverview extends Pick<StockOverview, 'ds'> {
  /** Goods that came in today, and those that went out: one row for each kind. */
  ds1: MovedToday[]
  ds2: MovedToday[]
  /** The classes with their kinds, pieces and value, in this order: not as a shop has them. */
  ds3: { ClassName: string; d1: number; d2: number; d3: number }[]
}

type Nothing = Record<string, never>

export interface WarehouseEndpoints {
  /** The sellers' pages ask and save listings here: what is asked tells them from goods. */
  'WareGoodsList/WareGetList':
    | { ask: GoodsListQuery; answer: Envelope<PageRows<WareGoods>> }
    | { ask: ListingsQuery; answer: Envelope<PageRows<MallListing>> }
  /** For a listing, 0 says that there is not enough stock. */
  'WareGoodsList/WareSaveEidt':
    | { ask: { t: 1 | 2; packageList: string; models: GoodsToSave }; answer: Envelope<ActionResult> }
    | { ask: ListingToSave; answer: Envelope<{ result: number }> }
  'WareGoodsList/WaregetGoods': CatalogueEndpoints['GoodsList/getGoods']
  'WareGoodsList/WareGetGoodsDetail': CatalogueEndpoints['GoodsList/GetGoodsDetail']
  'WareGoodsList/GuidTo16String': CatalogueEndpoints['GoodsList/GuidTo16String']
  /** `keys` are the pictures of the goods in the store, joined by ",": they go as well. */
  'WareGoodsList/WareDelete': { ask: { ID: number; keys?: string }; answer: Envelope<ActionResult> }
  /** Goods for a package (type 1) or to go with others (type 2). */
  'WareGoodsList/WareGetGoodsListForType': CatalogueEndpoints['GoodsList/GetGoodsListForType']
  /** Goods that come in or go out by hand. */
  'WareGoodsList/WareGetGoodsListFor': CatalogueEndpoints['GoodsList/GetGoodsListFor']
  'WareGoodsList/WareGetAdvanceSearchParam': {
    ask: Nothing
    answer: Envelope<{ a: GoodsClass[]; b: { id: number; text: string }[] }>
  }
  'WareMemLevel/WareLevelSelectList': {
    ask: { hasInit: false }
    answer: Envelope<Pick<MemberLevel, 'Id' | 'LevelName'>[]>
  }

  'Waregoodsclass/WareGetList': {
    ask: Nothing | { page: number; rows: number } | undefined
    answer: Envelope<{ rows: GoodsClass[] }>
  }
  'Waregoodsclass/WareGetGoodsList': CatalogueEndpoints['goodsclass/GetGoodsList']
  'Waregoodsclass/WareAdd': { ask: { model: ClassRecord }; answer: Envelope<ActionResult> }
  'Waregoodsclass/WareUpdate': { ask: { model: ClassRecord }; answer: Envelope<ActionResult> }
  'Waregoodsclass/WareDelete': { ask: { ID: number }; answer: Envelope<ActionResult> }

  'WareStockIn/WareStockOrder': MovementsEndpoints['StockIn/StockOrder']
  /** The lines of `data` are those of `writeStockOut` without price and class. `OutShop` is 0. */
  'WareStockAppropriation/WareAppropriationOrder': MovementsEndpoints['StockAppropriation/AppropriationOrder']
  /**
   * `Etime` is the last day that counts; `rpttype` is a code of `wareMoveFilters`, empty for all. Of a movement, `ManType`
   * says only that the goods went out (1) or came in.
   */
  'WareStockIn/Get_StockList': {
    ask: {
      Btime: string
      Etime: string
      goodsname: string
      goodsclass: number | ''
      sort: ''
      order: ''
      rpttype: string
    } & PageIndexQuery
    answer: MovementsEndpoints['StockIn/Get_StockList']['answer']
  }
  'WareGoodsList/WareGetRealgoods': { ask: Nothing; answer: Envelope<WareOverview> }

  'WareStockInventory/GetInventoryList': {
    ask: CountDays & { StaffID: number }
    answer: Envelope<PageRows<WareCountBill>>
  }
  'WareStockInventory/GetInventoryDetailListMingxi': {
    ask: CountDays & { MasterID: number }
    answer: Envelope<PageRows<WareCountRecord>>
  }
  'WareStockInventory/GetProfitAndLossBillDetailList': {
    ask: CountDays & { MasterID: number }
    answer: Envelope<PageRows<WareDifference>>
  }
  'WareStockInventory/GetInventoryDetailList': {
    ask: PageIndexQuery & { BillCode: string }
    answer: Envelope<PageRows<WareCountLine>>
  }
  /** The result is the code of the bill that goods are added to: a new one, or one that waits. */
  'WareStockInventory/GetCurrentInventoryAndDetailList': { ask: Nothing; answer: Envelope<string> }
  /** The result is the id of the line. */
  'WareStockInventory/AddInventoryAndDetails': {
    ask: { PandianBill: CountingEndpoints['StockInventory/AddInventoryAndDetails']['ask'] }
    answer: Envelope<number>
  }
  'WareStockInventory/DelInventoryAndDetails': CountingEndpoints['StockInventory/DelInventoryAndDetails']
  'WareStockInventory/SubmitStockOrder': CountingEndpoints['StockInventory/SubmitStockOrder']
  'WareGoodsList/WareGetGoodsListPandian': {
    ask: CountingEndpoints['GoodsList/GetGoodsListPandian']['ask']
    answer: Envelope<PageRows<WareGoodsToCount>>
  }

  'WareReport/Get_GoodsStock_Rpt': StockEndpoints['Report/Get_GoodsStock_Rpt']
  /** Class and room are always empty, and no name narrows it. */
  'WareReport/Get_GoodsStock_Rpt_Detail': {
    ask: ReportAsk & PageIndexQuery & { catename: ''; roomname: '' }
    answer: StockEndpoints['Report/Get_GoodsStock_Rpt_Detail']['answer']
  }
  'WareReport/Get_Stock_Inprpt': StockEndpoints['Report/Get_Stock_Inprpt']
  'WareReport/Get_Stock_Inprpt_Detail': StockEndpoints['Report/Get_Stock_Inprpt_Detail']
  'WareReport/Get_Stock_outprpt': StockEndpoints['Report/Get_Stock_outprpt']
  'WareReport/Get_Stock_outprpt_Detail': StockEndpoints['Report/Get_Stock_outprpt_Detail']
}
