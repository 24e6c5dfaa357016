import type { Envelope, PageIndexQuery, PageRows, PageRowsQuery } from './base'
import type { CatalogueGoods } from './catalogue'
import type { GoodsAsked } from './goods'

/** Stock-taking: a bill waits with its goods until what was found on the shelves is booked. */

export interface StockTakingBill {
  Id: number
  /** Names the bill in all that is asked about its lines. */
  BillCode: string
  /** 12 waiting, 14 called off, any other value booked. */
  BillType: number
  MasterID: number
  MasterName: string
  /** 14 digits. */
  CreateTime: string
  Remark?: string | null
}

export interface StockTakingLine {
  Id: number
  /** `Id` of the goods. */
  GoodsID: number
  /** Barcode. */
  GoodsCode: string
  GoodsName: string
  ClassName: string
  MeasureUnit: string
  XPrice: number
  /** What a unit cost the shop when the line was added. */
  GoodsPrice: number
  /** The stock as the books have it now, and as they had it when the line was added. */
  StockNum: number
  Number: number
  /** What was found. */
  ReservedNumber1: number
  /** What was found too much, and what was missing. */
  ReservedNumber2: number
  ReservedNumber3: number
  /** 2: something was missing. */
  ManType?: number
  CreateTime: string
  ispei?: boolean | 0 | 1
}

/** A line with what its bill says. */
export type StockTakingRecord = StockTakingLine & Omit<StockTakingBill, 'Id' | 'MasterID'>

interface Days extends PageRowsQuery {
  st: string
  /** The first day that counts no more. */
  ed: string
}

export interface CountingEndpoints {
  /** `StaffID` 0: bills of everybody. */
  'StockInventory/GetInventoryList': {
    ask: Days & { StaffID: number }
    answer: Envelope<PageRows<StockTakingBill>>
  }
  'StockInventory/GetInventoryDetailListMingxi': {
    ask: Days & { MasterID: number }
    answer: Envelope<PageRows<StockTakingRecord>>
  }
  'StockInventory/GetInventoryDetailList': {
    ask: PageIndexQuery & { BillCode: string }
    answer: Envelope<PageRows<StockTakingLine>>
  }
  /** Opens a bill; the result is its code. */
  'StockInventory/GetCurrentInventoryAndDetailList': { ask: Record<string, never>; answer: Envelope<string> }
  /** Adds goods to a waiting bill; the result is the id of the line. */
  'StockInventory/AddInventoryAndDetails': {
    ask: Pick<
      StockTakingLine,
      'GoodsID' | 'GoodsCode' | 'GoodsName' | 'ReservedNumber1' | 'ReservedNumber2' | 'ReservedNumber3' | 'GoodsPrice'
    > & { BillCode: string; BatchCode: '' }
    answer: Envelope<number>
  }
  'StockInventory/DelInventoryAndDetails': { ask: { Id: number }; answer: Envelope<null> }
  /** Books what was found. `pn`, `pm`: pieces too much and their value; `ln`, `lm`: pieces that were missing. */
  'StockInventory/SubmitStockOrder': {
    ask: { BillCode: string; list: StockTakingLine[]; pm: number; pn: number; lm: number; ln: number; Remark: string }
    answer: Envelope<null>
  }
  'StockInventory/CancelInventory': { ask: { Id: number }; answer: Envelope<null> }
  'StockInventory/RecoveryInventory': { ask: { Id: number }; answer: Envelope<null> }
  'GoodsList/GetGoodsListPandian': { ask: GoodsAsked<'Id'>; answer: Envelope<PageRows<CatalogueGoods>> }
}
