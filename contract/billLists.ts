import type { Envelope, PageIndexQuery, PageIndexRows } from './base'
import type { DetailedBill } from './bills'
import type { BillLine } from './lines'

/** Bills, their goods and what was taken back, as the bill area lists them. */

/** A range of days, "YYYY-MM-DD"; the last one counts whole. */
interface Days extends PageIndexQuery {
  st: string
  ed: string
}

/**
 * What the list of bills is narrowed to: -1 all, 0 in use, 9 merged into a bill in use, 2 cancelled, 1 checked out.
 * These are a bill's own `state` as well. 4 hung, 10 free and 5 written off are not: `isfree` tells them.
 */
export type BillState = -1 | 0 | 9 | 4 | 10 | 2 | 1 | 5

export interface ListedBill extends DetailedBill {
  /** What a coupon took off, as in `paymoney`. */
  djqmoney: number
  /** What was given back for returned goods, in yuan. */
  Expr1: number
}

/** A goods line beside its bill. */
export interface OrderedLine extends Pick<
  BillLine,
  'id' | 'orderdate' | 'GoodsName' | 'MeasureUnit' | 'opMasterName' | 'sourceprice'
> {
  room_bill_id: number
  roomid: number
  billcode: string
  ClassName: string
  statename: string
  /** Below 0 where goods were taken back. */
  quantity: number
  /** Before discounts and after them. A cancelled line has sold nothing. */
  total: number
  showdiscounttotal: number
  /** What was charged for one. */
  discountprice: number
}

/** Goods that were taken back from a settled bill. */
export interface GoodsReturned {
  /** The return's own number; `Billcode` is the bill's. */
  Backbillcode: string
  CreateDate: string
  Billcode: string
  MemName: string
  Telphone: string
  MasterName: string
  GoodsName: string
  BackNum: number
  Backmoney: number
  Backway: string
  Memo: string
}

export interface ReturnedLine extends Pick<
  GoodsReturned,
  'Backbillcode' | 'CreateDate' | 'Billcode' | 'GoodsName' | 'BackNum' | 'MasterName'
> {
  ClassName: string
  Measure: string
}

/** What became of today's bills, and what those in use have come to. */
interface TodayFigures {
  /** Opened at a desk, by a customer's own phone, by a waiter's. */
  pcbillcount: number
  custbillcount: number
  phonebillcount?: number
  /** Checkouts, and the turnover that they brought. */
  hascheckoutbillcount: number
  totalcheckoutmoney: number
  /** Bills that were hung, hung ones that were paid, and free ones: see `ClosedBillKind`. */
  gdcount: number
  gdmoney: number
  writeoffcount: number
  writeoffmoney: number
  freecount: number
  freemoney: number
  /** Cancelled. */
  closecount: number
  /** Still in use, with their goods, rooms and service. */
  uncheckoutbillcount: number
  phasemoney: number
  roommoney: number
  serviceMoney: number
}

export type BillInUse = Pick<
  DetailedBill,
  'Id' | 'catename' | 'roomname' | 'orderdate' | 'phraseMoney' | 'roomMoney' | 'serviceMoney'
>

type ReturnsQuery = Days & {
  /** A staff member's name; empty for all. */
  MasterName: string
  /** A part of the return's number, or of the goods' name. */
  opertype: string
}

export interface BillListsEndpoints {
  'BiLLReport/GetTodayBillData': {
    ask: Record<string, never>
    answer: Envelope<{ realdata: TodayFigures[]; list: BillInUse[] }>
  }
  /** By the day on which a bill was opened. Ids are 0 for all. */
  'BiLLReport/GetBills': {
    ask: Days & {
      /** 1: only what was opened again after a checkout. */
      isfjz: 0 | 1
      cateid: number
      roomid: number
      /** Who opened it. */
      staffid: number
      state: BillState
      /** 1: only sales without a room. */
      isspsx: 0 | 1
      isspls: 0
      /** A part of the bill's number. */
      keys: string
    }
    answer: Envelope<PageIndexRows<ListedBill>>
  }
  /** By the day on which the goods were ordered, or taken back. */
  'BiLLReport/GetDetails': {
    ask: Days & {
      /** A part of the bill's number, or of the goods' name or short code. */
      goodsname: string
      /** Who ordered them; 0 for all. */
      staffid: number
      /** All, ordered, taken back, cancelled. */
      state: '-1' | '0' | '2' | '3'
      /** 1: only what was given away. */
      ispz: 0 | 1
    }
    answer: Envelope<PageIndexRows<OrderedLine>>
  }
  /** By the day of the checkout. Ids are 0 for all. */
  'BiLLReport/GetcheckoutBills_ischeck': {
    ask: Days & {
      cateid: number
      roomid: number
      /** A part of the bill's number, or of the member's name or phone. */
      billcode: string
      goodsname: ''
      /** Who checked it out. */
      staffid: number
      /** All, paid, free, opened again after a checkout. */
      state: '0' | '1' | '2' | '3'
    }
    answer: Envelope<PageIndexRows<ListedBill>>
  }
  'Log/GetBackBillLog': {
    ask: ReturnsQuery & {
      /** A part of the member's name or phone. */
      LogUser: string
    }
    answer: Envelope<{ rows: GoodsReturned[]; recordcount: number }>
  }
  'Log/GetBackBilldetailLog': { ask: ReturnsQuery; answer: Envelope<{ rows: ReturnedLine[]; recordcount: number }> }
}
