import type { Json } from './base'

/** A call from a table; a plain text counts as its `text`. */
export interface CallPack {
  text?: string
  roomid?: number
  /** "wait": called again; "checkout": asks for the bill. */
  kind?: string
}

export interface ScanOrderLine {
  goods_id: number
  discountprice: number
  quantity: number
  /** How the line reads on notices and tickets. */
  memo: string
}

/** An order that a guest placed by scanning the table's code. */
export interface ScanOrder {
  catename: string
  roomname: string
  roomid: number
  goodlist: ScanOrderLine[]
  /** The goods ids, each followed by ",". */
  goodids: string
  staffNote?: string
}

export interface BillPrintRequest {
  id?: number
  Id?: number
  types: unknown
  jiezhang?: string
  totalMoney?: number | string
}

export interface RechargeSlip {
  BillCode: string
  CreateTime: string
  CardID: string
  CardName: string
  LevelName: string
  Mobile: string
  StartMoney: number
  ChangeMoney: number
  SongMoney: number
  EndMoney: number
  Remark: string
}

/** What a desk sends with an order that wants a ticket; further fields ride along. */
export interface OrderedGoods {
  Id: number
  GoodsName: string
  quantity: number
  Remark?: string
}

export interface KitchenTicketRequest {
  goodlist: Json<OrderedGoods[]>
  /** The goods ids, each followed by ",". */
  goodids: string
  printlogo: string
  roomid: number
  roomname: string
  is_print: number
}

/** What the hub pushes to the desks of a shop: each method with its payload. */
export interface HubPushes {
  /** The token of the login that took the seat. */
  SeatTaken: string
  UpateRooms: unknown
  SysAnnounce: unknown
  /** Ids of changed rooms, joined by ",". */
  SendToGroupss: string
  PaySuccess: string
  Reminderdays: string
  initShareMoney: string
  SendToWxDiandan: ScanOrder
  SendToexpire: unknown
  Jiezhang: string | number
  ReturnOrder: unknown
  Jiaoban: string | number
  Callservice: CallPack | string
  MemRegister: (CallPack & { level?: string }) | string
  UpdateSms: unknown
  UpdateSmsall: unknown
  SendToDioabo: string | number
  UpUnhandledorderList: unknown
  BaoxiuMsg: string | number
  RealTeaDataMsg: unknown
  Printbill: BillPrintRequest
  PrintRecharge: RechargeSlip
  PrintGoods: KitchenTicketRequest
  ReplenishmentNotice: unknown
  Startsmartdevice: string | number
}

/** What a desk asks of the hub. */
export interface HubInvocations {
  JoinGroup: [group: string]
  LeaveGroup: [group: string]
  OnDisconnected: []
}

export const hubPath = 'Tea'
export const groupOf = (shopId: number) => `calou${shopId}`
