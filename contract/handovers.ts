import type { ActionResult, Discounts, Envelope, Json, PageIndexQuery, PageIndexRows } from './base'

/** The running shift, and how it is handed over. */

export interface HandoverFigures extends Discounts {
  /** 实际营业额: these two together. Null while nothing was taken. */
  yye: number | null
  yckje: number
  /** 会员充值 */
  hyczsr: number
  vipczsr: number
  /** 免单金额 */
  mdje: number
  /** 销账金额 */
  xzje: number
  /** 挂单金额 */
  gdje: number
  /** 售货柜收入 */
  salegoodje: number
  /** 云仓回本 */
  sharemoney: number
  /** 退款金额 */
  thk: number
  /** 退货退款, as 营业实收 takes it off: the first less the second. */
  tkje: number
  thje: number

  /** 本班优惠方式: 包间优惠, 服务费优惠, 商品优惠, 优惠券, 营销优惠, 手动优惠. 积分抵现 is `jfdx`. */
  discountroom: number
  discountservice: number
  discount: number
  discountdjq: number
  discountactivity: number
  yhMoney: number

  /** 付款方式: 会员余额, 现金, 微信, 支付宝, Pos刷卡, 其它. */
  hyje: number
  xj: number
  wx: number
  zfb: number
  pos: number
  qt: number
  /** 会员充值 by 现金, 微信, 支付宝, Pos刷卡. */
  czxj: number
  czwx: number
  czzfb: number
  czpos: number
  /** 门店收入 */
  mdsr: number
  /** 门店支出 */
  mdzc: number

  /** 商品总额 */
  phraseMoney: number
  /** 包间费总额 */
  roomMoney: number
  /** 服务费总额 */
  serviceMoney: number
}
export interface HandoverGoodsRow {
  id: number | string
  Name: string
  quantity: number
  discounttotal: number
  children?: HandoverGoodsRow[]
}
export interface HandoverRecord {
  /** 接班员工 */
  JBName: string
  StartTime: string
  /** 交班时间 */
  JBTime: string
  StaffName: string
  /** 免单金额 */
  FreeMoney: number
  /** 销账金额 */
  DestoryMoney: number
  /** 挂单金额 */
  GuadanMoney: number
  /** 实际营业额 */
  TotalMoney: number
  /** 上班留存 */
  oldLiucunMoney: number
  /** 留存现金 */
  LiucunMoney: number | string
  /** 预订收入 */
  YudingMoney: number
  /** 退款金额 */
  Backgood: number
  /** 售货柜收入 */
  SaleMoney: number
  /** 会员充值 */
  RechargeMoney: number
  /** 上缴现金 */
  ShangjiaoMoney: number | string
  Memo: string
  Isprint: boolean
  /** 门店收入 */
  Mdsr: number
  /** 门店支出 */
  Mdzc: number
}
/** Which goods the statement lists. */
export interface HandoverStatementSwitches {
  /** 本班已结账商品 */
  buymoney: boolean
  /** 本班未结账商品 */
  nomoney: boolean
}
export interface HandoverAnswer {
  /** The handover before: 上班留存 is what it kept. Null at the shop's first one. */
  jb: { StartTime: string; LiucunMoney: number } | null
  /** One row. */
  realdata: HandoverFigures[]
  /** 本班已结账商品 */
  Yjgoods: HandoverGoodsRow[]
  /** 本班未结账商品 */
  Wjgoods: HandoverGoodsRow[]
  /** The printer of the statement. */
  printer?: { printname: string } | null
}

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
