import type { Envelope, Json } from './base'

/** One node of the operator's rights; only `IsSelected` decides. */
export interface Permission {
  Id: number
  Name: string
  IsSelected: number | boolean | string
}
export interface PermissionChildCategory extends Permission {
  PermissionList: Permission[]
}
export interface PermissionCategory extends Permission {
  ChildPermissionCategoryList: PermissionChildCategory[]
}
export type PermissionTree = PermissionCategory[]

/** The answer of a login and of a shop switch. */
export interface LoginAnswer {
  SessionKey: string
  /** Fields joined by "|": staff id, shop id, company id, role id, and more that nobody reads. */
  ckdata: string
  LogonUser: { TrueName: string; RoleName?: string; isJieBan: number | string }
  isware: number | string
  ShopName: string
  ShopAddress: string
  PrintMobile: string
  LinkMobile: string
  isDuty: number | string
  AdvanceTime: number | string
  DutyStarttime: string
  DutyEndtime: string
  Brand: string
  Classify: Json<{ Id: number; Name: string }[]>
  IsMasterShop: number | string
  Isjingmo: number | string
  Irounding: boolean
  CompTel: string
  IshaveLklPay: boolean
  IsScancode: boolean
  videoFlag: boolean | number
  Isgiftmember: boolean | number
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
