import type { Envelope, PageRows, PageRowsQuery } from './base'

/** The rules by which the staff earn commissions: by goods, by the time in rooms, and by the number of checkouts. */

/** 0: yuan for each piece or hour; 1: per cent of what was charged. */
export type CommissionValueKind = 0 | 1
interface CommissionWorth {
  ProductCommissionRuleType: CommissionValueKind
  ProductCommissionRuleValue: number | string
}

interface RuleToAdd {
  Name: string
  /** The one role whose holders earn by it. */
  MasterRoleId: number
}
/** A rule for goods or rooms. */
export interface RoleCommissionRule extends RuleToAdd {
  Id: number
  RoleName: string
}

/** Lines as they are stored: `Id` is that of the goods or the room. */
interface StoredWorth extends CommissionWorth {
  Id: number
  CommissionsId: number
}
type GoodsCommissionLine = StoredWorth & { ProductCommissionId: number }
type RoomCommissionLine = StoredWorth & { productcommissionfwid: number }

/** Pays by the hour: nothing up to `time1` minutes, `time3` minutes up to `time2`, and above that the whole hour. */
export interface UnifiedServiceRule extends RoleCommissionRule {
  value1: number | string
  time1: number | string
  time2: number | string
  time3: number | string
}

/** 0: counts all checkouts; 1: those of the person's own account. */
export type OrderCommissionScope = 0 | 1
interface StaffRuleToAdd {
  Name: string
  ProductCommissionRuleType: OrderCommissionScope
  /** Staff ids joined by ","; as it is answered with one more "," at either end. */
  MasterID: string
}
type StaffOrderCommissionRule = StaffRuleToAdd & { Id: number }
/** Pays checkouts × rate × price. */
interface StaffRate {
  MasterID: number
  /** Per cent. */
  ProductCommissionRuleValue: number | string
  /** Yuan for each checkout. */
  Basenumber: number | string
  CommissionsId: number
}
type StaffOrderCommissionLine = StaffRate & { Id: number }

interface PageAsk extends PageRowsQuery {
  sort: ''
  order: ''
  /** A class of goods, a category of rooms or a role; 0 for all. */
  CatelogId: number
  searchKey: string
}
interface Page<Row> {
  ask: PageAsk
  answer: Envelope<PageRows<Row>>
}
interface ById<Result = null> {
  ask: { Id: number }
  answer: Envelope<Result>
}
interface List<Row> {
  ask: void
  answer: Envelope<Row[]>
}
interface Choices<Row> {
  ask: Record<string, never>
  answer: Envelope<Row[]>
}
interface Add<Model, Line> {
  ask: { model: Model; _list: Line[] }
  answer: Envelope<null>
}
interface Update<Model, Line> {
  ask: {
    model: Model
    _list: Line[]
    _uplist: (Line & { Id: number })[]
    /** Ids of lines, joined by ",". */
    delid: string
  }
  answer: Envelope<null>
}

type GoodsLineToSave = CommissionWorth & { CommissionsId: number; GoodsId: number }
type RoomLineToSave = CommissionWorth & { CommissionsId: number; roomId: number }

export interface CommissionRulesEndpoints {
  'Commission/GetCommissionList': List<RoleCommissionRule>
  'Commission/GetProducetCommissionList': Page<{ Id: number; ClassName: string; GoodsName: string; Price: number }>
  'Commission/GetCommission': ById<{ d1: RoleCommissionRule; d2?: GoodsCommissionLine[] | null }>
  'Commission/AddCommission': Add<RuleToAdd, GoodsLineToSave>
  'Commission/UpCommission': Update<RoleCommissionRule, GoodsLineToSave>
  'Commission/DelCommission': ById

  'CommissionFw/GetCommissionFwList': List<RoleCommissionRule>
  'CommissionFw/GetroomList': Choices<{ Id: number; name: string }>
  'CommissionFw/GetProducetCommissionFwList': Page<{ Id: number; cate: string; name: string }>
  'CommissionFw/GetCommissionFw': ById<{ d1: RoleCommissionRule; d2?: RoomCommissionLine[] | null }>
  'CommissionFw/AddCommissionFw': Add<RuleToAdd, RoomLineToSave>
  'CommissionFw/UpCommissionFw': Update<RoleCommissionRule, RoomLineToSave>
  'CommissionFw/DelCommissionFw': ById

  'CommissionFw/GetCommissionUnifiedList': List<UnifiedServiceRule>
  'CommissionFw/AddCommissionUnified': {
    ask: Omit<UnifiedServiceRule, 'Id' | 'RoleName'>
    answer: Envelope<null>
  }
  'CommissionFw/UpCommissionUnified': { ask: UnifiedServiceRule; answer: Envelope<null> }
  'CommissionFw/DelCommissionUnified': ById

  'CommissionMasterID/GetCommissionMasterIDList': List<StaffOrderCommissionRule>
  'CommissionMasterID/GetmasterAllList': List<{ Id: number; MasterName: string; RoleId: number; RoleName: string }>
  'CommissionMasterID/GetMasterALL': Choices<{ Id: number; RoleName: string }>
  'CommissionMasterID/GetMasterList': Page<{ Id: number; RoleName: string; MasterName: string }>
  'CommissionMasterID/GetCommissionMasterID': ById<{
    d1: StaffOrderCommissionRule
    d2?: StaffOrderCommissionLine[] | null
  }>
  'CommissionMasterID/AddCommissionMasterID': Add<StaffRuleToAdd, StaffRate>
  'CommissionMasterID/UpCommissionMasterID': Update<StaffOrderCommissionRule, StaffRate>
  'CommissionMasterID/DelCommissionMasterID': ById
}
