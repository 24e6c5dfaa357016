import type { Envelope, PageIndexRows, PageRowsQuery } from './base'

/** What suppliers have in a shop: goods that are paid for when they are sold, and tables that are paid for by their use. */

/** Online payments of guests, and what the cloud warehouse cost and moved. */
export interface CloudFigures {
  datas: {
    /** By WeChat, by Alipay, in other ways, and all of them together. */
    ds: { wx: number; zfb: number; bank: number; qt: number }[]
    ds1: {
      /** Owed to suppliers for goods (云仓支出) and for shared devices (设备支出); withdrawn from the wallet (钱包提现). */
      yczc: number
      sbzc: number
      qbtx: number
      /** Pieces on the shelves; those that came, and those that went. */
      StockNum: number
      stockin: number | null
      stockout: number | null
      /** How often shared devices were used, and for how many minutes. */
      usecount: number
      usetime: number
    }[]
  }
  /** Shared devices of the shop. */
  devicenum: number
}

/** One use of a shared device. */
export interface DeviceUse {
  /** Its bill's number; the server spells it so. */
  billcodce: string
  /** The table. */
  name: string
  orderdate: string
  checkoutdate: string
  /** How long, in words, and what the supplier gets for it. */
  sharetime: string
  ShareMoney: number
}

/** A figure that the server sends as a table of one cell. */
type Single = { Column1: number | null }[]

export interface PaybackSupplier {
  Id: number
  ShopName: string
}

/** Goods of a supplier that were sold. */
interface SoldForSupplier {
  WareShopName: string
  Waregoodname: string
  Quantity: number
  /** What the supplier gets for each. */
  Sharemoney: number
}
export interface PaybackGoods extends SoldForSupplier {
  Goods_id: number
}
export interface PaybackLine extends SoldForSupplier {
  billcode: string | null
  Bill_id: number
  /** Not above 0 for a sale without a room. */
  roomid: number
  CreateTime: string
}

/** First day, and the first one that counts no more. */
interface DaysBefore {
  sdt: string
  edt: string
}

export interface CloudEndpoints {
  'Shop/GetShopShareMoney2': { ask: void; answer: Envelope<{ Table: { ShareMoney: number }[] }> }
  'Shop/Get_Cloudwarehouse': { ask: DaysBefore; answer: Envelope<CloudFigures> }
  'Shop/GetSharedevicelog': {
    /** Two days, months or years, both included. */
    ask: PageRowsQuery & { sdt: string; edt: string; roomname: string; billcode: string }
    answer: Envelope<{ rows: DeviceUse[]; sumtime: Single; summoney: Single }>
  }

  'Monitor/GetMonitorWareShopList': { ask: Record<string, never>; answer: Envelope<PaybackSupplier[]> }
  'Monitor/Dividedstatistics': {
    /** `MasterName`: a part of the goods' name. `WareShopId`: 0 for all suppliers. */
    ask: DaysBefore & PageRowsQuery & { MasterName: string; WareShopId: number }
    answer: Envelope<{
      Table: PaybackGoods[]
      /** How many rows there are. */
      Table1: { Column1: number }[]
      /** What they come to: money, and pieces. */
      Table2: { Column1: number | null; Column2: number | null }[]
    }>
  }
  'Monitor/GetShop_CommissionList': {
    /** `MasterName`: the goods' id. */
    ask: DaysBefore & PageRowsQuery & { MasterName: number }
    answer: Envelope<PageIndexRows<PaybackLine>>
  }
}
