/*
 * Keeps the list of shops applied for beside the company's running shops, and turns an entry of
 * the first into one of the second. State 0 is open, 1 waits for a decision and 2 was turned down;
 * a branch and its `Shop` share one id, which links the two lists. Saving a new branch opens it at
 * once, while one that was turned down must ask again before a decision can open it.
 */
import type { Ask, ShopBranch } from '../../../contract'
import { timeDigits } from '../clock'
import { company, keptTogether, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { beginShifts } from './handovers'
import { approvers } from './staff'

/** The company's shops as it applied for them. Those that are open have their `Shop`. */
export const branches = keptTogether((company): ShopBranch[] => {
  // The month comes from the state, so 0, 1 and 2 give 03, 07 and 11. The first shop of the
  // company is its master shop.
  const branch = (
    Id: number,
    ShopName: string,
    LinkMan: string,
    LinkMobile: string,
    ShopArea: string,
    Address: string,
    State = 0
  ): ShopBranch => ({
    Id,
    ShopName,
    LinkMan,
    LinkMobile,
    ShopProvince: '浙江省',
    ShopCity: '杭州市',
    ShopArea,
    Address,
    CreateTime: `2026${String(State * 4 + 3).padStart(2, '0')}0109${String(Id).padStart(2, '0')}00`,
    State,
    IsMasterShop: Id === company.shops[0]!.id ? 1 : 0
  })
  return [
    branch(3, '山岚茶舍·湖滨店', '沈岚', '0571-87000318', '上城区', '湖滨路 18 号'),
    branch(4, '山岚茶舍·龙井店', '方圆', '0571-87000306', '西湖区', '龙井路 6 号'),
    branch(5, '山岚茶舍·钱江店', '沈岚', '13800000012', '上城区', '钱江路 58 号', 1),
    branch(6, '山岚茶舍·良渚店', '顾青', '13800000015', '余杭区', '良渚大道 7 号', 2)
  ]
})

/** What a shop prints on its receipts. */
const printed = ({ ShopName, LinkMobile, ShopCity, ShopArea, Address }: ShopBranch) => ({
  name: ShopName,
  address: `${ShopCity ?? ''}${ShopArea ?? ''}${Address ?? ''}`,
  telephone: LinkMobile
})

/** Opens a shop that was applied for: whoever runs the company may enter it. */
function open(deed: Deed, branch: ShopBranch) {
  const shop: Shop = { id: branch.Id, company, warehouse: false, ...printed(branch) }
  company.shops.push(shop)
  // The operator may be an administrator too; the Set keeps the new id from being pushed twice to
  // the same person.
  for (const staff of new Set([deed.operator, ...approvers(company.shops[0]!).filter(({ role }) => role!.Id === 1)]))
    staff.shops.push(shop.id)
  // The copied deed names the new shop, as the original still names the one the operator works in.
  beginShifts({ ...deed, shop }, 0)
  branch.State = 0
}

const branchOf = ({ shop }: Deed, id: number) => branches(shop).find(({ Id }) => Id === Number(id))

/** False when there is no such shop. */
export function saveBranch(deed: Deed, { Id, Code: _code, ...given }: Ask<'Shop/SaveShop'>) {
  const known = branchOf(deed, Id)
  // An id of 0 asks for a new shop; any other must be known.
  if (Id && !known) return false
  if (!given.ShopName.trim()) refuse('请输入店铺名称')
  // The branch itself is left out, so it can be saved again under its present name.
  if (branches(deed.shop).some(other => other !== known && other.ShopName === given.ShopName))
    refuse('店铺名称已经存在')
  const branch: ShopBranch = known ?? {
    ...given,
    Id: nextId(),
    CreateTime: timeDigits(deed.at),
    State: 1,
    IsMasterShop: 0
  }
  Object.assign(branch, given)
  if (!known) {
    branches(deed.shop).push(branch)
    open(deed, branch)
  }
  // A branch that waits or was turned down has no `Shop`, so nothing is printed differently until
  // it opens.
  const shop = company.shops.find(({ id }) => id === branch.Id)
  if (shop) Object.assign(shop, printed(branch))
  return true
}

/** Closes a shop for good; its desks lose their session. */
export function closeBranch(deed: Deed, id: number) {
  const branch = branchOf(deed, id)
  if (!branch) return false
  if (branch.IsMasterShop) refuse('总店不能删除')
  if (branch.Id === deed.shop.id) refuse('不能删除当前登录的店铺')
  // Spliced in place, because later calls of `branches` read this same list.
  branches(deed.shop).splice(branches(deed.shop).indexOf(branch), 1)
  company.shops = company.shops.filter(shop => shop.id !== branch.Id)
  for (const staff of company.staff) staff.shops = staff.shops.filter(shop => shop !== branch.Id)
  return true
}

export function askForReview(deed: Deed, id: number) {
  const branch = branchOf(deed, id) ?? refuse('没有此店铺！')
  if (branch.State !== 2) refuse('该店铺不需要审核')
  branch.State = 1
}

/** What the company's supervisor decides about the shops that wait. */
export function decideBranches(deed: Deed, isAccepted: boolean) {
  for (const branch of branches(deed.shop).filter(({ State }) => State === 1)) {
    if (isAccepted) open(deed, branch)
    else branch.State = 2
  }
}
