import type { Json } from './base'
import type { PackageItem } from './goods'

/** A call from a table; a plain text counts as its `text`. Servers differ in the letter case of the fields. */
export interface CallPack {
  text?: string
  line?: string
  Text?: string
  /** None: the call names no table. */
  roomid?: number | string
  roomId?: number | string
  RoomID?: number | string
  /** "wait": called again; "checkout": asks for the bill; all else calls for service. */
  kind?: string
  Kind?: string
}

interface ScanOrderLine {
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
  /** Other writings of the same three. */
  CateName?: string
  RoomName?: string
  roomId?: number
  goodlist: ScanOrderLine[]
  /** The goods ids, each followed by ",". */
  goodids: string
  staffNote?: string
}

interface BillPrintRequest {
  id?: number | null
  Id?: number
  /** 1: the checkout receipt; anything else is the summary of discounts that the receipt prints. */
  types: unknown
  /** "主账单", "免单" or "挂单". */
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
  /** The balance before, what came onto it, what of that was a gift, and the balance after, in yuan. */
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
  /** What the guest asked for, joined by ",". */
  LabelNames?: string
  /** What a package holds. */
  baohangood?: Pick<PackageItem, 'GoodsName' | 'quantity'>[]
}

export interface KitchenTicketRequest {
  goodlist: Json<OrderedGoods[]>
  /** The goods ids, each followed by ",". */
  goodids: string
  /** The ticket's title. */
  printlogo: string
  roomid: number
  roomname: string
  is_print: number
}

/** What the hub pushes to the desks of a shop: each method with its payload. */
export interface HubPushes {
  /** The mark of the login that took the seat of this account. */
  SeatTaken: string
  /** The board has changed. Spelt like this on the wire. */
  UpateRooms: unknown
  /** There is a new announcement. */
  SysAnnounce: unknown
  /** Ids of changed rooms, joined by ",". */
  SendToGroupss: string
  /** A purchase in the mall: "购买成功". */
  PaySuccess: string
  /** A text that stays until somebody closes it. */
  Reminderdays: string
  /** A top-up of the wallet: "支付成功", or what went wrong. */
  initShareMoney: string
  SendToWxDiandan: ScanOrder
  /** A table's time is nearly over. */
  SendToexpire: unknown
  /** The room whose bill was checked out. */
  Jiezhang: string | number
  /** A supplier wants goods back. */
  ReturnOrder: unknown
  /** Who has handed over the shift: a staff id. */
  Jiaoban: string | number
  Callservice: CallPack | string
  /** Somebody has become a member. */
  MemRegister: (CallPack & { level?: string; Level?: string }) | string
  /** Notices have come or were handled. The first one also tells the goods that run short. */
  UpdateSms: unknown
  UpdateSmsall: unknown
  /** 2: a transfer has come in; all else: one was refused. */
  SendToDioabo: string | number
  /** Purchases in the mall have changed. */
  UpUnhandledorderList: unknown
  /** A repair order: 1 taken on, 2 done. */
  BaoxiuMsg: string | number
  /** Today's figures have changed. */
  RealTeaDataMsg: unknown
  Printbill: BillPrintRequest
  PrintRecharge: RechargeSlip
  PrintGoods: KitchenTicketRequest
  /** A supplier sends goods. */
  ReplenishmentNotice: unknown
  /** 1: the device is on; all else: its switch has no network. */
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
