import type { ActionResult, Envelope, PageIndexQuery, PageRows } from './base'
import type { GoodsTypeCode } from './goods'

/** Whatever brings goods into a shop's stock or takes them out, and the log of it. */

/** What is known of a barcode. Servers differ in whether the fields begin with a capital. */
export interface FoundGoods {
  /** Goods of the shop. */
  local?: {
    Id: number
    GoodsID: string
    GoodsName: string
    Price: number
    XPrice: number
    ClassName: string
    StockNum: number
    MeasureUnit: string
  } | null
  /** What a public database says. */
  pub?: {
    name: string
    brand: string
    /** Address of a picture. */
    image: string
    /** "aliyun": the domestic database. */
    source: string
    category: string
    price: number
  } | null
}

/** Goods that come in by scan. Those that are new to the shop have the `Id` 0 and are filed under their code. */
interface ScannedIn {
  Code: string
  Name: string
  Qty: number
  XPrice: number
  Price: number
  Id: number
  /** Class of new goods; 0 for none. */
  ClassId: number
  Brand: string
  Image: string
  Category: string
}

/** One change of one kind of goods. */
export interface StockMoveRecord {
  CreateTime: string
  GoodsName: string
  ClassName: string
  GoodsType: GoodsTypeCode
  /** See `stockMoveType`. */
  ManType: number
  /** Ids of the shops that the goods left and came to. */
  OutShop: number
  InShop: number
  /** With a sign or without. */
  Number: number
  MeasureUnit: string
  GoodsPrice: number
}

/** Goods that came in or went out today. */
export interface MovedToday {
  ClassName: string
  GoodsName: string
  Number: number
  /** Stock-in unit price. */
  GoodsPrice: number
  /** What customers pay for one, where it is told. */
  Price?: number
}

export interface StockOverview {
  ds: {
    /** The whole stock: kinds, pieces, value. */
    a1: number
    a2: number
    a3: number
    /** What came in today, and what went out: pieces and value. */
    b2: number
    b3: number
    c2: number
    c3: number
  }[]
  /** One row for each kind of goods that came in today, or went out. */
  ds1: unknown[]
  ds2: unknown[]
  /** The classes with their kinds, pieces and value. */
  ds3: { ClassName: string; d3: number; d1: number; d2: number }[]
  ds5: MovedToday[]
  ds6: MovedToday[]
}

export interface MovementsEndpoints {
  /** `data` is written by `writeStockIn`; `q` are its pieces, `m` its money. */
  'StockIn/StockOrder': {
    ask: { data: string; SupplierNo: 0; q: number; m: number; Remark: string }
    answer: Envelope<ActionResult>
  }
  'StockIn/ScanStockIn': { ask: { Rows: ScannedIn[] }; answer: Envelope<ActionResult> }
  /** `data` is written by `writeStockOut`. The goods leave `OutShop` for no other shop. */
  'StockAppropriation/AppropriationOrder': {
    ask: { data: string; q: number; m: number; OutShop: number; InShop: 0; Remark: string }
    answer: Envelope<ActionResult>
  }
  'GoodsList/LookupBarcode': { ask: { Code: string; WithPublic: boolean }; answer: Envelope<FoundGoods> }

  /** `Etime` is the first day that counts no more; class and type are empty for all. */
  'StockIn/Get_StockList': {
    ask: {
      Btime: string
      Etime: string
      goodsname: string
      goodsclass: number | ''
      sort: 'CreateTime'
      order: ''
      rpttype: string
    } & PageIndexQuery
    answer: Envelope<PageRows<StockMoveRecord>>
  }
  'GoodsList/GetRealgoods': { ask: Record<string, never>; answer: Envelope<StockOverview> }
}
