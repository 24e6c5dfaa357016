import type { Envelope, Json } from './base'
import type { PermissionTree } from './rights'

/** The answer of a login and of a shop switch. */
export interface LoginAnswer {
  SessionKey: string
  /** Fields joined by "|": staff id, shop id, company id, role id, and more that nobody reads. */
  ckdata: string
  /** `isJieBan` 1: hands over shifts. */
  LogonUser: { TrueName: string; RoleName?: string; isJieBan: number | string }
  /** 0: a shop; else a warehouse. */
  isware: number | string
  ShopName: string
  ShopAddress: string
  /** The telephone number on receipts; the shop's contact. */
  PrintMobile: string
  LinkMobile: string
  /** The duty reminder, and how many minutes before the duty it comes. */
  isDuty: number | string
  AdvanceTime: number | string
  DutyStarttime: string
  DutyEndtime: string
  Brand: string
  /** The categories that a supplier has in the mall. */
  Classify: Json<string[]>
  /** 1: has branch shops. */
  IsMasterShop: number | string
  /** 0: prints silently, by the shell. */
  Isjingmo: number | string
  /** 抹零 at the checkout. */
  Irounding: boolean
  CompTel: string
  /** The shop has a merchant account: 扫码收款. */
  IshaveLklPay: boolean
  /** Guests order by the code on their table: 扫码点单. */
  IsScancode: boolean
  /** Hints lead to help videos. */
  videoFlag: boolean | number
  /** 会员赠送余额 is an account of its own. */
  Isgiftmember: boolean | number
  /** Sounds and speech. */
  IsMessage: boolean | number
  Notice?: string
}

/** A refused login: a result code stands in the place of the token. */
export interface LoginRefusal {
  SessionKey: '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '8' | '9' | '11'
  message?: string
  /** Failed attempts as the server counts them. */
  AdvanceTime?: number
}

export interface CompanyChoice {
  CompID: number
  CompName: string
}

export interface CustomBrand {
  Mode: 'text' | 'image' | ''
  ProductName: string
  Logo: string
  Seal: string
  Copyright: string
}

type ShopList = { complist: CompanyChoice[]; SessionKey?: undefined } | LoginRefusal

/** The source of a picture with a text to read, inside an envelope or bare. */
type Picture = Envelope<{ image: string }> | { image: string }

export interface LoginEndpoints {
  'Account/LoginList': { ask: { UserName: string; Password: string; code: string }; answer: ShopList }
  'Account/LoginSmsList': { ask: { Code: string; Mobile: string }; answer: ShopList }
  'Account/Login': {
    ask: { UserName: string; Password: string; code: string; compid: number }
    answer: LoginAnswer | LoginRefusal
  }
  'Account/LoginSms': { ask: { Mobile: string; Code: string; compid: number }; answer: LoginAnswer | LoginRefusal }
  'Account/RndNum': { ask: void; answer: Picture }
  /** The picture that belongs to an SMS code. */
  'Account/RndNum?kind=sms': { ask: void; answer: Picture }
  'Account/SendSmsCode': {
    ask: { Mobile: string; Captcha: string }
    answer: { code: string; result: string; maskedMobile?: string; message?: string }
  }
  'Account/ChangePassword': {
    ask: { Mobile: string; PasswordCode: string; NewPassword: string }
    answer: { SessionKey: string; message?: string }
  }
  'Setting/GetAllPermission': { ask: void; answer: Envelope<{ PermissionString: Json<PermissionTree> }[]> }
  'ServiceHook/PublicBrand': { ask: Record<string, never>; answer: Envelope<CustomBrand | null> }
}
