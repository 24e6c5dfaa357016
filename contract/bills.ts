import type { Envelope, EnvelopeWithSms, Json, PageIndexQuery, PageIndexRows } from './base'
import type { PickupRecord } from './deposits'
import type { BillLine } from './lines'
import type { PaymentEntry, PaymentRecord } from './payments'
import type { ConsumptionBill, GoodsMove, PauseRecord, Reopening, TableChange, TimeSegment } from './room'

/** Bills that are looked up again, and what can still be done with them. */

/**
 * How a bill was closed: 0 paid, 1 free (免单), 2 hung (挂单: the customer still owes it), 3 hung and written off since
 * (销账: paid later).
 */
type ClosedBillKind = 0 | 1 | 2 | 3

/** A bill as it is looked up, with what it came to. */
export interface DetailedBill extends Pick<
  ConsumptionBill,
  | 'Id'
  | 'billcode'
  | 'roomid'
  | 'catename'
  | 'roomname'
  | 'orderdate'
  | 'timespan'
  | 'peoples'
  | 'MasterName'
  | 'memo'
  | 'phraseMoney'
  | 'roomMoney'
  | 'serviceMoney'
  | 'vipcard'
  | 'CardID'
  | 'CardName'
  | 'Money'
> {
  /** 0 in use, 1 closed, 2 cancelled, 9 merged into a bill that is still in use. */
  state: 0 | 1 | 2 | 9
  statename: string
  isfree: ClosedBillKind
  /** Empty for a bill that was paid. */
  isfreename: string
  /** The main bill of a merge, on itself and on the others; 0 without one. */
  ishebing: number
  /** Who closed it, at last. */
  checkMasterName: string
  checkoutdate: string
  /** When a hung bill was settled. */
  writeoff: string
  /** What of the bill belongs to suppliers of goods that are sold here. */
  sharemoney: number
  /** What member prices took off goods, room and service, and their rates: 0 and 1 are none. */
  discount: number
  discountroom: number
  discountservice: number
  discountpercentshow: number | string
  roompercentshow: number | string
  servicepercentshow: number | string
  /** What else was taken off, in yuan: by hand, by points, by a coupon, by an activity. */
  yhMoney: number
  discountpoint: number
  paymoney: number
  discountactivity: number
  /** What this bill lacked to its least consumption. */
  bill_min_phrase_money: number
  /** "全款" or "定金" on a sale with the buyer's details; otherwise empty. */
  buypaytype: string
  /** What such a sale comes to. */
  realpaymoney: number
  /** What was paid; a refund is not taken off. */
  realMoney: number
}

/** A line of a closed bill. */
export interface DetailedLine extends Pick<
  BillLine,
  | 'id'
  | 'goods_id'
  | 'GoodsName'
  | 'Labels'
  | 'Ishare'
  | 'MeasureUnit'
  | 'sourceprice'
  | 'state'
  | 'ispz'
  | 'opMasterName'
  | 'orderdate'
  | 'deviceTypestr'
> {
  /** Below 0 on a line that took goods back. */
  quantity: number
  /** What was charged for one. */
  discountprice: number
  statename: string
}

export type MergedPart = Pick<DetailedBill, 'Id' | 'catename' | 'roomname' | 'realMoney' | 'bill_min_phrase_money'>

export interface BillDetail {
  bill: DetailedBill[]
  /** The main bill, of a bill that was merged into it. */
  fatherBill: MergedPart[] | null
  /** The others, of a main bill. */
  MergeBill: MergedPart[]
  detail: DetailedLine[]
  time: TimeSegment[]
  /** `resumeName` is missing where the pause ran out. */
  pauseTime: (Omit<PauseRecord, 'resumeName'> & { resumeName: string | null })[]
  transBill: GoodsMove[]
  translog?: TableChange[]
  fjzbill: Reopening[] | null
  pay: PaymentRecord[]
  despositlog: PickupRecord[]
  /** `ds2`: the amount received. */
  summoneytable: { ds2?: { summoney: number | null }[] }
}

interface GoodsReturn {
  /** The shop's approval password: 授权密码. */
  password: string
  /** Quantity and amount go as they were typed. */
  qty: number | string
  returnmoney: number | string
  id: number
  bill_id: number
  /** The note, and right behind it the way of the refund. */
  memo: string
  Backway: string
}

export interface WriteOff {
  /** The member whose balance may pay; 0 without one. */
  memid: number
  paytypes: Json<PaymentEntry[]>
  yhmoney: 0
  memo: ''
  paybarcode: ''
  /** Joined by ",". */
  billids: string
  openuser: number
  /** What was hung on these bills, together. */
  totalmoney: number
}

/** Hung bills and those that were settled since: a range of the days on which that was done, the last one included. */
export interface HungBillsQuery extends PageIndexQuery {
  st: string
  ed: string
  /** Who did it; 0 for all. */
  staffid: number
  /** 2 still hung, 3 written off: as `isfree`. */
  state: '2' | 3
  cateid: 0
  roomid: 0
  /** A part of the bill's number, of the member's name or phone. */
  billcode: string
  memid: number
}

export interface HungBill extends Pick<
  DetailedBill,
  'Id' | 'billcode' | 'roomid' | 'orderdate' | 'checkoutdate' | 'checkMasterName' | 'writeoff'
> {
  memid: number
  CardName: string
  /** What was hung; on a written-off bill what was received in all. */
  realMoney: number
  /** What it was written off with. */
  writeoffmoney: number
}

export interface BillsEndpoints {
  'BiLLReport/GetcheckoutBills': { ask: HungBillsQuery; answer: Envelope<PageIndexRows<HungBill>> }
  'Tea/GetRoom_Bill_ById': { ask: { id: number }; answer: Envelope<BillDetail> }
  /**
   * Opens a closed bill again: 反结账. `usetime` 1: its clock goes on. `result` -1: the room has another bill; -2: wrong
   * password.
   */
  'BillReport/FJZ': {
    ask: { billid: number; usetime: 0 | 1; authpass: string; roomid: number; memo?: string }
    answer: EnvelopeWithSms<number>
  }
  /** Refused with a 0 for a wrong password. */
  'Tea/backgoods': { ask: GoodsReturn; answer: Envelope<null> | { code: '0'; result: 0 } }
  /** Takes the money for hung bills: 销账. Only a "1" says that it was done. */
  'Tea/SaveBillDestory': { ask: WriteOff; answer: Envelope<null> }
}
