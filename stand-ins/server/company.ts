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

/** What its holders may do, in all shops of one kind. */
export interface Role {
  Id: number
  RoleName: string
  rights: PermissionTree
  /** Where it was made. */
  shop: Shop
}

export interface Staff {
  Id: number
  /** Login name. */
  account: string
  password: string
  Mobile: string
  MasterName: string
  /** Waiters have none: they only stand on bills, and never log in. */
  role?: Role
  /** Those before it, oldest first: what was earned by them stays earned. */
  formerRoles?: { role: Role; until: Date }[]
  shops: number[]
  Sex: 0 | 1
  Email: string
  Address: string
  Remark: string
  created: Date
  /** What a manager gives to approve something; empty approves nothing. */
  approvalCode: string
  /** Stands on old records only, from this day on. */
  hasLeft?: boolean
  left?: Date
}

interface Company {
  readonly id: number
  name: string
  shops: Shop[]
  roles: Role[]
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
  const company: Company = { id: 7, name: '山岚茶舍', shops: [], roles: [], staff: [] }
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
    shop(9, '山岚供应链', '杭州市余杭区茶汇路 9 号', '0571-87000309', true),
    shop(10, '清窑茶器', '景德镇市珠山区陶溪路 27 号', '0798-82000310', true),
    shop(11, '合木空间', '湖州市安吉县竹海路 3 号', '0572-50000311', true)
  ]
  const [main, , warehouse] = company.shops as [Shop, Shop, Shop]
  const role = (Id: number, RoleName: string, rights: Right[], shop = main): Role => ({
    Id,
    RoleName,
    rights: rightsOf(rights),
    shop
  })
  company.roles = [
    role(1, '超级管理员', ['营业', '会员', '库存', '报表', '账单', '营销', '服务', '财务', '设置']),
    role(2, '收银员', ['营业']),
    role(3, '经理', ['营业', '会员', '账单']),
    role(4, '茶艺师', ['开单']),
    role(5, '仓库管理员', ['库存', '报表', '用户权限', '员工列表'], warehouse),
    role(6, '分店店长', ['营业', '库存'])
  ]
  const staff = (
    Id: number,
    account: string,
    MasterName: string,
    RoleId: number,
    shops: number[],
    more: Partial<Staff> = {}
  ): Staff => ({
    Id,
    account,
    password: 'demo1234',
    Mobile: `1380000${String(Id).padStart(4, '0')}`,
    MasterName,
    role: company.roles.find(role => role.Id === RoleId),
    shops,
    Sex: 1,
    Email: '',
    Address: '',
    Remark: '',
    created: new Date(2026, 2, Id, 9, 30),
    approvalCode: '',
    ...more
  })
  const waiter = (Id: number, name: string, shops: number[]) => staff(Id, '', name, 0, shops, { password: '' })
  company.staff = [
    staff(12, 'boss', '沈岚', 1, [3, 4], { approvalCode: '6666', Email: 'shen@tea.example' }),
    staff(13, 'cashier', '林晓', 2, [3]),
    staff(14, 'ware', '周仓', 5, [9], { Sex: 0 }),
    staff(15, 'lead', '顾青', 3, [3], { approvalCode: '5151', Sex: 0 }),
    staff(16, 'tea1', '陈茗', 4, [3]),
    staff(17, 'tea2', '何雨', 4, [3]),
    staff(18, 'longjing', '方圆', 6, [4]),
    waiter(19, '许禾', [3]),
    waiter(20, '苏叶', [4]),
    waiter(21, '白芷', [3]),
    staff(22, 'qingyao', '温言', 5, [10]),
    staff(23, 'hemu', '齐安', 5, [11])
  ]
  return company
}

/** The one company of the demo; replaced as a whole by a reset. */
export let company = openCompany()

export function resetCompany() {
  company = openCompany()
  lastId = 100_000
}

export const staffName = (id: number) => company.staff.find(staff => staff.Id === Number(id))?.MasterName ?? ''
