import type { Envelope, PageRows, PageRowsQuery } from './base'

/** The branch shops of a company. */
export interface ShopBranch {
  /** 0: not saved yet. */
  Id: number
  ShopName: string
  LinkMan: string
  LinkMobile: string
  ShopProvince: string | null
  ShopCity: string | null
  ShopArea: string | null
  Address: string | null
  /** 14 digits. */
  CreateTime: number | string
  /** 0 open, 1 under review, anything else rejected. */
  State: number
  /** 0: a branch; anything else marks the head shop. */
  IsMasterShop: number
}

/**
 * What a save or a deletion with an SMS code ends with: "0" a wrong code, "2" no such shop, "7" no code was asked for,
 * "9" too many wrong ones. Else `result` tells whether it was done.
 */
interface WithCode {
  code: '0' | '1' | '2' | '7' | '9'
  result: number | string
}

export interface ShopsEndpoints {
  /** `keys`: a part of the name. */
  'Shop/GetShopList': { ask: PageRowsQuery & { keys: string }; answer: Envelope<PageRows<ShopBranch>> }
  /** `result` "Ok", or why the SMS did not go out. */
  'Shop/SendSmsCode_SaveShop': { ask: Record<string, never>; answer: Envelope<string> }
  'Shop/SaveShop': {
    ask: Pick<ShopBranch, 'Id' | 'ShopName' | 'LinkMan' | 'LinkMobile'> & {
      ShopProvince: string
      ShopCity: string
      ShopArea: string
      Address: string
      Code: string
    }
    answer: WithCode
  }
  'Shop/DelShop': { ask: { Id: number; Code: string }; answer: WithCode }
  'Shop/submit_examine': { ask: { Id: number }; answer: Envelope<null> }
}
