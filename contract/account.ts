import type { Envelope, PageRows, PageRowsQuery } from './base'

/** The operator's own page: profile, notices, and what the shop applies for. */

/** 1 low stock, 2 bookings, 3 scan-code orders, 4 calls, 8 goods of suppliers, 9 members. */
export type NoticeType = 1 | 2 | 3 | 4 | 8 | 9

export interface ShopNotice {
  Id: number
  /** 0 unhandled, 6 handled. */
  State: number
  SmsContent: string
  CreateTime: string
}

export type MerchantPictureKind =
  'idfront' | 'idback' | 'license' | 'door' | 'inside' | 'cashier' | 'bank' | 'settlefront' | 'settleback' | 'auth'

/** What the payment provider wants to know before a shop can take payments online. Days are written "2024-03-01". */
export interface MerchantForm {
  MerType: '小微' | '个体工商户' | '企业'
  /** Short name (商户简称) and registered name (注册名称). */
  MerBizName: string
  MerRegName: string
  BusiContent: string
  Province: string
  City: string
  District: string
  DistrictCode: string
  MerRegAddr: string
  ContactName: string
  ContactMobile: string
  Email: string
  /** The operator, or legal person, with the identity card. */
  LarName: string
  LarIdcard: string
  LarIdStart: string
  LarIdEnd: string
  /** Valid without an end. */
  LarIdLong: boolean
  LicenseNo: string
  LicenseName: string
  LicenseStart: string
  LicenseEnd: string
  LicenseLong: boolean
  /** The account that gets the money: a person's or a company's. */
  AcctType: '对私' | '对公'
  AcctName: string
  AcctNo: string
  BankName: string
  /** The branch's number for payments between banks: 联行号. */
  BankCode: string
  BankBranch: string
  BankCity: string
  /** The operator is the one who gets the money; else it is the one that follows. */
  SettleIsLegal: boolean
  SettleName: string
  SettleIdcard: string
  SettleIdEnd: string
}

/** What the server keeps of it beside the form; it ignores these fields when they come back. */
export interface MerchantApplication extends MerchantForm {
  /** -1 not applied, 0 being filled in, 1 submitted, 2 rejected, 3 open. */
  State: number
  RejectReason: string
  OrderNo: string
  /** The pictures that the server holds. */
  Files: MerchantPictureKind[]
  /** The shop can take payments online. */
  Opened?: boolean
}

export const blankApplication: MerchantApplication = {
  State: -1,
  MerType: '小微',
  MerBizName: '',
  MerRegName: '',
  BusiContent: '',
  Province: '',
  City: '',
  District: '',
  DistrictCode: '',
  MerRegAddr: '',
  ContactName: '',
  ContactMobile: '',
  Email: '',
  LarName: '',
  LarIdcard: '',
  LarIdStart: '',
  LarIdEnd: '',
  LarIdLong: false,
  LicenseNo: '',
  LicenseName: '',
  LicenseStart: '',
  LicenseEnd: '',
  LicenseLong: false,
  AcctType: '对私',
  AcctName: '',
  AcctNo: '',
  BankName: '',
  BankCode: '',
  BankBranch: '',
  BankCity: '',
  SettleIsLegal: true,
  SettleName: '',
  SettleIdcard: '',
  SettleIdEnd: '',
  RejectReason: '',
  OrderNo: '',
  Files: []
}

export interface SalesApplication {
  PersonName: string
  Wechat: string
  Mobile: string
  /** -1 none, 1 submitted. */
  State: number
}

export interface SupplierApplication {
  LicenseName: string
  LicenseNo: string
  State: number
  HasLicense: boolean
}

export interface ServiceApplications {
  Sales?: Partial<SalesApplication> | null
  Supplier?: Partial<SupplierApplication> | null
}

type Nothing = Record<string, never>
/** Says what became of it in `message`. */
type Told<Result> = { code: string; result?: Result; message?: string }

export interface AccountEndpoints {
  'Master/FindCurrentMaster': { ask: void; answer: Envelope<{ MasterName: string; MasterAccount: string }> }
  /** "修改成功", or why not. */
  'Master/EditMyPwd': { ask: { OldPwd: string; Password: string }; answer: Envelope<string> }
  /** SMS left and used. */
  'SmsSend/Get_SmsNumber': { ask: void; answer: Envelope<{ MessageNumber: number; SmsNum: number }> }

  /** `Type` 0: all kinds. */
  'Tea/GetSmsList_All': {
    ask: PageRowsQuery & { State: 0; Type: NoticeType | 0 }
    answer: Envelope<PageRows<ShopNotice>>
  }
  'Tea/UpdateSmsList': { ask: { Id: number }; answer: Envelope<null> }
  'Tea/UpdateSmsListall': { ask: Nothing; answer: Envelope<null> }

  'LakalaMer/Get': { ask: Nothing; answer: Envelope<MerchantApplication | null> }
  /** The picture, as a source for the page. */
  'LakalaMer/File': { ask: { Kind: MerchantPictureKind }; answer: Envelope<string> }
  /** `kind` and `file`. */
  'LakalaMer/Upload': { ask: FormData; answer: Told<null> }
  'LakalaMer/Save': {
    /** `Submit`: no draft any more. */
    ask: Omit<MerchantApplication, 'Files' | 'Opened' | 'State'> & { Submit: boolean }
    answer: Told<MerchantApplication | null>
  }

  'ServiceHook/Get': { ask: Nothing; answer: Envelope<ServiceApplications | null> }
  'ServiceHook/File': { ask: { Kind: 'license' }; answer: Envelope<string> }
  /** `file` */
  'ServiceHook/UploadLicense': { ask: FormData; answer: Told<null> }
  'ServiceHook/SaveSales': { ask: Omit<SalesApplication, 'State'>; answer: Told<null> }
  'ServiceHook/SaveSupplier': { ask: SupplierApplication; answer: Told<null> }
}
