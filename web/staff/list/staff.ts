/*
 * Turns what is typed about staff into the requests that create and edit them, and holds the rules
 * of the form. A form begins with newStaff, or with staffTyped when somebody is edited;
 * staffToCreate or staffToEdit then trims it and looks up the role's name by its number. Account
 * and password are sent only on creation.
 */
import type { FormItemRule } from 'element-plus'
import type { Ask, RoleChoice, StaffRow, StaffType } from '../../../contract'
import { trimmed } from '../../core/text'

/** What is typed of somebody who works here; waiters have less of it. */
interface TypedStaff {
  MasterAccount: string
  MasterName: string
  Password: string
  /** The password once more. */
  again: string
  Sex: '0' | '1'
  /**
   * Empty as long as no role is chosen, which the rule below refuses.
   */
  RoleId: number | ''
  Email: string
  Address: string
  Remark: string
}

export const newStaff = (roles: readonly RoleChoice[]): TypedStaff => ({
  MasterAccount: '',
  MasterName: '',
  Password: '',
  again: '',
  Sex: '0',
  RoleId: roles.find(role => !isAdministrator(role))?.Id ?? '',
  Email: '',
  Address: '',
  Remark: ''
})

/**
 * No roles are passed to newStaff, as the row brings its own. Any stored Sex but 0 becomes '1',
 * and the passwords start empty because an edit doesn't send them.
 */
export const staffTyped = (row: StaffRow): TypedStaff => ({
  ...newStaff([]),
  MasterAccount: row.MasterAccount ?? row.Phone ?? '',
  MasterName: row.MasterName,
  Sex: String(row.Sex) === '0' ? '0' : '1',
  RoleId: row.RoleId,
  Email: row.Email ?? '',
  Address: row.Address ?? '',
  Remark: row.Remark ?? ''
})

/** Whoever has it may do everything, so nobody gets it by a preset. */
export const isAdministrator = ({ Id, RoleName }: RoleChoice) => Number(Id) === 1 || RoleName === '超级管理员'

/**
 * The comparison is strict: a number that comes as text finds no name, and the callers then use
 * their fallback.
 */
const nameOf = (roles: readonly RoleChoice[], id: number | '') => roles.find(({ Id }) => Id === id)?.RoleName

export function staffToCreate(
  form: TypedStaff,
  Type: StaffType,
  shop: number,
  roles: readonly RoleChoice[]
): Ask<'Master/Create'> {
  // The repeated password serves the form only and is taken out here, or the spread below would
  // send it.
  const { again: _again, MasterAccount, MasterName, Sex, ...operator } = trimmed(form)
  const both = { MasterAccount, Phone: MasterAccount, Mobile: MasterAccount, MasterName, Sex, Type }
  // Type 0 is an operator; any other gets blanks in place of what was typed, and no shop.
  return Type
    ? { ...both, Password: '', RoleId: 0, RoleName: '', Email: '', Address: '', Remark: '', ShopID: 0 }
    : {
        ...both,
        ...operator,
        RoleId: Number(operator.RoleId),
        RoleName: nameOf(roles, operator.RoleId) ?? '',
        ShopID: shop
      }
}

export function staffToEdit(form: TypedStaff, row: StaffRow, roles: readonly RoleChoice[]): Ask<'Master/Edit'> {
  const { MasterName, Sex, RoleId, Email, Address, Remark } = trimmed(form)
  // A role that is no longer in the list keeps the name stored with the row.
  const RoleName = nameOf(roles, RoleId) ?? row.RoleName
  return { Id: row.Id, MasterName, Sex, RoleId: Number(RoleId), RoleName, Address, Email, Remark }
}

/**
 * With whitespace set, a text of nothing but blanks counts as missing too.
 */
const needed = (message: string): FormItemRule => ({ required: true, whitespace: true, message, trigger: 'blur' })

/**
 * The pattern lets an empty number pass, so that only the first rule speaks of it. Blanks around
 * the eleven digits are allowed because they are trimmed before sending.
 */
export const rules: Partial<Record<keyof TypedStaff, FormItemRule[]>> = {
  MasterAccount: [
    needed('手机号不能为空'),
    { pattern: /^\s*(1\d{10}\s*)?$/, message: '手机号格式错误', trigger: 'blur' }
  ],
  MasterName: [needed('请输入姓名')],
  Password: [needed('请输入密码')],
  RoleId: [{ required: true, message: '请选择角色', trigger: 'blur' }]
}
