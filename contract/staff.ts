import type { ActionResult, Envelope, Json, PageRows, PageRowsQuery } from './base'
import type { PermissionTree } from './rights'

/** Roles, and the people who hold them. */

export interface RoleRow {
  Id: number
  RoleName: string
  ShopName: string
}
export type RoleChoice = Pick<RoleRow, 'Id' | 'RoleName'>

/** The whole tree travels with a save, ticked or not. */
interface SavedRole<Named> {
  Permission: Json<PermissionTree>
  pram: Named
}

/** 0: operators, who log in and hold a role; 1: waiters, who only stand on bills and in commissions. */
export type StaffType = 0 | 1

export interface StaffRow {
  Id: number
  /** The login account of an operator. */
  MasterAccount?: string
  /** The account of a waiter. */
  Phone?: string
  MasterName: string
  /** 0 male, anything else female. */
  Sex: number
  Mobile?: string
  Email?: string
  Address?: string
  Remark?: string
  ShopName?: string
  RoleId: number
  RoleName: string
  /** 14 digits. */
  CreateTime: number | string
}

export interface StaffEdit {
  Id: number
  MasterName: string
  Sex: '0' | '1'
  RoleId: number
  RoleName: string
  Address: string
  Email: string
  Remark: string
}

export interface NewStaff extends Omit<StaffEdit, 'Id'> {
  MasterAccount: string
  /** Both are the account again. */
  Phone: string
  Mobile: string
  Password: string
  ShopID: number
  Type: StaffType
}

/** Whoever's code approves what a cashier may not do alone. */
export interface ApprovalHolder {
  Id: number
  MasterName: string
  RoleLabel: string
  AuthCode: string
}

type Saved = Envelope<ActionResult>

export interface StaffEndpoints {
  'MasterRole/GetTable': { ask: { PageSize: number; PageIndex: number }; answer: Envelope<PageRows<RoleRow>> }
  'MasterRole/GetPermissionById': {
    ask: { Id: number }
    answer: Envelope<{ mr: { RoleName: string }; listall: PermissionTree | null }>
  }
  'MasterRole/Create': { ask: SavedRole<{ RoleName: string }>; answer: Envelope<null> }
  'MasterRole/Edit': { ask: SavedRole<RoleChoice>; answer: Envelope<null> }
  'MasterRole/DelRole': { ask: { Id: number }; answer: Saved }

  'Master/MasterTable': { ask: PageRowsQuery & { Type: StaffType }; answer: Envelope<PageRows<StaffRow>> }
  'Master/GetShops': { ask: void; answer: Envelope<{ Id: number }[]> }
  /** 0: the roles of the session's shop. */
  'Master/GetRoleByShopId': { ask: { Id: 0 }; answer: Envelope<RoleChoice[]> }
  'Master/Create': { ask: NewStaff; answer: Saved }
  'Master/Edit': { ask: StaffEdit; answer: Saved }
  'Master/DelMaster': { ask: { Id: number }; answer: Saved }
  'Master/AuthHolders': { ask: void; answer: Envelope<ApprovalHolder[]> }
  'Master/SaveAuthCode': { ask: { Id: number; Code: string }; answer: Envelope<null> }
}
