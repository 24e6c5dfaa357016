import type { Envelope } from './base'
import type { PointsRules } from './members'
import type { DiscountRange } from './payments'

/** What an owner sets for the shop. */

/** The points rules as they are stored; one that was never set comes as an empty text. */
export interface PointsCashRule extends Omit<PointsRules, 'RefPoint'> {
  /** Points that are exchanged for 1 yuan of member money; 0: none are. */
  CashPercent: number | ''
}

/** An emptied field travels as null. */
type Emptied<Rule> = { [Field in keyof Rule]: Rule[Field] | null }

export interface RoleRecord {
  Id: number
  RoleName: string
}

/** A limit as it is added. */
export interface NewDiscountRange extends Pick<DiscountRange, 'startnum' | 'endnum' | 'yhnum'> {
  /** "1": by role. */
  type: '0' | '1'
  /** 0 for everybody. */
  roletype: number
}

export interface SettingsEndpoints {
  'SystemSetup/getCashSys': { ask: Record<string, never>; answer: Envelope<PointsCashRule> }
  'SystemSetup/SaveCashPercent': { ask: Emptied<Pick<PointsCashRule, 'CashPercent'>>; answer: Envelope<null> }
  'SystemSetup/SaveCash': { ask: Emptied<PointsCashRule>; answer: Envelope<null> }
  /** "1": recharged and given money are two accounts of a member. */
  'Setting/UpIsgiftmember': { ask: { typeid: '0' | '1' }; answer: Envelope<null> }

  'Setting/Get_AllRoles': { ask: Record<string, never>; answer: Envelope<RoleRecord[]> }
  /** Limits of manual discounts; `Setting/Get_Yhqj` reads them. */
  'Setting/Save_Yhqj': { ask: { listitems: NewDiscountRange[] }; answer: Envelope<null> }
  'Setting/Update_Yhqj': { ask: DiscountRange; answer: Envelope<null> }
  'Setting/Del_Yhqj': { ask: { Id: number }; answer: Envelope<null> }

  /** The shop's approval password: it guards what undoes recorded business. */
  'Setting/SavePass': { ask: { oldpassword: string; newpassword: string }; answer: Envelope<null> }
  /** When a business day ends: the hour with three characters behind it ("9:00"). */
  'Setting/Getrj': { ask: Record<string, never>; answer: Envelope<string | null> }
  'Setting/Saverj': { ask: { value: number; Authorizationpassword: string }; answer: Envelope<null> }

  /** Whether pages offer help videos; the field has the name of another switch. */
  'Setting/Up_IsMovie': { ask: { Irounding: 0 | 1 }; answer: Envelope<null> }
  /** All sounds of the shop's desks. */
  'Default/UpdateShopMessage': { ask: { Id: 0 | 1 }; answer: Envelope<null> }
}
