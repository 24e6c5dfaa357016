import type { ActionResult, Envelope, Json, PageRows } from './base'
import type { CodedGoods, MemberDiscountMode } from './goods'
import type { BillLine } from './lines'
import type { CheckoutSave, PaymentRecord, SaleLine } from './payments'
import type { ConsumptionBill } from './room'

/** Goods that are sold over the counter: baskets that are kept as orders, and their checkouts. */

/** Goods as the counter shows them. */
export interface CounterGoods extends CodedGoods {
  /** How many were sold so far. */
  SaleNum: number
}

/** A basket that was kept: a bill without a room that nobody has paid yet. */
export interface SavedOrder {
  Id: number
  total: number
  /** Number of pieces. */
  quantity: number
  orderdate: string
}

/** A line of a basket that is kept. */
export interface KeptGoods {
  /** 0: of a new order. */
  bill_id: number
  goods_id: number
  quantity: number
  DiscountPrice: number
  price: number
  total: number
  GoodsType: number
  isKcjs?: 0 | 1
  IsDiscount: MemberDiscountMode
  MemberZk: string
  XPrice?: number
  /** 1: free. */
  ispz: 0 | 1
  /** In UTC, with milliseconds. */
  orderdate: string
  memo: string
  state: 0
  /** Staff id of whoever took the order. */
  opuser: number
}

/** A line of a kept order as it comes back. */
export interface KeptLine extends BillLine {
  discountprice: number
  isKcjs?: 0 | 1
  XPrice?: number
  opuser?: number
}

/** What both checkouts of the counter send. */
export interface CounterSave extends Omit<CheckoutSave, 'memberye' | 'log_no' | 'SongMoney'> {
  /** The member's balance after the checkout; missing where none of it is used. */
  memberye?: number
  /** 0: the member was taken off. Missing where there never was one. */
  memid?: number
  /** Whoever gets the goods. */
  buyname: string
  buyphone: string
  /** The names of the region joined by ",", a blank, and the rest of the address. */
  buyaddress: string
  /** Paid in full (全款), or a deposit (定金) that leaves a rest to pay. */
  buypaytype: '全款' | '定金'
}

export interface SavedOrderSave extends CounterSave {
  billids: number
}

/** A basket that was never kept brings its lines along. */
export interface BasketSave extends CounterSave {
  str: Json<Omit<SaleLine, 'XPrice' | 'LabelNames' | 'activitydiscount'>[]>
}

export interface CounterEndpoints {
  'GoodsList/GetGoodsAllList': {
    /** `CatelogId` 0: of every class. `searchKey` is a part of the name or its initials. */
    ask: { sort: ''; order: ''; CatelogId: number; searchKey: string }
    answer: Envelope<PageRows<CounterGoods>>
  }
  'BiLLReport/inithistroyData': { ask: Record<string, never>; answer: Envelope<SavedOrder[]> }
  'BillReport/Del_room_bill': { ask: { billid: number }; answer: Envelope<null> }
  /** `roomids` is the id of the bill. */
  'Tea/openRoomBillDetail': {
    ask: { roomids: number }
    answer: Envelope<{ bill: ConsumptionBill[]; detail: KeptLine[]; pay?: PaymentRecord[] }>
  }
  /** The lines take the place of those that the order `Id` had. */
  'Tea/AddSelGoods2': { ask: { str: Json<KeptGoods[]>; catetype: 0; Id: number }; answer: Envelope<null> }
  'Tea/AddSelGoods3': { ask: { str: Json<KeptGoods[]>; catetype: 6 }; answer: Envelope<null> }
  /** `GoodsID` is the id of the goods here. */
  'GoodsList/GetGoodStack': { ask: { ids: string }; answer: Envelope<{ GoodsID: number; StockNum: number }[]> }
  'Tea/SaveBill2': { ask: SavedOrderSave; answer: Envelope<ActionResult> }
  'Tea/SaveBill3': { ask: BasketSave; answer: Envelope<ActionResult> }
  /** A code that the customer pays this amount with. */
  'Tea/ScanningCode': { ask: { total_amount: number }; answer: Envelope<Json<{ qrcode_url: string }>> }
  'Comm/GetActivitys': {
    ask: { isConsume: 1 }
    answer: Envelope<{ rows: { Id: number; ActName: string }[] }>
  }
}
