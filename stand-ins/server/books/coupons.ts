import type {
  CouponDefinition,
  CouponGiveType,
  CouponKind,
  CouponToSave,
  CouponValidityType,
  IssuedCoupon
} from '../../../contract'
import { daysLater, dayText, minutesLater, now, timeDigits } from '../clock'
import { keptTogether, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { log } from './log'
import { aboutMember, type Member } from './members'

/** What a coupon is worth, for whom and for how long. How many there are, their own records tell. */
type Definition = Omit<CouponDefinition, 'cIssuedNum' | 'cUsedNum'>

/** When a coupon can be used: both days "YYYY-MM-DD", empty for an open end. */
interface Term {
  ValidityType: CouponValidityType
  begins: string
  ends: string
}

/** A coupon with its number; also when it was used or revoked, it keeps its record. */
export interface Coupon extends Term {
  Id: number
  BatchCode: string
  definition: Definition
  member: Member
  /** Where it was given. */
  shop: Shop
  /** 2 held, 3 used, 4 revoked. */
  StateType: 2 | 3 | 4
  GiveType: CouponGiveType
  /** The bill or the recharge that brought it; 0 for none. */
  source: number
  sent: Date
  used?: Date
  /** Where it was used. */
  usedIn?: Shop
  revoked?: Date
  billId: number
}

const dayAfter = (at: Date, days: number) => dayText(daysLater(at, days))
const everyDay = '[1,2,3,4,5,6,7]'

function define(
  Id: number,
  CouponName: string,
  CouponType: CouponKind,
  CouponValue: number | string,
  more: Partial<Definition> = {}
): Definition {
  return {
    Id,
    BillCode: `YHQ${String(Id).padStart(4, '0')}`,
    CouponName,
    CouponType,
    CouponValue,
    cPreNum: 0,
    DownMoney: 0,
    ValidityType: 1,
    PassTimeStart: null,
    PassTimeEnd: null,
    PassTimeStartDay: 0,
    PassTimeDay: 0,
    Weeks: everyDay,
    IsUseOnline: 1,
    PeopleDayUse: 0,
    PeopleDayGet: 0,
    PeopleGet: 0,
    Status: 1,
    CreateTime: timeDigits(minutesLater(now(), -60 * 24 * 60 + Id)),
    IsMaster: 1,
    OnlineGetCoupType: 0,
    ShopName: '',
    ...more
  }
}

const from = (PassTimeStartDay: number, PassTimeDay: number) => ({
  ValidityType: 3 as const,
  PassTimeStartDay,
  PassTimeDay
})

export const couponDefinitions = keptTogether(() => [
  define(1, '新年茶礼券', 1, 30, { DownMoney: 100, cPreNum: 2000 }),
  define(2, '全场折扣券', 2, '0.8,0.9,1'),
  define(3, '满千立减', 1, 200, { DownMoney: 1000, cPreNum: 100, IsMaster: 0 }),
  define(4, '生日茶点券', 1, 20, { ...from(1, 30), PeopleGet: 1, IsUseOnline: 3, IsMaster: 0 }),
  define(5, '雨天暖茶券', 1, 15, { ...from(1, 14), DownMoney: 60, PeopleDayGet: 1, PeopleDayUse: 1 }),
  define(6, '工作日午茶券', 2, '0.88,0.5,1', { Weeks: '[1,2,3,4,5]', cPreNum: 200 }),
  define(7, '开业纪念券', 1, 50, { DownMoney: 200, cPreNum: 6 }),
  define(8, '伴手礼兑换券', 3, 1, { cPreNum: 50 }),
  define(9, '早春尝鲜券', 1, 10, {
    ...{ ValidityType: 2, PassTimeStart: dayAfter(now(), -42), PassTimeEnd: dayAfter(now(), -3) },
    ...{ OnlineGetCoupType: 1, ShopName: '山岚茶舍·湖滨店' }
  }),
  define(10, '老友重聚券', 1, 25, { ...from(3, 60), DownMoney: 150, cPreNum: 100, PeopleGet: 2 })
])

export const coupons = keptTogether((): Coupon[] => [])
/** Numbers that were printed ahead: whoever gives coupons of their kind takes these first. */
export const blankCoupons = keptTogether((): Pick<Coupon, 'Id' | 'BatchCode' | 'definition'>[] => [])

const blank = (definition: Definition) => {
  const Id = nextId()
  return { Id, BatchCode: `Q${Id}`, definition }
}

const definitionOf = (shop: Shop, id: number) =>
  couponDefinitions(shop).find(({ Id }) => Id === Number(id)) ?? refuse('优惠券不存在')

const issuedOf = (shop: Shop, definition: Definition) =>
  coupons(shop).filter(coupon => coupon.definition === definition)

export function definitionRecord(shop: Shop, definition: Definition): CouponDefinition {
  const issued = issuedOf(shop, definition)
  const cUsedNum = issued.filter(({ StateType }) => StateType === 3).length
  return { ...definition, cIssuedNum: issued.length, cUsedNum }
}

/** A picked date arrives as UTC text of the desk's midnight: twelve hours later it names that day in every time zone. */
const localDay = (date: string | null | undefined) =>
  (date?.endsWith('Z') ? new Date(Date.parse(date) + 12 * 3_600_000).toISOString() : date)?.slice(0, 10) ?? null

/** Saves a new definition, or another form of one that is known. What was issued keeps its own days. */
export function saveDefinition({ shop, at }: Deed, { Id, ...given }: CouponToSave) {
  const known = Id ? definitionOf(shop, Id) : undefined
  const number = (value: number | string | null | undefined) => Number(value) || 0
  const CouponType = Number(given.CouponType) as CouponKind
  const ValidityType = Number(given.ValidityType) as CouponValidityType
  const typed = {
    CouponName: given.CouponName.trim(),
    CouponType,
    CouponValue: CouponType === 1 ? Number(given.CouponValue) : given.CouponValue,
    cPreNum: number(given.cPreNum),
    DownMoney: number(given.DownMoney),
    ValidityType,
    PassTimeStart: localDay(given.PassTimeStart),
    PassTimeEnd: localDay(given.PassTimeEnd),
    PassTimeStartDay: number(given.PassTimeStartDay),
    PassTimeDay: number(given.PassTimeDay),
    Weeks: given.Weeks,
    IsUseOnline: given.IsUseOnline,
    PeopleDayUse: number(given.PeopleDayUse),
    PeopleDayGet: number(given.PeopleDayGet),
    PeopleGet: number(given.PeopleGet)
  }
  const values = CouponType === 1 ? [typed.CouponValue] : CouponType === 2 ? String(typed.CouponValue).split(',') : []
  const most = CouponType === 1 ? Infinity : 1
  if (values.some(value => value === '' || !(Number(value) >= 0 && Number(value) <= most)))
    refuse(CouponType === 1 ? '金额不正确' : '折扣应在0到1之间')
  const { PassTimeStart, PassTimeEnd, PassTimeDay, CouponName } = typed
  if (!CouponName) refuse('请输入优惠券名称')
  if (ValidityType === 2 && !(PassTimeStart && PassTimeEnd && PassTimeStart <= PassTimeEnd)) refuse('有效时间不正确')
  if (ValidityType === 3 && PassTimeDay < 1) refuse('请填写有效天数')
  if (known) Object.assign(known, typed)
  else couponDefinitions(shop).push({ ...define(nextId(), '', 1, 0), ...typed, CreateTime: timeDigits(at) })
}

export function issueCoupons({ shop }: Deed, id: number, isOn: boolean) {
  const definition = definitionOf(shop, id)
  const Status = isOn ? 1 : 0
  if (definition.Status === Status) refuse(isOn ? '优惠券正在发放' : '优惠券已经暂停')
  definition.Status = Status
}

/** False when it has to stay, for the coupons that were issued of it. */
export function deleteDefinition({ shop }: Deed, id: number) {
  const definition = definitionOf(shop, id)
  if (issuedOf(shop, definition).length) return false
  couponDefinitions(shop).splice(couponDefinitions(shop).indexOf(definition), 1)
  return true
}

/** Prints numbers ahead. */
export const printCoupons = ({ shop }: Deed, id: number, count: number) =>
  blankCoupons(shop).push(...Array.from({ length: count }, () => blank(definitionOf(shop, id))))

/** The day of the gift is the first. */
function termOf(definition: Definition, at: Date): Term {
  const { ValidityType, PassTimeStart, PassTimeEnd, PassTimeStartDay, PassTimeDay } = definition
  if (ValidityType === 1) return { ValidityType, begins: '', ends: '' }
  if (ValidityType === 2) return { ValidityType, begins: PassTimeStart ?? '', ends: PassTimeEnd ?? '' }
  const wait = Math.max(0, PassTimeStartDay - 1)
  return { ValidityType, begins: dayAfter(at, wait), ends: dayAfter(at, wait + PassTimeDay - 1) }
}

/** Why nobody gets so many of these now, whoever it is. */
function issueFault(shop: Shop, definition: Definition, count: number, at: Date) {
  if (!definition.Status) return '该优惠券已暂停发放'
  const most = definition.cPreNum
  if (most > 0 && issuedOf(shop, definition).length + count > most) return '该优惠券已领完'
  if (hasEnded(termOf(definition, at), at)) return '该优惠券已过期'
}

/** What can be given to members now. */
export const givableCoupons = (shop: Shop, at: Date) =>
  couponDefinitions(shop).filter(definition => !issueFault(shop, definition, 1, at))

export function giveCoupon(
  deed: Deed,
  member: Member,
  definitionId: number,
  count = 1,
  { GiveType = 1, source = 0 }: Partial<Pick<Coupon, 'GiveType' | 'source'>> = {}
) {
  const { shop, at } = deed
  const definition = definitionOf(shop, definitionId)
  const got = issuedOf(shop, definition).filter(coupon => coupon.member === member)
  const today = got.filter(({ sent }) => dayText(sent) === dayText(at))
  const over = (limit: number | null, before: Coupon[]) => Number(limit) > 0 && before.length + count > Number(limit)
  if (!Number.isInteger(count) || count < 1) refuse('请填写赠送张数')
  const fault = issueFault(shop, definition, count, at)
  if (fault) refuse(fault)
  if (over(definition.PeopleGet, got) || over(definition.PeopleDayGet, today)) refuse('超过该优惠券的领取限制')
  const term = termOf(definition, at)
  for (let each = 0; each < count; each++) {
    const printed = blankCoupons(shop).findIndex(other => other.definition === definition)
    const [numbered = blank(definition)] = printed < 0 ? [] : blankCoupons(shop).splice(printed, 1)
    coupons(shop).push({ ...numbered, ...term, member, shop, StateType: 2, GiveType, source, sent: at, billId: 0 })
  }
  log(deed, '赠送优惠卷', { ...aboutMember(member), Memo: `赠送${definition.CouponName}${count}张` })
}

/** Takes a coupon away that its member has not used. */
export function revokeCoupon({ at }: Deed, coupon: Coupon) {
  if (coupon.StateType !== 2) refuse(coupon.StateType === 3 ? '优惠券已使用，不能撤销' : '优惠券已撤销')
  Object.assign(coupon, { StateType: 4, revoked: at })
}

const hasEnded = ({ ends }: Term, at: Date) => ends !== '' && ends < dayText(at)

/** What a member holds, today or some other day. */
export const couponsOf = (shop: Shop, member: Member | undefined, at: Date) =>
  coupons(shop).filter(coupon => coupon.member === member && coupon.StateType === 2 && !hasEnded(coupon, at))

/** Why a coupon that a member holds can't be used now; nothing when it can. */
export function couponFault(shop: Shop, coupon: Coupon, at: Date) {
  const { definition, member, begins } = coupon
  const today = dayText(at)
  if (hasEnded(coupon, at)) return '优惠券已过期'
  if (definition.ShopName && definition.ShopName !== shop.name) return `优惠券只能在${definition.ShopName}使用`
  if (begins > today) return `优惠券${begins}起可以使用`
  if (!(JSON.parse(definition.Weeks) as number[]).includes(at.getDay() || 7)) return '优惠券今天不能使用'
  const isSame = (other: Coupon) => other.member === member && other.used && dayText(other.used) === today
  const limit = Number(definition.PeopleDayUse)
  if (limit > 0 && issuedOf(shop, definition).filter(isSame).length >= limit) return '今天已经用过这种优惠券'
}

export function useCoupon({ shop, at }: Deed, member: Member, id: number, billId: number) {
  const coupon = couponsOf(shop, member, at).find(({ Id }) => Id === Number(id)) ?? refuse('优惠券已使用')
  Object.assign(coupon, { StateType: 3, used: at, usedIn: shop, billId })
}

/** The member may use the coupon of an undone checkout again. */
export function giveBackCoupon({ shop }: Deed, id: number) {
  const coupon = coupons(shop).find(({ Id }) => Id === id)
  if (coupon) Object.assign(coupon, { StateType: 2, used: undefined, usedIn: undefined, billId: 0 })
}

export function issuedCoupon({ Id, BatchCode, definition, ValidityType, begins, ends }: Coupon): IssuedCoupon {
  const { CouponName, CouponType, CouponValue, DownMoney } = definition
  return {
    ...{ Id, BatchCode, CouponName, CouponType, CouponValue, DownMoney },
    ...{ ValidityType, BeginTime: begins, ListEndTime: ends }
  }
}
