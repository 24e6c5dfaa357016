import type { ActionResult, Envelope, Json } from './base'
import type { PickupRecord } from './deposits'
import type { GoodsTypeCode } from './goods'
import type { PayTypeCode } from './payTypes'
import type { ConsumptionBill } from './room'

/** Checkouts, payments and scanned codes. */

/** A payment as the desk sends it; the list travels as JSON text. */
export interface PaymentEntry {
  paytype: PayTypeCode
  /** What was handed over. */
  payValue: number
  /** What of it pays the bill. */
  realValue: number
  barcode: ''
  /** On a coupon's line, as `djqid` and `djqtype` of the checkout. */
  coupid?: number
  djqtype?: number
}

/** A payment as the server keeps it. */
export interface PaymentRecord {
  paytypeid: PayTypeCode
  paytypename: string
  /** Below 0: paid back. */
  paymoney: number
  orderdate: string
  MasterName: string
  memo: string
  bill_id: number
}

/** What every save of a checkout carries. */
export interface CheckoutSave {
  /** The member's balance after the checkout. */
  memberye: number
  CardName: string
  paytypes: Json<PaymentEntry[]>
  /** The coupon that was chosen, its source (always 0), and its record as the server has checked it. */
  djqid: number | ''
  djqtype: number
  couponId: number
  /** What the coupon takes off, in yuan, and what activities do. */
  discountMTmoney: number
  discountactivity: number
  /** What is taken off by hand, with what rounding (抹零) has dropped. */
  yhmoney: number
  /** What is paid with points, in yuan and in points. */
  discountpoint: number
  RefPoint: number
  staffid: number
  memo: string
  paybarcode: ''
  /** The total before all discounts. */
  totalmoney: number
  /** The provider's number of a scanned payment. */
  log_no: string
  /** What of the balance line comes from the gift balance. */
  SongMoney: number
}

export interface RoomCheckoutSave extends CheckoutSave {
  _list: { id: number; discountprice: number; activitydiscount?: number }[]
  /** 0 with a member, 1 without. */
  activityid: 0 | 1
  memid: number
  /** The room's bill first, then the merged ones in reverse. */
  billids: string
  roomid: number
  /** Approval code of a free order. */
  password: string
}

export interface SaleLine {
  bill_id: -1
  goods_id: number
  quantity: number
  DiscountPrice: number
  price: number
  XPrice: number
  total: number
  GoodsType: GoodsTypeCode
  isKcjs: 0 | 1
  ispz: 0 | 1
  LabelNames: string
  /** Always this text, whenever it was ordered. */
  orderdate: '2021-03-01'
  memo: ''
  state: 0
  activitydiscount?: number
  opuser: number
}

export interface SaleSave extends CheckoutSave {
  str: Json<SaleLine[]>
  memid?: number
}

export interface SavedPayment {
  paytypename: string
  payvalue: number
}

/** The payment provider's answer. */
export interface ProviderAnswer {
  /** "BBS00000" paid, "BBS10000" the customer still has to confirm; any other value failed. */
  code: string
  msg: string
  resp_data?: { log_no?: string; out_trade_no?: string }
}

/** The largest manual discount for amounts from `startnum` to `endnum`. */
export interface DiscountRange {
  Id?: number
  /** 1: by role. */
  type: 0 | 1
  roletype?: number | string
  RoleName?: string
  startnum: number
  endnum: number
  /** In yuan. */
  yhnum: number
}

export interface PaymentsEndpoints {
  'Tea/CheckOut': {
    ask: { roomids: number; id: number; pauseid: 0 }
    answer: Envelope<{
      bill?: (ConsumptionBill & { id?: number })[]
      despositlog?: PickupRecord[]
      pauseTime?: { startdate: string; enddate: string }[]
    }>
  }
  /** `strss`: why the SMS to the member failed. */
  'Tea/SaveBill': {
    ask: RoomCheckoutSave
    answer: Envelope<ActionResult & { strss?: string; data?: { data: SavedPayment[] } }>
  }
  'Tea/deliverNewSaleBill': { ask: SaleSave; answer: Envelope<{ data: { Id: number; data: SavedPayment[] } }> }
  'Tea/PrintBill': {
    ask: { id: number; types: 1; jiezhang: string; totalMoney: number }
    answer: Envelope<null>
  }
  'Tea/checkpass': { ask: { Id: number; password: string }; answer: Envelope<null> }
  'Setting/Get_Yhqj': { ask: Record<string, never>; answer: Envelope<DiscountRange[]> }

  'Tea/ScanningMemeber': {
    ask: { total_amount: number; auth_code: string; payway?: 2 | 3 }
    answer:
      | { code: '0'; result: string }
      /** The text holds a second form of the provider's answer. */
      | { code: '1'; result: Json<{ code: string; trade_state?: string; err_msg?: string; log_no?: string }> }
      | { code: '2'; result: ProviderAnswer; message?: string }
  }
  'Tea/tradequery': {
    ask: { out_trade_no: string }
    answer: Envelope<{ trade_state: string; total_amount: number; log_no: string }>
  }
  /** What the shop may still sell of shared goods. */
  'Tea/GetShareGoodMoney': { ask: { total_amount: number; auth_code: string }; answer: Envelope<number> }
}
