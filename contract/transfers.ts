import type { ActionResult, Envelope, PageRows, PageRowsQuery } from './base'
import type { CatalogueGoods } from './catalogue'
import type { GoodsAsked } from './goods'
import type { transferMove } from './stockMoves'

/** Goods that one shop of a company sends to another. */

export interface ShopChoice {
  Id: number
  ShopName: string
}

export interface TransferBill {
  Id: number
  BillCode: string
  /** Of the shop that sends. */
  ShopName: string
  InShopName: string
  /** 0 under way, 1 cancelled, 2 rejected, any other value received. */
  State: number
  MasterName: string
  /** 14 digits. */
  CreateTime: string
  Remark: string
}
/** With what only the single bill tells. */
export interface OpenedTransfer extends TransferBill {
  InShop: number
  MasterID: number
}

export interface TransferLine {
  ClassName: string
  /** Barcode. */
  GoodsCode: string
  GoodsName: string
  MeasureUnit: string
  Number: number
  /** Stock-in price. */
  GoodsPrice: number
  /** What all pieces cost together. */
  SmMoney: number
  /** `Id` of the goods. */
  ReservedNumber2: number
  /** What customers pay. */
  ReservedNumber1: number
  StockNum: number
  /** 1: the stock is counted. */
  isKcjs: boolean | 0 | 1
}

/** `data` is written by `writeStockOut`. Here `q` is the money and `m` are the pieces. */
export interface TransferToSave {
  data: string
  q: number
  m: number
  OutShop: number
  InShop: number
  Remark: string
  /** Staff id of whoever sends the goods. */
  openuser: number
  MasterName: string
}

interface Step {
  ask: { Id: number }
  answer: Envelope<null>
}

export interface TransfersEndpoints {
  /** The shops that this one may send goods to. */
  'StockAppropriation/AppropriationShop': { ask: { Id: number }; answer: Envelope<ShopChoice[]> }
  /** `ds`: shops that can stand on the other side of a bill; `ds2`: those that can stand on the own. */
  'Default/GetShopListDouble': {
    ask: Record<string, never>
    answer: Envelope<{ ds: ShopChoice[]; ds2: ShopChoice[] }>
  }
  /** Shops are 0 for all, staff is empty for all; `Etime` is the first day that counts no more. */
  'Goods/AppropriationList': {
    ask: PageRowsQuery & {
      sort: ''
      order: ''
      BillType: typeof transferMove
      GoodsName: ''
      ClasssName: ''
      Btime: string
      Etime: string
      OutShop: number
      InShop: number
      staffid: number | ''
    }
    answer: Envelope<PageRows<TransferBill>>
  }
  /** `type` is 1 for what the receiving shop has booked. */
  'StockAppropriation/GetGoodsBills': {
    ask: { type?: 0 | 1; Id: number }
    answer: Envelope<{ ds1: OpenedTransfer[]; ds2: TransferLine[] }>
  }
  'StockAppropriation/AppropriationOrder2': { ask: TransferToSave; answer: Envelope<ActionResult> }
  'StockAppropriation/UpdateAppropriationOrder': {
    ask: { Id: number } & TransferToSave
    answer: Envelope<ActionResult>
  }
  /** The receiving shop has the goods. */
  'StockAppropriation/SubmitDiaoBo': Step
  /** It sends them back. */
  'StockAppropriation/bohuiDiaoBo': Step
  /** The sending shop calls it off. */
  'StockAppropriation/DelAllStock': Step
  'GoodsList/GetGoodsListDiaobo': { ask: GoodsAsked; answer: Envelope<PageRows<CatalogueGoods>> }
}
