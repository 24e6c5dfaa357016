import type { Envelope, EnvelopeWithSms } from './base'
import type { BoardRoom } from './board'
import type { DepositOnBill, PickupRecord } from './deposits'
import type { BillLine } from './lines'
import type { BillMember } from './members'
import type { PaymentRecord } from './payments'

/** A room's open bill: how it is opened, and everything around it. */

/** "0" or "1" and more forms that the server uses for a switch. */
export type Flag = boolean | 0 | 1 | string

/** The open bill of a room. The columns of a member are there while it has one. */
export interface ConsumptionBill extends Partial<BillMember> {
  Id: number
  billcode: string
  roomid: number
  catename: string
  roomname: string
  /** 0 in use, 1 checked out, 2 cancelled, 9 merged into a bill in use; how it was paid `isfree` tells. */
  state: number
  orderdate: string
  peoples: number
  /** Id of the billing rule. */
  billingtype: number
  billingrulename: string
  /** Who opened it: a staff id, and the name. */
  opuser: number
  MasterName: string
  StaffName: string
  memo: string
  /** The charged duration, as a duration text. */
  timespan: string
  /** 0: the clock may be paused and the rule changed. */
  istime: number
  /** Above 0 while the clock is paused. */
  pauseTiming_Minutes: number
  /** How long the service fee was charged for, in words. */
  serviceTimes: string
  /** Goods, room and service, in yuan, before discounts. */
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
  /** Whether guests have to spend a least amount (最低消费), how much, and what counts towards it. */
  open_min_phrase: Flag
  min_phrase_money: number
  zdxf: number
  /** Room and service money count towards it as well. */
  rule_open_min_phrase: Flag
  /** Member rates hold for room and service money only when this is the text "True". */
  open_billing_discount: Flag
  /** 0 or empty: no member. */
  vipcard: number | ''
  memid?: number
  /** 0 paid, 1 free, 2 hung, 3 hung and written off since. */
  isfree: number
  /** 1: opened again after a checkout. */
  isfjz: number
  /** 预结账: the clock is stopped for it; a time for it is set, and which. */
  isyujiezhang: boolean
  isyujiezhang_date: boolean
  yujiezhang_date: string
}

export interface TimeSegment {
  catename: string
  roomname: string
  starttime: string
  endtime: string
  timespan: string
  billingname: string
  roomMoney: number
  serviceMoney: number
}

export interface PauseRecord {
  id: number
  /** 0 while the pause runs. */
  state: number
  startdate: string
  enddate: string
  pauseusername: string
  resumeName: string
  billingname: string
  statename: string
}

export interface MergedSegment {
  /** The merged bill. */
  mainid: number
  starttime: string
  timespan: string
  billingname: string
  roomMoney: number
  roomname: string
}

export interface GoodsMove {
  orderdate: string
  goodsname: string
  qty: number
  MasterName: string
  sourceroom: string
  destroom: string
}

export interface TableChange {
  operdate: string
  /** Staff name. */
  opuser: string
  sourcename: string
  oldbillingname: string
  destname: string
  newbillingname: string
}

/** A closed bill that was opened again: 反结账. */
export interface Reopening {
  opdate: string
  /** What the checkout that was undone had come to. */
  lastje: number
  MasterName: string
  memo: string
}

/** One room's open bill with everything around it. */
export interface RoomBillAnswer {
  bill?: ConsumptionBill[]
  detail?: BillLine[]
  time?: TimeSegment[]
  pauseTime?: PauseRecord[]
  MergeBill?: ConsumptionBill[]
  mergeBillDetail?: BillLine[]
  mergebillPay?: PaymentRecord[]
  mergebilltime?: MergedSegment[]
  /** Goods that came from or went to another table. */
  transBill?: GoodsMove[]
  translog?: TableChange[]
  fjzbill?: Reopening[]
  pay?: PaymentRecord[]
  /** Goods that the member has left here. */
  despositbill?: DepositOnBill[]
  despositlog?: PickupRecord[]
}

/** A bill as it is opened. */
export interface NewBill {
  roomid: number
  /** Id of the billing rule. */
  billingtype: number | ''
  peoples: number | ''
  orderdate: string
  opuser: number | ''
  vipcard: number | ''
  vipname: string
  clientname: string
  memo: string
  ishare: BoardRoom['ishare']
  jimadevice: string
  /** Switches the shared devices on. */
  isopen?: boolean
  /** 1 opened from a booking, 0 from a booked room without it; absent from a free room. */
  billFrom?: 0 | 1
  isbook: 0 | 1
}

export interface RoomEndpoints {
  'Tea/GetRoomBill': { ask: { roomids: number }; answer: Envelope<RoomBillAnswer> }
  /** Where a bill is now. */
  'Tea/GetBillRoom': { ask: { id: number }; answer: Envelope<{ state: number; roomid: number }[]> }
  'Tea/deliverNewBill': {
    ask: { hours: number; miniues: number; model: NewBill }
    /** "0" the room is open already, "2" the shared device's time is used up. */
    answer: EnvelopeWithSms<null>
  }
  /** Prepaid money: `dire` 1 takes it, -1 gives it back. `paytype` is a `PayTypeCode`. */
  'Tea/AddPrePad': {
    ask: { orderid: number; paytype: string; payvalue: number | string; memo: string; dire: 1 | -1 }
    answer: Envelope<null>
  }
  /** `memid` 0 takes the member off the bill. A quick sale has no bill yet. */
  'Tea/DeliverRelatedMem': { ask: { memid: number; vipname: string; billid?: number }; answer: Envelope<null> }
  /** `Column1` service fee and `Column2` room fee up to the end time. */
  'Tea/CaculateJisuanqi': {
    ask: { billid: number; et: string }
    answer: Envelope<{ Column1: number; Column2: number }[]>
  }
}
