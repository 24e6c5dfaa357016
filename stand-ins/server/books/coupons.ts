import type { CouponKind, IssuedCoupon } from '../../../contract'
import { dayText, minutesLater } from '../clock'
import { keptTogether, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { log } from './log'
import { aboutMember, type Member } from './members'

/** What a coupon is worth, for whom and for how long. */
export interface CouponDefinition {
  Id: number
  CouponName: string
  CouponType: CouponKind
  CouponValue: number | string
  DownMoney: number
  /** Days from the gift on; 0 for ever. */
  days: number
  /** How many one member may get in a day and in all, and use in a day; 0 for no limit. */
  PeopleDayGet: number
  PeopleGet: number
  PeopleDayUse: number
}

/** A coupon with its number; also when it was used or revoked, it keeps its record. */
export interface Coupon {
  Id: number
  BatchCode: string
  definition: CouponDefinition
  member: Member
  shop: Shop
  /** 2 held, 3 used, 4 revoked. */
  StateType: 2 | 3 | 4
  /** How it reached the member: 0 by a consumption, 1 by hand, 2 by a recharge, 3 by registering. */
  GiveType: 0 | 1 | 2 | 3
  /** The bill or the recharge that brought it; 0 for none. */
  source: number
  sent: Date
  /** "YYYY-MM-DD"; empty for ever. */
  ends: string
  used?: Date
  revoked?: Date
  billId: number
}

const define = (
  Id: number,
  CouponName: string,
  CouponType: CouponKind,
  CouponValue: number | string,
  more: Partial<CouponDefinition> = {}
): CouponDefinition => ({
  Id,
  CouponName,
  CouponType,
  CouponValue,
  DownMoney: 0,
  days: 0,
  PeopleDayGet: 0,
  PeopleGet: 0,
  PeopleDayUse: 0,
  ...more
})

export const couponDefinitions = keptTogether(() => [
  define(1, '新年茶礼券', 1, 30, { DownMoney: 100 }),
  define(2, '全场折扣券', 2, '0.8,0.9,1'),
  define(3, '满千立减', 1, 200, { DownMoney: 1000 }),
  define(4, '生日茶点券', 1, 20, { days: 30, PeopleGet: 1 }),
  define(5, '雨天暖茶券', 1, 15, { DownMoney: 60, days: 14, PeopleDayGet: 1, PeopleDayUse: 1 })
])

export const coupons = keptTogether((): Coupon[] => [])

export function giveCoupon(
  deed: Deed,
  member: Member,
  definitionId: number,
  count = 1,
  { GiveType = 1, source = 0 }: Partial<Pick<Coupon, 'GiveType' | 'source'>> = {}
) {
  const { shop, at } = deed
  const definition = couponDefinitions(shop).find(({ Id }) => Id === Number(definitionId)) ?? refuse('优惠券不存在')
  const got = coupons(shop).filter(coupon => coupon.member === member && coupon.definition === definition)
  const today = got.filter(({ sent }) => dayText(sent) === dayText(at))
  const over = (limit: number, before: Coupon[]) => limit > 0 && before.length + count > limit
  if (!Number.isInteger(count) || count < 1) refuse('请填写赠送张数')
  if (over(definition.PeopleGet, got) || over(definition.PeopleDayGet, today)) refuse('超过该优惠券的领取限制')
  const ends = definition.days ? dayText(minutesLater(at, definition.days * 24 * 60)) : ''
  for (let each = 0; each < count; each++) {
    const Id = nextId()
    coupons(shop).push({
      Id,
      BatchCode: `Q${Id}`,
      definition,
      member,
      shop,
      StateType: 2,
      GiveType,
      source,
      sent: at,
      ends,
      billId: 0
    })
  }
  log(deed, '赠送优惠卷', { ...aboutMember(member), Memo: `赠送${definition.CouponName}${count}张` })
}

/** Takes a coupon away that its member has not used. */
export function revokeCoupon({ at }: Deed, coupon: Coupon) {
  if (coupon.StateType !== 2) refuse(coupon.StateType === 3 ? '优惠券已使用，不能撤销' : '优惠券已撤销')
  Object.assign(coupon, { StateType: 4, revoked: at })
}

export const couponHasEnded = ({ ends }: Coupon, at: Date) => ends !== '' && ends < dayText(at)

/** What a member can still use. */
export const couponsOf = (shop: Shop, member: Member | undefined, at: Date) =>
  coupons(shop).filter(coupon => coupon.member === member && coupon.StateType === 2 && !couponHasEnded(coupon, at))

export function useCoupon({ shop, at }: Deed, member: Member, id: number, billId: number) {
  const coupon = couponsOf(shop, member, at).find(({ Id }) => Id === Number(id)) ?? refuse('优惠券已使用')
  Object.assign(coupon, { StateType: 3, used: at, billId })
}

/** The member may use the coupon of an undone checkout again. */
export function giveBackCoupon({ shop }: Deed, id: number) {
  const coupon = coupons(shop).find(({ Id }) => Id === id)
  if (coupon) Object.assign(coupon, { StateType: 2, used: undefined, billId: 0 })
}

export function issuedCoupon({ Id, BatchCode, definition, sent, ends }: Coupon): IssuedCoupon {
  const { CouponName, CouponType, CouponValue, DownMoney } = definition
  const BeginTime = ends && dayText(sent)
  const validity = { ValidityType: ends ? 3 : 1, BeginTime, ListEndTime: ends }
  return { Id, BatchCode, CouponName, CouponType, CouponValue, DownMoney, ...validity }
}
