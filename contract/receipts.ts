import type { Envelope, Json } from './base'
import type { PickupRecord } from './deposits'
import type { BillLine } from './lines'
import type { PaymentRecord } from './payments'
import type { ConsumptionBill } from './room'

/** Receipts of closed bills, and which lines a shop wants on them. */

/** What a receipt says of any bill, the merged ones included. */
export interface PrintedBill extends Pick<
  ConsumptionBill,
  | 'Id'
  | 'billcode'
  | 'catename'
  | 'roomname'
  | 'MasterName'
  | 'orderdate'
  | 'timespan'
  | 'phraseMoney'
  | 'roomMoney'
  | 'serviceMoney'
> {
  /** Who closed it. */
  checkMasterName: string
  checkoutdate: string
  /** 0 checked out, 1 free, 2 hung, 3 hung and settled later. */
  isfree: number
  /** What it lacked to its minimum charge. */
  bill_min_phrase_money?: number | null
  pauseTiming_Minutes?: number | null
}

/** The bill that was paid: with its discounts and its member. */
export interface PrintedMainBill extends PrintedBill {
  roomid: number
  /** 0 or empty: no member. */
  vipcard: number | ''
  CardID?: string
  Money?: number
  /** Taken off by points, by hand, by activities, by a coupon. */
  discountpoint?: number | null
  yhMoney?: number | null
  discountactivity?: number | null
  paymoney?: number | null
}

export type PrintedLine = Pick<BillLine, 'goods_id' | 'GoodsName' | 'price' | 'quantity' | 'ispz'>
export type PrintedPickup = Pick<PickupRecord, 'billid' | 'goodsname' | 'opertype' | 'qty'>

/** The printer that the server keeps for receipts. */
export interface ReceiptPrinter {
  printname?: string | null
  /** Not empty: a cloud printer. */
  sn?: string | null
}

type OneSum = { summoney: number | null }[]

export interface PrintableBill {
  printer?: ReceiptPrinter | null
  bill: PrintedMainBill[]
  pauseTime?: { startdate: string; enddate: string }[]
  detail?: PrintedLine[]
  MergeBill?: PrintedBill[]
  mergeBillDetail?: (PrintedLine & { bill_id: number })[]
  pay?: Pick<PaymentRecord, 'paytypeid' | 'paytypename' | 'paymoney'>[]
  despositlog?: PrintedPickup[]
  /** `ds` paid, `ds3` receivable, `ds4` the member discount. */
  summoneytable?: { ds?: OneSum; ds2?: OneSum; ds3?: OneSum; ds4?: OneSum }
}

/**
 * The optional lines of a receipt, in this order: the table, how long it was paused and used, the ways of payment, the
 * member's balance, the shop's telephone and address, and the sum of each line of goods. The three cards are kept for
 * the server; no receipt reads them.
 */
export type ReceiptSwitches = Partial<
  Record<
    | 'zhuotai'
    | 'stoptime'
    | 'ruzuotime'
    | 'buytype'
    | 'ye'
    | 'phone'
    | 'address'
    | 'goodmoney'
    | 'goodcika'
    | 'roomcika'
    | 'timeka',
    boolean
  >
>

export interface ReceiptsEndpoints {
  'Tea/PrintBill_ById': { ask: { id: number }; answer: Envelope<PrintableBill> }
  /** 1: the receipt's switches; 3: the handover statement's. */
  'Setting/GetPrintById': { ask: { TypeId: 1 | 3 }; answer: Envelope<Json<Record<string, boolean>> | null> }
  /** The JSON texts of the receipt's and of the pre-checkout slip's switches, joined by "|"; empty for none. */
  'Setting/GetPrintBy': { ask: Record<string, never>; answer: Envelope<string | null> }
  /** Saves the whole record: 1 the receipt's switches, 3 the handover statement's. */
  'Setting/AddPrint': {
    ask: { PrintContent: Json<Record<string, boolean>>; type: 1 | 3 }
    answer: Envelope<null>
  }
}
