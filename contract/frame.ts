import type { Envelope, Json } from './base'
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
export interface ShopSwitchRefusal {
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

export interface HandoverFigures {
  yye: number | null
  yckje: number
  hyczsr: number
  vipczsr: number
  mdje: number
  xzje: number
  gdje: number
  salegoodje: number
  sharemoney: number
  thk: number
  tkje: number
  thje: number
  spyh: number
  fhyh: number
  fwyh: number
  jfdx: number
  djq: number
  hdyh: number
  sdyh: number
  discountroom: number
  discountservice: number
  discount: number
  discountdjq: number
  discountactivity: number
  yhMoney: number
  hyje: number
  xj: number
  wx: number
  zfb: number
  pos: number
  qt: number
  czxj: number
  czwx: number
  czzfb: number
  czpos: number
  mdsr: number
  mdzc: number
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
export interface HandoverRecord {
  JBName: string
  StartTime: string
  JBTime: string
  StaffName: string
  FreeMoney: number
  DestoryMoney: number
  GuadanMoney: number
  TotalMoney: number
  oldLiucunMoney: number
  LiucunMoney: number | string
  YudingMoney: number
  Backgood: number
  SaleMoney: number
  RechargeMoney: number
  ShangjiaoMoney: number | string
  Memo: string
  Isprint: boolean
  Mdsr: number
  Mdzc: number
}
export interface HandoverStatementSwitches {
  buymoney: boolean
  nomoney: boolean
}
export interface HandoverAnswer {
  jb: { StartTime: string; LiucunMoney: number } | null
  realdata: HandoverFigures[]
  Yjgoods: HandoverGoodsRow[]
  Wjgoods: HandoverGoodsRow[]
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
