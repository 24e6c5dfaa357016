import { rightsOf } from './rights'
import type { PermissionTree, Right } from '../../contract'

/** One shop of the company. Each module keeps its own tables for it: see `kept`. */
export interface Shop {
  readonly id: number
  readonly company: Company
  name: string
  address: string
  telephone: string
  warehouse: boolean
}

export interface Staff {
  Id: number
  /** Login name. */
  account: string
  password: string
  Mobile: string
  MasterName: string
  RoleId: number
  RoleName: string
  handsOver: boolean
  shops: number[]
  rights: PermissionTree
}

export interface Company {
  readonly id: number
  name: string
  shops: Shop[]
  staff: Staff[]
}

/**
 * Tables that a module keeps for each shop: made when they are first asked for, gone when the shop is reset.
 * `const rooms = kept(shop => seedRooms(shop))`, then `rooms(shop)`.
 */
export function kept<State>(make: (shop: Shop) => State) {
  const states = new WeakMap<Shop, State>()
  return (shop: Shop): State => {
    let state = states.get(shop)
    if (state === undefined) states.set(shop, (state = make(shop)))
    return state
  }
}

/** The same for what all shops of the company know together. */
export function keptTogether<State>(make: (company: Company) => State) {
  const state = kept(shop => make(shop.company))
  return (shop: Shop) => state(shop.company.shops[0]!)
}

/** One number after the other, for records of all kinds. */
let lastId = 100_000
export const nextId = () => ++lastId

function openCompany(): Company {
  const company: Company = { id: 7, name: '山岚茶舍', shops: [], staff: [] }
  const shop = (id: number, name: string, address: string, telephone: string, warehouse = false): Shop => ({
    id,
    company,
    name,
    address,
    telephone,
    warehouse
  })
  company.shops = [
    shop(3, '山岚茶舍·湖滨店', '杭州市上城区湖滨路 18 号', '0571-87000318'),
    shop(4, '山岚茶舍·龙井店', '杭州市西湖区龙井路 6 号', '0571-87000306'),
    shop(9, '山岚供应链', '杭州市余杭区茶汇路 9 号', '0571-87000309', true)
  ]
  const staff = (
    Id: number,
    account: string,
    MasterName: string,
    role: [id: number, name: string],
    shops: number[],
    rights: Right[],
    handsOver = true
  ): Staff => ({
    Id,
    account,
    password: 'demo1234',
    Mobile: `1380000${String(Id).padStart(4, '0')}`,
    MasterName,
    RoleId: role[0],
    RoleName: role[1],
    handsOver,
    shops,
    rights: rightsOf(rights)
  })
  company.staff = [
    staff(12, 'boss', '沈岚', [1, '超级管理员'], [3, 4], ['0', '1', '2', '3', '4', '5', '6', '7', '8']),
    staff(13, 'cashier', '林晓', [2, '收银员'], [3], ['0']),
    staff(14, 'ware', '周仓', [5, '仓库管理员'], [9], ['2', '3', '8:1', '8:2']),
    staff(15, 'lead', '顾青', [3, '经理'], [3], ['0', '1', '4']),
    staff(16, 'tea1', '陈茗', [4, '茶艺师'], [3], ['0:0'], false),
    staff(17, 'tea2', '何雨', [4, '茶艺师'], [3], ['0:0'], false),
    staff(18, 'longjing', '方圆', [2, '收银员'], [4], ['0'])
  ]
  return company
}

/** The one company of the demo; replaced as a whole by a reset. */
export let company = openCompany()

export function resetCompany() {
  company = openCompany()
  lastId = 100_000
}

export const approvalCode = '6666'

export const staffName = (id: number) => company.staff.find(staff => staff.Id === Number(id))?.MasterName ?? ''
