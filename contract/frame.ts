import type { Discounts, Envelope, Json } from './base'
import type { LoginAnswer } from './login'

export interface ShopRecord {
  Id: number
  ShopName: string
}

export interface StaffRecord {
  Id: number
  MasterName: string
  RoleId?: number
  RoleName?: string
  Mobile?: string
}

/** A refused shop switch carries a result code in the place of the token. */
interface ShopSwitchRefusal {
  SessionKey: '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '11'
}

export interface Announcement {
  Id: number | string
  Title: string
  /** Plain text or HTML. */
  Content: string
  CreateDate: string
  Publisher: string
}

export interface DutySetting {
  StartTime: string
  EndTime: string
  State: 0 | 1
  AdvanceTime: number
  OutTime: number
}
export interface DutyBook {
  Id: number
  StartTime: string
  EndTime: string
  /** 0: not started yet. */
  State: number
}
export interface StaffOnDuty {
  MasterName: string
}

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

/** Which printer of the shop serves which goods. */
export interface TicketPrinterRow {
  Id: number
  /** The shop's own name for the printer. */
  name: string
  /** The device name that the computer knows. */
  printname: string
  /** A cloud printer's serial number; empty, null or the text "null" when it is none. */
  sn: string | null
}

type Nothing = Record<string, never>

export interface FrameEndpoints {
  'Default/GetShopList': { ask: Nothing; answer: Envelope<ShopRecord[]> }
  'Default/ChangeShop': { ask: { shopid: number }; answer: LoginAnswer | ShopSwitchRefusal }
  'Tea/GetSmsList': { ask: { State: 0 }; answer: Envelope<number> }
  'Master/GetAllMaster': { ask: void; answer: Envelope<StaffRecord[]> }
  'Wxtea/WxShopTheme': { ask: { CompID: number; ShopID: number }; answer: Envelope<string> }
  'Wxtea/SaveShopTheme': { ask: { theme: string }; answer: Envelope<unknown> }
  'Setting/LoginOut': { ask: void; answer: Envelope<unknown> }
  'WareOrder/UnhandledorderList': { ask: Nothing; answer: Envelope<{ orderstate: number; counts: number }[]> }
  'Announce/GetList': { ask: Nothing; answer: Envelope<{ rows?: Announcement[] }> }
  'Tea/PrintBillAck': { ask: { Id: number; Ok: boolean; Message: string }; answer: Envelope<unknown> }

  'Duty/GetOneSet': { ask: { State: 0 }; answer: Envelope<DutySetting | null> }
  'Duty/SaveDuty': { ask: DutySetting; answer: Envelope<unknown> }
  'Duty/GetIsDuty': {
    ask: Nothing
    answer:
      | Envelope<{ dt1?: StaffOnDuty[]; dt2: DutyBook } | DutyBook>
      /** The duty is not due yet. */
      | { code: '2'; result: string }
  }
  'Duty/GetFwMaster': {
    ask: Nothing
    answer: Envelope<Required<Pick<StaffRecord, 'Id' | 'MasterName' | 'RoleId' | 'RoleName'>>[]>
  }
  'Duty/SaveDutyBook': { ask: { Id: number; MasterID: string }; answer: Envelope<unknown> }

  'Tea/GetJiaoBan': { ask: { ed: string }; answer: Envelope<HandoverAnswer> }
  'Tea/UpJiaoBan': { ask: HandoverRecord; answer: { code: string; result: 1 | 0 | string } }
  /** 1: the receipt's switches; 3: the handover statement's. */
  'Setting/GetPrintById': { ask: { TypeId: 1 | 3 }; answer: Envelope<Json<Record<string, boolean>> | null> }

  'Printer/getPrintGoods': { ask: { goodids: string }; answer: Envelope<TicketPrinterRow[]> }
  /** A text with layout tags for a cloud printer. */
  'Printer/print': { ask: { sn: string; content: string }; answer: Envelope<unknown> }
  'Printer/GetPrinterStatic': { ask: Nothing; answer: Envelope<{ printname?: string; sn?: string | null }> }
}
