/*
 * Answers the requests of the pages for roles and staff. A handler first asks needs for a right
 * named in Chinese, then hands the work to the staff books and wraps the outcome with done or
 * nested. Lists go through pageOf, which gets the ask along with the rows. Reading and writing
 * both go by the shop of the visit, so no handler takes a shop from the request.
 */
import { holds, type PermissionTree, type StaffEndpoints, type StaffRow } from '../../../contract'
import {
  addStaff,
  approvers,
  deleteRole,
  dismiss,
  editStaff,
  roleOf,
  rolesOf,
  saveRole,
  setApprovalCode,
  staffOf
} from '../books/staff'
import { timeDigits } from '../clock'
import type { Shop, Staff } from '../company'
import { needs } from '../rights'
import { done, nested, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

/**
 * Shapes one member of staff for the table. Somebody without a role gets the short form: the
 * number goes out as Phone, RoleId is 0 and RoleName is empty, and there is no account, address or
 * shop. With a role the same number goes out as Mobile.
 */
function row(shop: Shop, { account, MasterName, Mobile, role, created, ...staff }: Staff): StaffRow {
  const { Id, Sex, Email, Address, Remark } = staff
  const both = { Id, MasterName, Sex, CreateTime: timeDigits(created) }
  if (!role) return { ...both, Phone: Mobile, RoleId: 0, RoleName: '' }
  const { Id: RoleId, RoleName } = role
  const { name: ShopName } = shop
  return { ...both, MasterAccount: account, Mobile, Email, Address, Remark, ShopName, RoleId, RoleName }
}

/** Editing and deleting a waiter needs no right of its own. */
const needsFor = (visit: Visit, id: number, right: '编辑员工' | '删除员工') =>
  needs(visit, staffOf(visit.shop, 1).some(({ Id }) => Id === id) ? '员工列表' : right)

/**
 * The cast checks nothing: text that isn't JSON throws here, before saveRole is reached, while
 * JSON of another shape passes through to it.
 */
const tree = (text: string) => JSON.parse(text) as PermissionTree

export const staffAnswers: Answers<StaffEndpoints> = {
  'MasterRole/GetTable': (ask, visit) => {
    needs(visit, '用户权限')
    const rows = rolesOf(visit.shop).sort((one, other) => one.Id - other.Id)
    return done(
      pageOf(
        rows.map(({ Id, RoleName, shop }) => ({ Id, RoleName, ShopName: shop.name })),
        ask
      )
    )
  },
  'MasterRole/GetPermissionById': ({ Id }, visit) => {
    needs(visit, '配置权限')
    const { RoleName, rights } = roleOf(visit.shop, Id)
    return done({ mr: { RoleName }, listall: rights })
  },
  'MasterRole/Create': ({ Permission, pram }, visit) => {
    needs(visit, '新增角色')
    // The 0 stands where Edit passes the Id of an existing role.
    saveRole(visit, 0, pram.RoleName, tree(Permission))
    return done(null)
  },
  'MasterRole/Edit': ({ Permission, pram }, visit) => {
    needs(visit, '配置权限')
    saveRole(visit, pram.Id, pram.RoleName, tree(Permission))
    return done(null)
  },
  'MasterRole/DelRole': ({ Id }, visit) =>
    nested(() => {
      // The right is checked inside the callback, ahead of the deletion, so whatever needs throws
      // arises within nested, just as with deleteRole.
      needs(visit, '删除角色')
      deleteRole(visit, Id)
    }),

  'Master/MasterTable': (ask, visit) => {
    needs(visit, '员工列表')
    const { shop } = visit
    return done(
      pageOf(
        staffOf(shop, ask.Type).map(staff => row(shop, staff)),
        ask
      )
    )
  },
  'Master/GetShops': (_ask, visit) => {
    const { shop } = needs(visit, '员工列表')
    return done([{ Id: shop.id }])
  },
  'Master/GetRoleByShopId': (_ask, visit) => {
    const { shop } = needs(visit, '用户权限', '员工列表')
    return done(rolesOf(shop).map(({ Id, RoleName }) => ({ Id, RoleName })))
  },
  'Master/Create': (given, visit) =>
    nested(() => {
      needs(visit, '新增员工')
      addStaff(visit, given)
    }),
  'Master/Edit': (given, visit) =>
    nested(() => {
      // The right depends on whom the Id belongs to: for somebody in staffOf(shop, 1) the right to
      // the staff list is enough, for others it takes the right to edit.
      needsFor(visit, given.Id, '编辑员工')
      editStaff(visit, given)
    }),
  'Master/DelMaster': ({ Id }, visit) =>
    nested(() => {
      needsFor(visit, Id, '删除员工')
      dismiss(visit, Id)
    }),
  // whoever reads the codes can give bills away
  'Master/AuthHolders': (_ask, { shop, operator }) =>
    done(
      holds(operator.role!.rights, '员工列表')
        ? approvers(shop).map(({ Id, MasterName, role, approvalCode }) => ({
            Id,
            MasterName,
            RoleLabel: role!.RoleName,
            AuthCode: approvalCode
          }))
        : []
    ),
  'Master/SaveAuthCode': ({ Id, Code }, visit) => {
    needs(visit, '员工列表')
    setApprovalCode(visit, Id, Code)
    return done(null)
  }
}
