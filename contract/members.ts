import type { ActionResult, Envelope, Imported, PageRows } from './base'
import type { RechargeSlip } from './hub'
import type { CouponDefinition } from './marketing'

/** Members as the desk and the checkout meet them. */

/** How a member proves the card when paying: 0 no check, 1 card password, 2 SMS code. */
export type MemberVerifyType = 0 | 1 | 2

/** The columns of a member on a bill. */
export interface BillMember {
  CardID: string
  CardName: string
  Mobile: string
  Level: number | string
  LevelName: string
  /** The balance in yuan, and the gift balance, which may pay for fewer goods. */
  Money: number
  GiftMoney: number
  /** Points that are left, and all that were ever earned. */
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
  YzType: MemberVerifyType
}

export interface MemberRecord extends BillMember {
  Id: number
  /** The last day, as the number YYYYMMDD; 0 for none. */
  PassDate: number
}

/** 0 usable, 1 stopped, 2 reported lost, 3 expired. */
type MemberState = 0 | 1 | 2 | 3

/** Who the holder of a card is. */
interface Holder {
  /** 1 male. */
  Sex: 0 | 1
  /** All three are 0 when no birthday is known. */
  BirthdayYear: number
  BirthdayMonth: number
  BirthdayDay: number
  /** Joined by "#and#". */
  MemberTag: string | null
}

/** A member card as its form edits it. */
export interface MemberCard extends MemberRecord, Holder {
  BirthdayType: number
  IdentityCode: string
  Address: string
  Remark: string
  Email: string
  Avatar: string
  Referer: number
  /** Who looks after the card; 0 for nobody. */
  Staff: number
  MasterName: string
  /** So many days before its last one the shop is reminded. */
  Reminderdays: number
}

/** A member card as the list shows it. */
export interface ListedMember
  extends
    Holder,
    Pick<
      MemberRecord,
      'Id' | 'CardName' | 'Mobile' | 'CardID' | 'YzType' | 'Money' | 'GiftMoney' | 'Point' | 'PassDate' | 'IsValueCard'
    > {
  State: MemberState
  LevelName: string | null
}

/** A member card as it is looked at. */
export interface MemberDetail
  extends
    Omit<ListedMember, 'MemberTag' | 'IsValueCard'>,
    Pick<MemberCard, 'Address' | 'Remark' | 'MasterName' | 'DiscountPercent' | 'roomPercent' | 'servicePercent'> {
  /** 14 digits. */
  CreateTime: string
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

/** A card as it is saved. A place that doesn't ask for something leaves its field out. */
export interface MemberRegisterForm {
  CardName: string
  CardID: number | string
  Mobile: string
  IdentityCode: string
  Level: number
  Sex: 0 | 1
  BirthdayType: number
  Birthday_Year: number
  Birthday_Month: number
  Birthday_Day: number
  /** "YYYY-MM-DD", or empty. */
  PassDate: string
  Money: number
  Point: number
  /** Left out, the card keeps its own. */
  PassWord?: string
  Address: string
  StaffID: string
  MasterName: string
  StaffName?: ''
  Referer: number
  /** 0: a new card. */
  Id: number
  Avatar: string
  /** With new cards only. */
  KaiKaDate?: '1'
  Email: string
  Remark: string
  YzType: MemberVerifyType
  Reminderdays?: number
  MemberTag?: string
}

export interface RechargePayment {
  /** What it is paid with: cash, bank card, WeChat, Alipay, others. */
  PayCash?: number
  PayUnion?: number
  PayWx?: number
  PayZfb?: number
  PayOther?: number
  /** What it gives on top: yuan and points. */
  SongMoney: number
  SongPoint: number
}

export interface MemberRecharge {
  payLog: RechargePayment & {
    MemID: number
    CardID: string
    CardName: string
    /** What is paid, and what comes onto the card with the gift. */
    PayMoney: number
    RealMoney: number
    PrivilegeName: ''
    PrivilegeInfo: ''
    Remark?: string
  }
  /** The members' page writes it small. */
  isPrint?: boolean
  isprint?: boolean
  StaffID: number
}
/** The slip comes in any of these forms. */
type Recharged = Envelope<ActionResult & { data?: RechargeSlip | RechargeSlip[] | { Result: RechargeSlip[] } }>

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

/** What is read of a definition whose coupons can be given to members. */
export type GivableCoupon = Pick<CouponDefinition, 'Id' | 'CouponName' | 'PeopleDayUse' | 'PeopleDayGet' | 'PeopleGet'>

export interface PointsRules {
  /** Points that make 1 yuan. */
  CashNum: number | ''
  /**
   * 1: at most `CashPercentNum` percent of the amount due, and `CashMaxPercent` points; otherwise at most `CashMaxNum`
   * points.
   */
  IsCashPercent: number | ''
  CashPercentNum: number | ''
  CashMaxPercent: number | ''
  CashMaxNum: number | ''
  /** How many a checkout begins with. */
  RefPoint: number | ''
}

/** `status` "1": the state was changed. "2" around it: the SMS to the member failed, for the reason in `msg`. */
type CardStateAnswer =
  { code: '1' | '2'; result: { status: string | number }; msg?: string } | { code: '0'; result: string }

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
  'Member/GetMemCardById': { ask: { id: number }; answer: Envelope<MemberCard[]> }
  'Member/SaveMemRegister': { ask: MemberRegisterForm; answer: Envelope<ActionResult & { data?: MemberRecord[] }> }
  /** The card, its hung bills (how many, what they owe) and the number of its coupons. */
  'Member/Getmemberdetail': {
    ask: { Id: number }
    answer: Envelope<{ dt: MemberDetail[]; dt2: { ds: { st: number; ed: number }[] }; dt3: number }>
  }
  'Member/MemDelete': { ask: { id: number }; answer: Envelope<ActionResult> }
  /** Whether this is the shop's approval password (授权密码): a `result` of 1 says so. */
  'Master/Checkpassword': { ask: { password: string }; answer: Envelope<number> }
  'Member/submitbackmoney': { ask: { memID: number; backmoney: number; backway: string }; answer: Envelope<null> }
  'Member/submitbacksongmoney': { ask: { memID: number; backmoney: number }; answer: Envelope<null> }
  /** Points by hand, to the cards in `id`, each followed by ",": 1 gives, 2 takes. */
  'BusinessAdjust/UpdateMemPoint': {
    ask: { id: string; index: 1 | 2; point: number; remark: '' }
    answer: Envelope<ActionResult>
  }
  /** How many points are 1 yuan of balance; 0: none can be exchanged. */
  'BusinessAdjust/Jifenbl': { ask: void; answer: Envelope<{ jifenbl: number; CashMaxNum: number }> }
  /** Turns `jf` points into `v` yuan of balance. Only a `result` of 1 says that it was done. */
  'BusinessAdjust/Yuejfdh': { ask: { v: string; jf: number; tp: 1; mid: number }; answer: Envelope<number> }
  'BusinessAdjust/CouponSelectList': { ask: void; answer: Envelope<{ data: GivableCoupon[] }> }
  'BusinessAdjust/SendCoupForMember': {
    ask: { id: number; CoupId: number; Count: number }
    answer: Envelope<ActionResult>
  }
  'Member/GetCoupList': { ask: { memID: number }; answer: Envelope<{ rows: { ds: IssuedCoupon[] } }> }
  'BusinessAdjust/MemUnlock': { ask: { id: number }; answer: CardStateAnswer }
  'BusinessAdjust/Memlock': { ask: { id: number }; answer: CardStateAnswer }
  'BusinessAdjust/Memloss': { ask: { id: number }; answer: CardStateAnswer }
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
