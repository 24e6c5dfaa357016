import { holds, type NewStaff, type PermissionTree, type StaffEdit, type StaffType } from '../../../contract'
import { company, nextId, type Shop, type Staff } from '../company'
import { refuse, type Deed } from '../visit'
import type { Bill } from './bills'

/** Who works here, what they may do, and whose word approves it. */

const ADMINISTRATOR = 1

/** The roles of a shop, the administrator's last: the first one is what a new operator gets. */
export const rolesOf = (shop: Shop) =>
  company.roles
    .filter(role => role.shop.warehouse === shop.warehouse)
    .sort((one, other) => Number(one.Id === ADMINISTRATOR) - Number(other.Id === ADMINISTRATOR) || one.Id - other.Id)

export const roleOf = (shop: Shop, id: number) =>
  rolesOf(shop).find(role => role.Id === Number(id)) ?? refuse('该角色已经被删除，请刷新')

/** Changes a role, or makes one. Whoever holds it has the new rights from the next login on. */
export function saveRole({ shop, operator }: Deed, id: number, name: string, rights: PermissionTree) {
  const RoleName = name.trim() || refuse('请输入角色名称')
  const role = id ? roleOf(shop, id) : undefined
  if (rolesOf(shop).some(other => other !== role && other.RoleName === RoleName)) refuse('角色名称已经存在')
  const keepsSettings = (['设置', '用户权限', '配置权限'] as const).every(right => holds(rights, right))
  if (role && role === operator.role && !keepsSettings) refuse('不能取消自己角色的“配置权限”')
  if (role) Object.assign(role, { RoleName, rights })
  else company.roles.push({ Id: nextId(), RoleName, rights, shop })
}

export function deleteRole({ shop }: Deed, id: number) {
  const role = roleOf(shop, id)
  if (company.staff.some(staff => staff.role === role && !staff.hasLeft)) refuse('还有员工使用该角色，不能删除')
  company.roles.splice(company.roles.indexOf(role), 1)
}

const kindOf = ({ role }: Staff): StaffType => (role ? 0 : 1)

/** Who works in a shop, waiters included. */
export const staffOf = (shop: Shop, type?: StaffType) =>
  company.staff.filter(
    staff => !staff.hasLeft && staff.shops.includes(shop.id) && (type === undefined || kindOf(staff) === type)
  )

const memberOfStaff = (shop: Shop, id: number) =>
  staffOf(shop).find(staff => staff.Id === Number(id)) ?? refuse('该员工已经被删除，请刷新')

export function addStaff({ shop, at }: Deed, given: NewStaff) {
  const { MasterAccount: account, MasterName, Password: password, Sex, Email, Address, Remark } = given
  if (!/^1\d{10}$/.test(account)) refuse('手机号格式错误')
  if (company.staff.some(staff => !staff.hasLeft && [staff.account, staff.Mobile].includes(account)))
    refuse('该手机号已经有员工使用')
  if (!MasterName) refuse('请输入姓名')
  const isWaiter = Number(given.Type) === 1
  if (!isWaiter && (!password || given.ShopID !== shop.id)) refuse('员工信息不完整')
  company.staff.push({
    Id: nextId(),
    account,
    password,
    Mobile: account,
    MasterName,
    role: isWaiter ? undefined : roleOf(shop, given.RoleId),
    shops: [shop.id],
    Sex: Number(Sex) as 0 | 1,
    Email,
    Address,
    Remark,
    created: at,
    approvalCode: ''
  })
}

const isLastAdministrator = ({ role }: Staff) =>
  role?.Id === ADMINISTRATOR && company.staff.filter(staff => staff.role === role && !staff.hasLeft).length === 1

/** The role that somebody held at that time. */
export const roleAt = ({ role, formerRoles = [] }: Staff, at: Date) =>
  formerRoles.find(({ until }) => at < until)?.role ?? role

export function editStaff({ shop, at }: Deed, { Id, RoleId, Sex, MasterName, Address, Email, Remark }: StaffEdit) {
  const staff = memberOfStaff(shop, Id)
  if (!MasterName) refuse('请输入姓名')
  const role = staff.role && roleOf(shop, RoleId)
  if (role !== staff.role && isLastAdministrator(staff)) refuse('至少保留一位超级管理员')
  if (staff.role && role !== staff.role)
    staff.formerRoles = [...(staff.formerRoles ?? []), { role: staff.role, until: at }]
  Object.assign(staff, { role, Sex: Number(Sex), MasterName, Address, Email, Remark })
}

export function dismiss({ shop, operator, at }: Deed, id: number) {
  const staff = memberOfStaff(shop, id)
  if (staff === operator) refuse('不能删除自己')
  if (isLastAdministrator(staff)) refuse('至少保留一位超级管理员')
  Object.assign(staff, { hasLeft: true, left: at, approvalCode: '' })
}

/** Who runs the floor approves by being there. */
const isFloorLead = ({ role }: Staff) =>
  role !== undefined && (role.Id === ADMINISTRATOR || ['经理', '超级管理员'].includes(role.RoleName))

/** Those whose code approves what others may not do alone. */
export const approvers = (shop: Shop) =>
  staffOf(shop, 0).filter(staff => isFloorLead(staff) || staff.role?.RoleName === '老板')

export function setApprovalCode({ shop }: Deed, id: number, typed: string) {
  const holder = approvers(shop).find(({ Id }) => Id === Number(id)) ?? refuse('该员工没有授权资格，请刷新')
  const code = typed.trim()
  // the code tells who has approved
  if (code && approvers(shop).some(other => other !== holder && other.approvalCode === code))
    refuse('该授权码已经有人使用，请换一个')
  holder.approvalCode = code
}

/** Who approves an operation: nobody where the operator runs the floor. */
export function approve({ shop, operator }: Deed, code: string): Staff | undefined {
  if (!code && isFloorLead(operator)) return undefined
  return approvers(shop).find(({ approvalCode }) => code && approvalCode === code) ?? refuse('授权码不正确')
}

/** Writes on the bill whose code it was. */
export function noteApproval(bill: Bill, what: string, approver?: Staff) {
  if (!approver) return
  const note = `${what}授权：${approver.MasterName}（${approver.role!.RoleName}）`
  if (!bill.memo.includes(note)) bill.memo = [bill.memo, note].filter(Boolean).join('；')
}
