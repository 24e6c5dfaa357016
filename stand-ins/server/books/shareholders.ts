/*
 * Keeps the shareholders of a shop and sees to it that their ratios never add up to more than 100
 * when one is saved. Removing one takes the shop's approval password.
 */
import type { Shareholder } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'
import { isApprovalPassword } from './settings'

/** Who shares the profit, each with so many per cent. */
export const shareholders = kept((shop): Shareholder[] =>
  shop.warehouse ? [] : [{ Id: nextId(), Name: '沈岚', Bili: 60 }]
)

const holderOf = (shop: Shop, id: number) =>
  shareholders(shop).find(({ Id }) => Id === Number(id)) ?? refuse('该股东已经被删除，请刷新')

export function saveShareholder(shop: Shop, { Id, Name, Bili }: Shareholder) {
  const holder = Id ? holderOf(shop, Id) : undefined
  // The old ratio of the one being changed doesn't count: beside another with 30, a 60 may become
  // 70.
  const others = shareholders(shop).filter(each => each !== holder)
  const all = others.reduce((sum, each) => sum + each.Bili, Bili)
  // ratios have more decimals than money; what doubles leave behind doesn't count
  if (!(Bili >= 0) || all > 100 + 1e-9) refuse('分红比例总和不可超过100%')
  if (holder) Object.assign(holder, { Name, Bili })
  else shareholders(shop).push({ Id: nextId(), Name, Bili })
}

export function dropShareholder(shop: Shop, id: number, password: string) {
  if (!isApprovalPassword(shop, password)) refuse('授权密码错误')
  const list = shareholders(shop)
  // holderOf refuses an unknown id before splice runs. Otherwise indexOf would give -1 and the
  // last shareholder would go.
  list.splice(list.indexOf(holderOf(shop, id)), 1)
}
