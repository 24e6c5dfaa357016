import type { Envelope, EnvelopeWithSms } from './base'
import type { KitchenTicketRequest } from './hub'
import type { BillLine } from './goods'
import type { BillMember } from './members'
import type { PaymentRecord } from './payments'

/** The board of rooms and tables, the room's bill and everything that is done to it before its checkout. */

/** 2 hall seats and tables, 3 private rooms. */
export type RoomKind = 2 | 3

/** 0 free, 1 in use, 2 maintenance, 3 booked; 4 is shown as 2. */
export type RoomState = 0 | 1 | 2 | 3 | 4

/** A room as the board shows it. Times are "YYYY-MM-DD HH:MM:SS". */
export interface BoardRoom {
  roomid: number
  roomname: string
  state: RoomState
  /** Seats. */
  peoples: number
  /** Amount of the open bill. */
  phrase: number
  arrivetime: string
  timespan: string
  /** Above 0 while the clock is paused. */
  pauseminute: number
  /** When the pause ends. */
  lastpausedate: string
  lefttimespan: string
  /** 1: the bill takes part in a merge. */
  ismer: 0 | 1
  /** 1: the bill came here from another table. */
  iszhuan: 0 | 1
  isbook: 0 | 1
  isyujiezhang: 'True' | 'False' | 0 | 1
  yujiezhang_date?: string
  yujiezhange?: string
  preorderuser: string
  arrivatedate: string
  canceldate: string
  billid: number | ''
  smartdevice: string | null
  /** Codes of the shared devices, joined by ",". */
  jimadevice: string | null
  ishare: boolean | 0 | 1
  /** "True": goes into maintenance after each checkout. */
  isweihu: 'True' | 'False'
}

export interface RoomCategory {
  Id: number
  name: string
  roomtypename: string
  roomtype: RoomKind
  default_billing_type: number
  /** Ids of the other billing rules that may be chosen, joined by ",". */
  other_billings: string
  rooms: BoardRoom[]
}

export interface BillingRuleName {
  Id: number
  Name: string
}

/** "0" or "1" and more forms that the server uses for a switch. */
export type Flag = boolean | 0 | 1 | string

/** The open bill of a room. The columns of a member are there while it has one. */
export interface ConsumptionBill extends Partial<BillMember> {
  Id: number
  billcode: string
  roomid: number
  catename: string
  roomname: string
  /** 0 while the bill is in use. */
  state: number
  orderdate: string
  peoples: number
  billingtype: number
  billingrulename: string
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
  serviceTimes: string
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
  open_min_phrase: Flag
  min_phrase_money: number
  /** What counts toward the minimum charge. */
  zdxf: number
  rule_open_min_phrase: Flag
  /** Member rates hold for room and service money only when this is the text "True". */
  open_billing_discount: Flag
  /** 0 or empty: no member. */
  vipcard: number | ''
  memid?: number
  /** 1 free, 2 hung. */
  isfree: number
  /** 1: opened again after a checkout. */
  isfjz: number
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

export interface Reopening {
  opdate: string
  lastje: number
  MasterName: string
  memo: string
}

export interface DepositOnBill {
  Id: number
  name: string
  telphone: string
  goodsname: string
  qty: number
  getqty: number
}

export interface PickupRecord {
  Id: number
  orderid: number
  billid?: number
  goodsname: string
  name: string
  opertype?: string
  orderdate: string
  qty: number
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
  transBill?: GoodsMove[]
  translog?: TableChange[]
  fjzbill?: Reopening[]
  pay?: PaymentRecord[]
  despositbill?: DepositOnBill[]
  despositlog?: PickupRecord[]
}

/** A bill as it is opened. */
export interface NewBill {
  roomid: number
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
  isopen?: boolean
  /** 1 opened from a booking, 0 from a booked room without it; absent from a free room. */
  billFrom?: 0 | 1
  isbook: 0 | 1
}

export interface Booking {
  Id?: number
  roomid?: number
  preorderuser: string
  telphone: string
  memid?: number
  arrivatedate: string
  canceldate: string
  peoples: number | ''
  preuser: number | ''
  MasterName?: string
  memo: string
}

export interface ReservationOrder {
  Id: number
  MasterName: string
  preorderuser: string
  telphone: string
  catename: string
  name: string
  arrivatedate: string
  canceldate: string
  orderdate: string
  statename: string
  memo: string
}

export interface Maintenance {
  roomid: number
  opdate: string
  maintainitem: '通电' | ''
  memo: string
  maintainuser: number | ''
  maintainusername: string
  state: 2
}
export interface OpenMaintenance {
  id: number
  roomid: number
  opdate: string
  maintainusername: string
  memo: string
  smartdevice: string | null
  jimadevice: string | null
}

export interface DepositLine {
  Id: number
  goodsname: string
  leftqty: number
  getqty: number
  stockplace: string
  expiredate: string
}
export interface Depositor {
  Id: number
  telphone: string
  /** Names the checks of the depositor: holds "密码" and "短信" when they are on. */
  security_verify: string
}

export interface RoomChoice {
  Id: number
  name: string
  category_id: number
  state: RoomState
}

type Nothing = Record<string, never>

export interface DeskEndpoints {
  'Default/GetRoom': { ask: { state: number; catetype: RoomKind | 0 }; answer: Envelope<RoomCategory[]> }
  'Default/GetRoomById': { ask: { Id: string }; answer: Envelope<BoardRoom[]> }
  'Default/getServiceTime': { ask: void; answer: Envelope<string> }
  /** The billing subjects; the first holds the rules. */
  'Setting/GetTypes': { ask: { type: 1 }; answer: Envelope<{ DetailItems: BillingRuleName[] }[]> }

  'Tea/GetRoomBill': { ask: { roomids: number }; answer: Envelope<RoomBillAnswer> }
  /** Where a bill is now. */
  'Tea/GetBillRoom': { ask: { id: number }; answer: Envelope<{ state: number; roomid: number }[]> }
  'Tea/deliverNewBill': {
    ask: { hours: number; miniues: number; model: NewBill }
    /** "0" the room is open already, "2" the shared device's time is used up. */
    answer: { code: '0' | '1' | '2'; result: unknown }
  }

  /** The JSON text of the lines; see `OrderLine`. */
  'Tea/AddSelGoods': { ask: { str: string; catetype: number; roomid: number }; answer: Envelope<unknown> }
  'Tea/PrintGoods': { ask: Omit<KitchenTicketRequest, 'is_print'> & { is_print: boolean }; answer: Envelope<unknown> }
  'Tea/Zhuanpei': {
    ask: {
      Id: number
      pzquantity: number
      price: number
      billid: number
      GoodsType: number
      quantity: number
      password: string
    }
    answer: Envelope<unknown>
  }
  'Tea/delgoods': {
    ask: { password: string; qty: number; id: number; bill_id: number; roomid: number }
    answer: Envelope<unknown>
  }
  'Tea/deliverTranGoods': {
    ask: { sourceroom: number; detailid: number; qty: number; room: number }
    answer: Envelope<unknown>
  }

  'Tea/GetRoomsInfo': {
    ask: void
    answer: Envelope<{ cates: Omit<RoomCategory, 'rooms' | 'roomtypename'>[]; rooms: RoomChoice[] }>
  }
  /** Rooms in use; their ids are spelt in small letters. */
  'Tea/GetUsedRooms': {
    ask: Nothing
    answer: Envelope<{
      cates: { Id: number; name: string }[]
      rooms: { id: number; name: string; category_id: number }[]
    }>
  }
  'Tea/Trans': {
    /** `type` 0 moves an open bill, 1 a booking. */
    ask: { sourceId: number; destId: number; type: 0 | 1; defaultbilling: number; Ischeck: 'true' | 'false' }
    answer: Envelope<unknown>
  }
  'Tea/mergebill': {
    ask: { rooms: string; destroomid: number; memdiscount?: number; Level?: number | string }
    answer: Envelope<unknown>
  }
  'Tea/Cancel_MergeBill': {
    ask: { billid: number; roomid: number; desroomid: number }
    /** "-1": the merged bill's own table is occupied now. */
    answer: Envelope<unknown> | { code: '-1'; result: string; message?: string }
  }
  'Tea/deliverpauseTime': {
    ask: { resumeTime: number; id: number; pauseid: number; roomid: number; state: 0 | 9 }
    answer: Envelope<unknown>
  }
  'Tea/deliverResumeTime': { ask: { id: number; state: 1 | 2 | 9; roomid: number }; answer: Envelope<unknown> }
  'Tea/UP_Bill': {
    ask: {
      Id: number
      peoples: number | ''
      memo: string
      opuser: number
      billingtype: number
      password: string
      roomid: number
    }
    answer: Envelope<unknown>
  }
  'Tea/CloseRoom': { ask: { id: number; roomid: number; password: string }; answer: Envelope<unknown> }

  'Tea/UpYujiezhangBillCheck': { ask: { Id: number; yudate: string }; answer: Envelope<unknown> }
  'Tea/DelYujiezhangBillCheck': { ask: { Id: number }; answer: Envelope<unknown> }
  'Tea/UpYujiezhangBill': { ask: { Id: number; yudate: string }; answer: Envelope<unknown> }
  'Tea/DelYujiezhangBill': { ask: { Id: number }; answer: Envelope<unknown> }
  'Tea/AddPrePad': {
    ask: { orderid: number; paytype: string; payvalue: number | string; memo: string; dire: 1 | -1 }
    answer: Envelope<unknown>
  }
  /** `memid` 0 takes the member off the bill. A quick sale has no bill yet. */
  'Tea/DeliverRelatedMem': { ask: { memid: number; vipname: string; billid?: number }; answer: Envelope<unknown> }

  'Tea/deliverbook': { ask: Booking; answer: Envelope<unknown> }
  'Tea/GetRoomBook_Bill': { ask: { roomid: number }; answer: Envelope<Booking[]> }
  'Tea/CancelRoomBook': { ask: { Id: number }; answer: Envelope<unknown> }
  'OrderManage/Query': {
    ask: {
      staffid: number
      ordertype: string
      arrivate_start: string
      arrivate_end: string
      orderdate_start: string
      orderdate_end: string
      telphone: string
      /** "0" booked, "1" cancelled, "2" opened as a bill. */
      state: '0' | '1' | '2'
      pageindex: number
    }
    answer: Envelope<{ data: ReservationOrder[]; recordcount: number }>
  }

  'deposit/GetSearchdepositpeople': {
    ask: { key: string; pageindex: 1; pagesize: 20 }
    answer: Envelope<{ rows: { name: string; telphone: string }[]; total: number }>
  }
  'deposit/GetDepositOrderByTel': {
    ask: { name: string; telphone: string; Id: number }
    answer: Envelope<{ dt: DepositLine[]; dt2: Depositor[] }>
  }
  'deposit/deliverreceivelist': {
    ask: {
      billid: number
      orderlist: { orderid: number; recieveqty: number | string; memo: string }[]
      staffid: number
      password: string
      smsverifycode: string
      /** 0 no check, 1 password, 2 SMS code. */
      yztype: 0 | 1 | 2
      Id: number
    }
    answer: EnvelopeWithSms<unknown>
  }
  /** A bare text: "1" done, "0" wrong approval password, any other text is the reason of a refusal. */
  'deposit/delorder': {
    ask: { password: string; billid: number; orderid: number; id: number; num: number; staffid: number; memo: string }
    answer: string
  }

  'Tea/SaveRoomMaintain': { ask: Maintenance; answer: Envelope<unknown> }
  'Tea/GetRoomMainTain': { ask: { roomid: number }; answer: Envelope<OpenMaintenance[]> }
  'Tea/MainTainComplete': { ask: { Id: number; roomid: number }; answer: Envelope<unknown> }
  'Baoxiu/AddBaoxiu': {
    ask: {
      jimadevice: string
      smartdevice: string
      Problemdescription: string
      MaintenanceStaff: string
      Mobile: string
      roomid: number
    }
    answer: Envelope<unknown>
  }
  /** `Column1` service fee and `Column2` room fee up to the end time. */
  'Tea/CaculateJisuanqi': {
    ask: { billid: number; et: string }
    answer: Envelope<{ Column1: number; Column2: number }[]>
  }
}
