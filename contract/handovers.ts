import type { ActionResult, Envelope, Json, PageIndexQuery, PageIndexRows } from './base'
import type { HandoverGoodsRow } from './frame'

/** A shift that was handed over, with its figures as they were then. */
export interface ShiftHandoverRecord {
  Id: number
  /** 当班员工 */
  StaffName: string
  /** 接班员工 */
  JBName: string
  /** 交班时间 */
  JBTime: string
  StartTime: string
  EndTime: string
  /** 1 normal, 2 cancelled. */
  State: number
  /** 实际营业额 */
  TotalMoney: number
  /** 营业实收 */
  Yyss: number
  /** 免单金额 */
  FreeMoney: number
  /** 销账金额 */
  DestoryMoney: number
  /** 挂单金额 */
  GuadanMoney: number
  /** 门店收入 */
  Mdsr: number
  /** 门店支出 */
  Mdzc: number
  /** 上缴金额 */
  ShangjiaoMoney: number
  /** 留存金额 */
  LiucunMoney: number
  /** 商品退货, under two names. */
  tkje: number
  Backgood: number
  /** 会员余额退款 */
  thje: number
  /** 云仓回本 */
  sharemoney: number
  Memo: string
  /** 商品消费 */
  PhareMoney: number
  /** 包间费 */
  RoomMoney: number
  /** 服务费 */
  ServiceMoney: number
  /** 手动优惠 */
  YhMoney: number
  /** 预订收入, under two names. */
  YudingMoney: number
  YdMoney: number
  /** 售货柜收入 */
  SaleMoney: number
  /** 包间优惠 */
  discountroom: number
  /** 服务费优惠 */
  discountservice: number
  /** 商品优惠 */
  discount: number
  /** 积分抵现 */
  discountpoint: number
  /** 优惠券 */
  discountdjq: number
  /** 营销优惠 */
  discountactivity: number
  /** 本班已结账商品 */
  Yjgoods: Json<HandoverGoodsRow[]>
  /** 本班未结账商品 */
  Wjgoods: Json<HandoverGoodsRow[]>
}

export interface ShiftPayments {
  /** What was taken for bills, by the server's name of the payment type. */
  ds: { paytypename: string; Column1: number }[]
  /** One row: what cards were recharged with. */
  ds2: { PayWx: number; PayZfb: number; PayUnion: number; PayCash: number }[]
  /** 门店收支: `CType` 1 is an income, anything else an expense. */
  ds3: { Name: string; CType: number; Money: number }[]
}

export interface HandoversEndpoints {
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
