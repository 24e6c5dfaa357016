import type { ActionResult, Discounts, Envelope, Json, PageIndexQuery, PageIndexRows } from './base'

/** The running shift, and how it is handed over. */

/** What a shift came to, in yuan. */
export interface HandoverFigures extends Discounts {
  /** The turnover (实际营业额) without what members paid from their balance, and that. Null while nothing was taken. */
  yye: number | null
  yckje: number
  /** Recharges of member cards, under two names: 会员充值. */
  hyczsr: number
  vipczsr: number
  /** Given free: 免单金额. */
  mdje: number
  /** Paid of bills that were hung before: 销账金额. */
  xzje: number
  /** Hung: 挂单金额. */
  gdje: number
  /** From vending machines: 售货柜收入. */
  salegoodje: number
  /** Owed to suppliers for goods of theirs that were sold: 云仓回本. */
  sharemoney: number
  /** All refunds, under two names, and those of them that went back to a card. */
  thk: number
  tkje: number
  thje: number

  /** The `Discounts` once more: on rooms, service and goods, by coupons, by activities, by hand. */
  discountroom: number
  discountservice: number
  discount: number
  discountdjq: number
  discountactivity: number
  yhMoney: number

  /** What was taken, by its way: members' balances, cash, WeChat, Alipay, bank cards, others. See `payTypes`. */
  hyje: number
  xj: number
  wx: number
  zfb: number
  pos: number
  qt: number
  /** What cards were recharged with: cash, WeChat, Alipay, bank cards. */
  czxj: number
  czwx: number
  czzfb: number
  czpos: number
  /** Incomes of the cash book (门店收入), and its expenses (门店支出). */
  mdsr: number
  mdzc: number

  /** Goods, rooms and service, before discounts. */
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
}
export interface HandoverGoodsRow {
  id: number | string
  Name: string
  quantity: number
  discounttotal: number
  children?: HandoverGoodsRow[]
}
/** A handover as it is saved. */
export interface HandoverRecord {
  /** Who takes over: 接班员工. */
  JBName: string
  StartTime: string
  /** When: 交班时间. */
  JBTime: string
  StaffName: string
  /** Given free, written off, hung: `mdje`, `xzje` and `gdje` of the figures. */
  FreeMoney: number
  DestoryMoney: number
  GuadanMoney: number
  /** The turnover: 实际营业额. */
  TotalMoney: number
  /** Cash that the shift before left in the till (上班留存), and that this one leaves there (留存现金). */
  oldLiucunMoney: number
  LiucunMoney: number | string
  /** From bookings: 预订收入. */
  YudingMoney: number
  /** Refunds: 退款金额. */
  Backgood: number
  /** From vending machines: 售货柜收入. */
  SaleMoney: number
  RechargeMoney: number
  /** Cash that was handed in: 上缴现金. */
  ShangjiaoMoney: number | string
  Memo: string
  Isprint: boolean
  /** Incomes and expenses of the cash book. */
  Mdsr: number
  Mdzc: number
}
/** Which goods the statement lists. */
export interface HandoverStatementSwitches {
  /** Those that were checked out in the shift: 本班已结账商品. */
  buymoney: boolean
  /** Those on bills that are still open: 本班未结账商品. */
  nomoney: boolean
}
export interface HandoverAnswer {
  /** The handover before, with the cash that it left in the till. Null at the shop's first one. */
  jb: { StartTime: string; LiucunMoney: number } | null
  /** One row. */
  realdata: HandoverFigures[]
  /** Goods that were checked out in the shift, and those on bills that are still open. */
  Yjgoods: HandoverGoodsRow[]
  Wjgoods: HandoverGoodsRow[]
  /** The printer of the statement. */
  printer?: { printname: string } | null
}

/** A shift that was handed over, with its figures as they were then. */
export interface ShiftHandoverRecord {
  Id: number
  /** Who handed over (当班员工), who took over (接班员工), and when (交班时间). */
  StaffName: string
  JBName: string
  JBTime: string
  StartTime: string
  EndTime: string
  /** 1 normal, 2 cancelled. */
  State: number
  /** The turnover (实际营业额), and what the shop really took in (营业实收). */
  TotalMoney: number
  Yyss: number
  /** Given free, written off, hung. */
  FreeMoney: number
  DestoryMoney: number
  GuadanMoney: number
  /** Incomes and expenses of the cash book. */
  Mdsr: number
  Mdzc: number
  /** Cash that was handed in (上缴金额), and that stayed in the till (留存金额). */
  ShangjiaoMoney: number
  LiucunMoney: number
  /** All refunds, under two names, and those of them that went back to a card. */
  tkje: number
  Backgood: number
  thje: number
  /** Owed to suppliers for goods of theirs that were sold: 云仓回本. */
  sharemoney: number
  Memo: string
  /** Goods, rooms and service, before discounts. */
  PhareMoney: number
  RoomMoney: number
  ServiceMoney: number
  /** From bookings, under two names: 预订收入. */
  YudingMoney: number
  YdMoney: number
  /** From vending machines: 售货柜收入. */
  SaleMoney: number
  /** Taken off by hand; by member prices off rooms, service and goods; by points, by coupons, by activities. */
  YhMoney: number
  discountroom: number
  discountservice: number
  discount: number
  discountpoint: number
  discountdjq: number
  discountactivity: number
  /** Goods that were checked out in the shift, and those on bills that were still open at its end. */
  Yjgoods: Json<HandoverGoodsRow[]>
  Wjgoods: Json<HandoverGoodsRow[]>
}

export interface ShiftPayments {
  /** What was taken for bills, by the server's name of the payment type. */
  ds: { paytypename: string; Column1: number }[]
  /** One row: what cards were recharged with. */
  ds2: { PayWx: number; PayZfb: number; PayUnion: number; PayCash: number }[]
  /** Entries of the cash book: `CType` 1 is an income, anything else an expense. */
  ds3: { Name: string; CType: number; Money: number }[]
}

export interface HandoversEndpoints {
  'Tea/GetJiaoBan': { ask: { ed: string }; answer: Envelope<HandoverAnswer> }
  'Tea/UpJiaoBan': { ask: HandoverRecord; answer: { code: string; result: 1 | 0 | string } }

  'JiaoBan/JiaoBanBill': {
    ask: PageIndexQuery & {
      /** Days; null where the field was cleared. */
      st: string | null
      et: string | null
      /** Names of staff, empty for all. */
      StaffName: string
      JBName: string
    }
    answer: Envelope<PageIndexRows<ShiftHandoverRecord>>
  }
  /** The times of a record. */
  'JiaoBan/JiaoBanBillPay': { ask: { st: string; et: string }; answer: Envelope<Partial<ShiftPayments>> }
  'JiaoBan/DelJiaoBan': { ask: { Id: number; memo: string }; answer: Envelope<ActionResult> }
}
