import type { Envelope, PageRows, PageRowsQuery } from './base'
import type { GoodsClass } from './goods'

/** Goods that suppliers leave in the shop until they are sold, and the bills with which these come and go. */

export interface PurchaseBill {
  Id: number
  BillCode: string
  CreateTime: string
  /** The supplier. */
  WareShopName: string
  /** The shop; with goods that go back, the supplier that gets them. */
  ShopName: string
  /** Both are below 0 where goods go back. */
  Number: number
  PurTotalMoney: number
  /** The heading of the delivery note. */
  biaoti: string
  // whoever gets the goods, and where that is
  LinkMan: string
  LinkMobile: string
  lianxidizhi: string
  Address: string
  // the supplier
  WareLinkMan: string
  dinghuodianha: string
  dizhi: string
  /** Who wrote the bill. */
  zhidanren: string
}

export interface PurchaseBillLine {
  GoodsCode: string | null
  GoodsName: string
  Number: number
  /** What the supplier gets for each that is sold. */
  GoodsPrice: number
}

export interface ConsignedEndpoints {
  /** The classes that a list of goods is narrowed by. */
  'goodsclass/GetClassList': { ask: Record<string, never>; answer: Envelope<GoodsClass[]> }
  /** The bills that wait for an answer. */
  'GoodsList/Purchasingrecords': { ask: PageRowsQuery; answer: Envelope<PageRows<PurchaseBill>> }
  'GoodsList/GetPurchasingrecords': { ask: { BillCode: string }; answer: Envelope<PurchaseBillLine[]> }
  /** Those that were accepted, from the first day to the last one; `ShopID` is the supplier, 0 for all. */
  'GoodsList/Purchasingrecordsed': {
    ask: PageRowsQuery & { sdt: string; edt: string; Billcode: string; ShopID: number | string }
    answer: Envelope<PageRows<PurchaseBill>>
  }
  'GoodsList/PurchasingrecordsedShop': {
    ask: Record<string, never>
    answer: Envelope<{ SupplierID: number; WareShopName: string }[]>
  }
  /** Takes the goods of these bills in, or gives them back; ids are joined by ",". */
  'GysStockIn/GysStockInAll': { ask: { data: number | string }; answer: Envelope<null> }
  'GysStockIn/Refuse': { ask: { Id: number | string }; answer: Envelope<null> }
}
