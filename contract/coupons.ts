import type { ActionResult, Envelope, PageRows, PageRowsQuery } from './base'
import type { CouponDefinition, CouponValidityType } from './marketing'
import type { CouponKind, IssuedCoupon } from './members'

/** Coupons: what the shop defines, and what became of each one that was issued. */

/** 1 numbered, 2 held by a member, 3 used, 4 revoked. */
type CouponState = 1 | 2 | 3 | 4
/** How it reached its member: 0 by a consumption, 1 by hand, 2 by a recharge, 3 by registering. */
export type CouponGiveType = 0 | 1 | 2 | 3

/** A coupon that a member was given. Times are 14 digits, and missing where nothing has happened yet. */
export interface CouponRecord extends Pick<
  IssuedCoupon,
  'Id' | 'BatchCode' | 'CouponName' | 'CouponType' | 'CouponValue'
> {
  CardName: string
  Mobile: string
  /** Where it was received; of a used one where it was used. */
  ShopName: string
  StateType: CouponState
  GiveType: CouponGiveType
  cSendTime: string
  cUseTime?: string
  CancelTime?: string
  /** In the server's words; missing when it never ends. */
  ListEndTime?: string
  /** The bill that it was used on. */
  billcode?: string
}

/** A coupon in the list of its definition, which has names of its own. Times are 14 digits. */
export interface CouponOfDefinition {
  Id: number
  /** The coupon's own number. */
  BillCode: string
  /** Missing while nobody holds it. */
  CardName?: string
  /** The bill that it was used on. */
  cOrderNo?: string
  StateType: CouponState
  cSendTime?: string
  cUseTime?: string
  BeginTime?: string
  EndTime?: string
  CancelTime?: string
}

type TypedField =
  'cPreNum' | 'DownMoney' | 'PassTimeStartDay' | 'PassTimeDay' | 'PeopleDayUse' | 'PeopleDayGet' | 'PeopleGet'

/** A definition as its editor sends it: what was typed as text, a date that was picked as UTC text of its midnight. */
export type CouponToSave = Partial<Omit<CouponDefinition, TypedField | 'CouponType' | 'ValidityType'>> &
  Pick<CouponDefinition, 'CouponName' | 'CouponValue' | 'Weeks' | 'IsUseOnline'> & {
    CouponType: `${CouponKind}`
    ValidityType: `${CouponValidityType}`
  } & { [Field in TypedField]?: number | string | null }

interface RecordsQuery {
  PageIndex: number
  PageSize: number
  /** Of a member's name, mobile or card number. */
  Key: string
  /** Of the coupon's name or number. */
  CouponName: string
  CouponType: '' | '1' | '2'
  GiveType?: '' | `${CouponGiveType}`
  /** None: all that were given. */
  StateType?: 3 | 4
}

export interface CouponsEndpoints {
  /** `BillCode` is a part of the name here. */
  'Coupon/Table': {
    ask: PageRowsQuery & { BillCode: string; type: '' | `${CouponKind}` }
    answer: Envelope<PageRows<CouponDefinition>>
  }
  /** Without an `Id` a new one. */
  'Coupon/Create': { ask: { coupon: CouponToSave }; answer: Envelope<null> }
  'Coupon/Stop': { ask: { id: number }; answer: Envelope<ActionResult> }
  'Coupon/Start': { ask: { id: number }; answer: Envelope<ActionResult> }
  /** Only a `result` of 1 says that it is gone: it stays once a coupon of it was issued. */
  'Coupon/Delete': { ask: { ID: number }; answer: Envelope<number> }
  /** The coupons of a definition, found by its `BillCode`; 4: only the revoked ones. */
  'Coupon/ListTable': {
    ask: PageRowsQuery & { BillCode: string; statetype: '' | 4 }
    answer: Envelope<PageRows<CouponOfDefinition>>
  }
  'Coupon/Receivingrecord': { ask: RecordsQuery; answer: Envelope<PageRows<CouponRecord>> }
  /** Takes a coupon back that its member has not used. */
  'Coupon/CancelSendCoupForMember': { ask: { id: number }; answer: Envelope<ActionResult> }
}
