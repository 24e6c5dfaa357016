import type { ActionResult, Envelope, Imported, PageRows } from './base'
import type { RechargeSlip } from './hub'

/** Members as the desk and the checkout meet them. */

/** The columns of a member on a bill. */
export interface BillMember {
  CardID: string
  CardName: string
  Mobile: string
  Level: number | string
  LevelName: string
  Money: number
  GiftMoney: number
  Point: number
  TotalPoint: number
  /** Points turned into cash so far. */
  TotalRefPoint: number
  /** 1: member prices hold. The rates are factors: 0.9 is 10 % off, 0 none. */
  IsDiscountCard: 0 | 1
  DiscountPercent: number
  servicePercent: number
  roomPercent: number
  /** 1: money can be stored on the card. */
  IsValueCard: 0 | 1
  IsPointCard: 0 | 1
  /** 0 no check, 1 card password, 2 SMS code. */
  YzType: 0 | 1 | 2
}

export interface MemberRecord extends BillMember {
  Id: number
  /** The last day, as the number YYYYMMDD; 0 for none. */
  PassDate: number
}

/** 0 usable, 1 stopped, 2 reported lost, 3 expired. */
export type MemberState = 0 | 1 | 2 | 3

/** A member card as the list shows it. */
export interface ListedMember extends Pick<
  MemberRecord,
  'Id' | 'CardName' | 'Mobile' | 'CardID' | 'YzType' | 'Money' | 'GiftMoney' | 'Point' | 'PassDate' | 'IsValueCard'
> {
  /** 1 male. */
  Sex: 0 | 1
  /** All three are 0 when no birthday is known. */
  BirthdayYear: number
  BirthdayMonth: number
  BirthdayDay: number
  State: MemberState
  LevelName: string | null
  /** Joined by "#and#". */
  MemberTag: string | null
}

/** Days are eight digits, empty for an open end. */
export interface MemberListQuery {
  /** Of a name, a mobile or a card number. */
  CardName: string
  Level: number | ''
  CreateTime1: string
  CreateTime2: string
  PassDate1: ''
  PassDate2: ''
  Birthday1: string
  Birthday2: string
  State: string
  MemberTag?: string
  page: number
  pagesize: number
}

export interface MemberLevel {
  Id: number
  LevelName: string
  IsValueCard: 0 | 1
  /** From this amount on a recharge earns `SongMoney` percent on top. */
  SaleMoney: number
  SongMoney: number
  IsDiscountCard: 0 | 1
  DiscountPercent: number
  IsPointCard: 0 | 1
  /** 1: recharges earn points, by `RechargePointInfo`: "from this amount|percent". */
  isRec: 0 | 1
  RechargePointInfo: string
}

export interface NewMember {
  CardName: string
  Mobile: string
  CardID: number | string
  IdentityCode: ''
  Level: number | string
  Sex: 0 | 1
  BirthdayType: 1
  Birthday_Year: number
  Birthday_Month: number
  Birthday_Day: number
  PassDate: string
  Money: 0
  Point: 0
  PassWord: string
  Address: string
  StaffID: string
  StaffName: ''
  Referer: 0
  Id: 0
  Avatar: ''
  KaiKaDate: '1'
  Email: ''
  Remark: string
  YzType: 0 | 1 | 2
}

export interface MemberRecharge {
  payLog: {
    MemID: number
    CardID: string
    CardName: string
    PayMoney: number
    RealMoney: number
    PrivilegeName: ''
    PrivilegeInfo: ''
    PayCash?: number
    PayUnion?: number
    PayWx?: number
    PayZfb?: number
    PayOther?: number
    Remark?: string
    SongMoney: number
    SongPoint: number
  }
  isPrint: boolean
  StaffID: number
}
type Recharged = Envelope<ActionResult & { data?: RechargeSlip[] }>

/** 1 cash voucher, 2 three factors for goods, room and service ("0.8,0.9,1"), 3 plain. */
export type CouponKind = 1 | 2 | 3

export interface IssuedCoupon {
  Id: number
  BatchCode: string
  CouponName: string
  CouponType: CouponKind
  CouponValue: number | string
  /** The least bill total. */
  DownMoney: number
  /** 1: valid for ever. */
  ValidityType: number
  BeginTime: string
  ListEndTime: string
}

export interface PointsRules {
  /** Points that make 1 yuan. */
  CashNum: number | ''
  /** 1: at most `CashPercentNum` percent of the amount due; otherwise at most `CashMaxNum` points. */
  IsCashPercent: number | ''
  CashPercentNum: number | ''
  CashMaxPercent: number | ''
  CashMaxNum: number | ''
  RefPoint: number | ''
}

export interface MembersEndpoints {
  'Member/GetMemList': { ask: MemberListQuery; answer: Envelope<PageRows<ListedMember>> }
  /** Every card, with the titles of the spreadsheet's columns as names. */
  'Member/ExportToExcel': { ask: void; answer: Envelope<Record<string, string | number>[]> }
  /** The file is the form's field `file`. */
  'UpLoad/ImportUser': { ask: FormData; answer: Imported }
  'Member/GetSearchMemList': {
    ask: { telphone: ''; card: ''; key: string }
    answer: Envelope<PageRows<Pick<MemberRecord, 'Id' | 'CardID' | 'CardName' | 'Mobile'>>>
  }
  'Member/GetSearchMemListForOne': { ask: { id: number }; answer: Envelope<MemberRecord[]> }
  'Member/GetMemCardById': { ask: { id: number }; answer: Envelope<MemberRecord[]> }
  'Member/SaveMemRegister': { ask: NewMember; answer: Envelope<ActionResult & { data?: MemberRecord[] }> }
  'MemLevel/LevelSelectList': { ask: { hasInit: false }; answer: Envelope<Pick<MemberLevel, 'Id' | 'LevelName'>[]> }
  'MemLevel/GetMemLevelModel': { ask: { id: number }; answer: Envelope<{ data: MemberLevel | null }> }
  'RechargeMoney/SaveRechargeMoney': { ask: MemberRecharge; answer: Recharged }
  /** The same save after a scanned payment. */
  'Tea/ScanMoneySaveRechargeMoney': { ask: MemberRecharge; answer: Recharged }

  'Coupon/GetUserCouponListById': { ask: { MemID: number }; answer: Envelope<{ ds: IssuedCoupon[] }> }
  'SystemSetup/getUserCashSys': { ask: { MemID: number }; answer: Envelope<PointsRules> }
  /** Whether a coupon may be used; `obj` is a reason or a label. */
  'Coupon/FormTable': {
    ask: { BillCode: string; CardId: string; XfType: 'spxf'; page: 1; rows: 200 }
    answer: Envelope<{ rows: IssuedCoupon[] | null; obj: string }>
  }
}
