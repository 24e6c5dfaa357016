import type { Envelope, Json, PageRows, PageRowsQuery } from './base'

/** What shops buy of suppliers: one record for both sides, with what either of them does to it. */

export const mallOrderState = {
  unpaid: 10,
  toShip: 30,
  /** What the buyer sent back waits for the supplier alone. */
  backWithSeller: 45,
  toReceive: 50,
  toStock: 60,
  done: 70,
  returning: 90,
  returned: 110,
  pickedUp: 120,
  cancelled: 130,
  /** Not paid in time, or closed by the supplier. */
  closed: 200,
  partlyReturned: 400
} as const
export type MallOrderState = (typeof mallOrderState)[keyof typeof mallOrderState]

/** How far a return has come, while its order is `returning`. A refused one stays on the order. */
export const mallReturnState = {
  asked: 0,
  approved: 10,
  refused: 20,
  sentBack: 30,
  toShip: 35,
  shipped: 40,
  confirmed: 50,
  refunded: 100
} as const
export type MallReturnState = (typeof mallReturnState)[keyof typeof mallReturnState]

/** How long an order may wait for its payment, in minutes. */
export const mallPayMinutes = 28

/** One variant of one listing. */
export interface MallOrder {
  Id: number
  billcode: string
  addtime: string
  /** Empty while it is unpaid. */
  paytime: string
  orderstate: MallOrderState
  /** Null where nothing was to go back. */
  orderreturnstate: MallReturnState | null
  /** Of the supplier. */
  shopid: number
  /** `Id` of the listing. */
  waregoodsid: number
  WareGoodsName: string
  /** Name of the variant. */
  goodsname: string
  CoverImage: Json<string> | null
  /** What one unit costs, and what it costs without activities. */
  discountprice: number
  price: number
  discount: number
  productamount: number
  orderamount: number
  /** What is due at first: all of it, the prepayment, or nothing on shared terms. */
  realMoney: number
  isyufu: 'true' | 'false'
  Ishare: boolean
  /** The balance of a prepaid order; 0 until it is paid. */
  weikuan: number
  memo: string
  /** The buying shop, and the supplier's. */
  ShopName: string
  ShopName2: string
  /** Province, city and district, joined by "-". */
  address: string
  address_xq: string
  consignee: string
  mobile: string
  /** Courier and number of the parcel, or name and telephone of whoever brings it. */
  shipconame: string
  shipsn: string
}

/** "1" by courier, "2" by somebody of one's own. */
export type SendWay = '1' | '2'

/** What was said and done about a return, for both sides. */
export interface MallReturn {
  /** `Id` of the order. */
  oid: number
  AddTime: string
  AuditTime: string
  /** The buying shop. */
  ShopName: string
  ReturnCount: number
  /** All that was paid for the order. */
  ReturnMoney: number
  /** Why the buyer sends it back: a reason of the list, and in own words. */
  ShipSN2: string
  ReturnExp: string
  /** Why the supplier refused; buyers read it under the first name, suppliers under the second. */
  ReturnReason: string
  reason: string
  /** How it comes back; empty before it is sent. */
  sendway: SendWay | ''
  ShipName: string
  ShipSN: string
}

/** A line of a purchase. All lines are of one supplier, and each becomes an order of its own. */
export interface MallOrderLine {
  discountprice: number
  buycount: number
  shopprice: number
  /** `Id` of the listing. */
  gid: number
  /** Name and `DesId` of the variant. */
  SName: string
  SGoodsId: number
  GoodsType?: number
  memo?: string
  Isyufu: 'true' | 'false'
  yufuprice: number
  Ishare: boolean
  ShareMoney: number
}

interface MallPurchase {
  ordergoodslist: MallOrderLine[]
  address: string
  address_xq: string
  tel: string
  name: string
  /** What all of it costs, and how many pieces it is. */
  m: number
  q: number
}

/** `edt` is the first day that counts no more; empty days and a state of 0 ask for everything. */
export interface MallOrdersQuery extends PageRowsQuery {
  orderstate: MallOrderState | 0
  sdt: string
  edt: string
  billcode: string
}

type Done = Envelope<null>
type OfOrder = { ask: { Id: number }; answer: Done }
/** The address that a wallet opens to pay, or a JSON text whose `qrcode_url` is that address. */
type PayText = Envelope<string>

export interface MallOrdersEndpoints {
  /** Answers with the orders that are to be paid now. */
  'WareOrder/StockOrder2': { ask: MallPurchase; answer: Envelope<MallOrder[]> }
  'Tea/ScanningCodemall': { ask: { ids: number }; answer: PayText }
  /** For the balance of a prepaid order. */
  'Tea/ScanningCodemallWeikuan': { ask: { ids: number }; answer: PayText }
  /** For several orders, their ids joined by ","; `message` is what they cost together. */
  'Tea/ScanningCodemallList': { ask: { ids: string }; answer: PayText }
  /** Whether this order is paid. */
  'WareOrder/PayOrder': {
    ask: { id: -1; oid: number; PaySN: string; products: { Id: number; price: number; memo: string }[] }
    answer: Done
  }

  'WareOrder/orderList': { ask: MallOrdersQuery & { isMaster: true }; answer: Envelope<PageRows<MallOrder>> }
  /** Asked by the buyer or by the supplier; an order whose time is over is closed, whoever asks. */
  'WareOrder/CancelOrder2': OfOrder
  'WareOrder/DelOrder': OfOrder
  'WareOrder/CompleteOrder': { ask: { id: number }; answer: Done }
  /** Books all of the order's goods; `count` is always 1. */
  'WareOrder/StockinOrder': { ask: { id: number; count: 1 }; answer: Done }

  'WareOrder/ReturnAudit': {
    ask: { Id: number; returnamount: number; reason: string; memo: string; count: number }
    answer: Done
  }
  'WareOrder/GetReturnAudit': { ask: { id: number }; answer: Envelope<MallReturn> }
  'WareOrder/Jihui': { ask: { Id: number; ShipName: string; ShipSN: string; sendway: SendWay }; answer: Done }
  /** Withdraws a return. */
  'WareOrder/CancelOrder3': OfOrder

  /** The same orders for their supplier. */
  'WareOrder/Ck_orderList': { ask: MallOrdersQuery; answer: Envelope<PageRows<MallOrder>> }
  /** `id` is the way; `ShipCoName` and `ShipName` are the same text. The result is a text for the user. */
  'WareOrder/SendOrderProduct': {
    ask: { oid: number; ShipCoName: string; ShipName: string; ShipSN: string; id: SendWay }
    answer: Envelope<string>
  }
  /** Whatever is said about prices counts for nothing. */
  'WareOrder/UpdateOrderInfo': {
    ask: { id: number; orderamount: number } & Pick<
      MallOrder,
      'address' | 'address_xq' | 'mobile' | 'memo' | 'consignee'
    >
    answer: Envelope<string>
  }
  'WareOrder/ReturnOrderProductYes': OfOrder
  'WareOrder/CancelReturn': { ask: { Id: number; reason: string }; answer: Done }
  /** What was sent back has arrived. */
  'WareOrder/OverReturn': OfOrder
}
