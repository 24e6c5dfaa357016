import type { Envelope } from './base'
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

/** A refused shop switch carries a result code in the place of the token, or comes in the usual envelope. */
type ShopSwitchRefusal =
  | { SessionKey: '0' | '1' | '2' | '3' | '4' | '5' | '6' | '7' | '11' }
  | (Extract<Envelope<null>, { code: '0' }> & { SessionKey?: undefined })

export interface Announcement {
  Id: number | string
  Title: string
  /** Plain text or HTML. */
  Content: string
  CreateDate: string
  Publisher: string
}

type Nothing = Record<string, never>

export interface FrameEndpoints {
  'Default/GetShopList': { ask: Nothing; answer: Envelope<ShopRecord[]> }
  'Default/ChangeShop': { ask: { shopid: number }; answer: LoginAnswer | ShopSwitchRefusal }
  /** How many notices nobody has handled. */
  'Tea/GetSmsList': { ask: { State: 0 }; answer: Envelope<number> }
  /** Null while the server has not read them yet: no shop is without staff. */
  'Master/GetAllMaster': { ask: void; answer: Envelope<StaffRecord[] | null> }
  'Wxtea/WxShopTheme': { ask: { CompID: number; ShopID: number }; answer: Envelope<string> }
  'Wxtea/SaveShopTheme': { ask: { theme: string }; answer: Envelope<null> }
  'Setting/LoginOut': { ask: void; answer: Envelope<null> }
  /** How many purchases in the mall wait for the shop, by their `mallOrderState`. */
  'WareOrder/UnhandledorderList': { ask: Nothing; answer: Envelope<{ orderstate: number; counts: number }[]> }
  'Announce/GetList': { ask: Nothing; answer: Envelope<{ rows?: Announcement[] }> }
  /** Whether a receipt came out that the hub had asked for. */
  'Tea/PrintBillAck': { ask: { Id: number; Ok: boolean; Message: string }; answer: Envelope<null> }
}
