import type { DiscountRange, NewDiscountRange } from '../../../contract'
import { company, kept, nextId, type Shop } from '../company'
import { refuse } from '../visit'

const cashiers = { type: 1, roletype: 2, RoleName: '收银员' } as const

/** How much may be taken off a bill by hand: one set for everybody (`type` 0), or one for each role. */
export const discountRanges = kept((): DiscountRange[] => [
  { Id: 1, ...cashiers, startnum: 0, endnum: 100, yhnum: 10 },
  { Id: 2, ...cashiers, startnum: 100.01, endnum: 99999, yhnum: 30 }
])

/** The most that a role may take off an amount by hand; anything where no range holds it, or its limit is 0. */
export function mostOff(shop: Shop, roleId: number | undefined, amount: number) {
  const range = discountRanges(shop).find(
    ({ type, roletype, startnum, endnum }) => (!type || roletype === roleId) && startnum <= amount && amount <= endnum
  )
  return range?.yhnum || Infinity
}

export const roles = () => company.roles.map(({ Id, RoleName }) => ({ Id, RoleName }))

/** A range as it is kept. Its fields may arrive as texts. */
function checked(range: NewDiscountRange | DiscountRange): Omit<DiscountRange, 'Id'> {
  const [startnum, endnum, yhnum] = [range.startnum, range.endnum, range.yhnum].map(value =>
    String(value ?? '').trim() === '' || Number.isNaN(Number(value)) ? refuse('区间填写不完整') : Number(value)
  ) as [number, number, number]
  if (startnum >= endnum) refuse('区间结束值必须大于起始值')
  const type = Number(range.type) as 0 | 1
  const roletype = type ? Number(range.roletype) : 0
  return { type, roletype, RoleName: roles().find(({ Id }) => Id === roletype)?.RoleName, startnum, endnum, yhnum }
}

export function addRanges(shop: Shop, given: NewDiscountRange[]) {
  const ranges = discountRanges(shop)
  const added = given.map(checked)
  if (added.some(({ type }) => ranges.some(range => range.type !== type))) refuse('通用和按角色的手动优惠不能同时设置')
  ranges.push(...added.map(range => ({ Id: nextId(), ...range })))
}

const placeOf = (shop: Shop, id?: number) => {
  const place = discountRanges(shop).findIndex(({ Id }) => Id === Number(id))
  return place < 0 ? refuse('该区间已经被删除，请刷新') : place
}

export function changeRange(shop: Shop, range: DiscountRange) {
  const ranges = discountRanges(shop)
  const place = placeOf(shop, range.Id)
  const { type } = ranges[place]!
  ranges[place] = { Id: range.Id, ...checked({ ...range, type }) }
}

export const dropRange = (shop: Shop, id: number) => void discountRanges(shop).splice(placeOf(shop, id), 1)
