import type { LevelSave, MemberLevel, UpLevelSave } from '../../../contract'
import { dayText } from '../clock'
import { keptTogether, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'

/** What a level made by hand has, but for its name. */
const plain: Omit<MemberLevel, 'Id' | 'LevelName'> = {
  Remark: '',
  isDefault: false,
  IsValueCard: 1,
  SaleMoney: 500,
  SongMoney: 10,
  IsTimeCard: 0,
  TimeCardQty: 1,
  TimeCardType: 0,
  IsDiscountCard: 0,
  DiscountPercent: 1,
  roomPercent: 0,
  servicePercent: 0,
  IsPointCard: 1,
  isRec: 1,
  isCash: 1,
  RechargePointInfo: '200|5',
  PointInfo: '0|100',
  BalanceInfo: '0|0',
  StartValue: 0,
  RechargeDiscount: 0,
  PointPercent: 0,
  isBalance: 0,
  BalancePercent: 0,
  IsCountCard: 0,
  StartCount: '""',
  StartCoupon: '',
  DisCountValidBusiInfo: '',
  RechargeValidBusiInfo: '',
  PointValidBusiInfo: '',
  UpLevelType: 0,
  UpLevelNum: 0,
  UpLevelID: 0,
  UpLevelName: '',
  UpLevelDown: 0
}
const level = (Id: number, LevelName: string, DiscountPercent: number, more: Partial<MemberLevel> = {}) => ({
  ...plain,
  Id,
  LevelName,
  IsDiscountCard: DiscountPercent < 1 ? (1 as const) : (0 as const),
  DiscountPercent,
  ...more
})

export const levels = keptTogether((): MemberLevel[] => [
  level(1, '清茶会员', 0.95, { isDefault: true }),
  level(2, '雅茶会员', 0.9, { roomPercent: 0.8 }),
  level(3, '岚山贵宾', 0.85, { SongMoney: 15, roomPercent: 0.8, servicePercent: 0.5 }),
  level(4, '体验卡', 1, { IsValueCard: 0, isRec: 0 }),
  level(5, '企业储值卡', 1)
])

export const levelById = (shop: Shop, id: number) => levels(shop).find(({ Id }) => Id === Number(id))

export function saveLevel({ shop }: Deed, { MemLevel_ID, mem }: LevelSave) {
  const {
    MemLevel_Point_Money,
    MemLevel_Point_Point,
    MemLevel_Point_RechargeMoney,
    MemLevel_Point_RechargePoint,
    MemLevel_Balance_Money,
    MemLevel_Balance_Point,
    PointPercentYe: _none,
    ...rules
  } = mem
  if (!rules.LevelName) refuse('等级名称不能为空')
  if (levels(shop).some(({ Id, LevelName }) => LevelName === rules.LevelName && Id !== MemLevel_ID))
    refuse('等级名称已经存在')
  const given = {
    ...rules,
    RechargePointInfo: `${MemLevel_Point_RechargeMoney}|${MemLevel_Point_RechargePoint}`,
    PointInfo: `${MemLevel_Point_Money}|${MemLevel_Point_Point}`,
    BalanceInfo: `${MemLevel_Balance_Money}|${MemLevel_Balance_Point}`
  }
  const known = MemLevel_ID ? (levelById(shop, MemLevel_ID) ?? refuse('会员等级不存在')) : undefined
  // there is one default at most
  if (given.isDefault) for (const each of levels(shop)) each.isDefault = false
  if (known) Object.assign(known, given)
  else levels(shop).push({ ...plain, Id: nextId(), ...given })
}

/** What a member pays of a price: the less, the higher the level. */
const pays = ({ IsDiscountCard, DiscountPercent }: MemberLevel) => (IsDiscountCard && DiscountPercent) || 1

/** When a level's members move up, and to which; false when that level is a lower one. */
export function savePlan({ shop }: Deed, { Id, UpLevelType, UpLevelNum, UpLevelID, UpLevelName }: UpLevelSave) {
  const own = levelById(shop, Id) ?? refuse('会员等级不存在')
  const target = UpLevelID ? (levelById(shop, UpLevelID) ?? refuse('会员等级不存在')) : undefined
  if (target && pays(target) > pays(own)) return false
  Object.assign(own, { UpLevelType: Number(UpLevelType), UpLevelNum: Number(UpLevelNum) || 0, UpLevelID, UpLevelName })
  return true
}

/** The points that so much consumption earns. */
export function pointsFor({ IsPointCard, isCash, PointInfo }: MemberLevel, paid: number) {
  const [from = 0, percent = 0] = PointInfo.split('|').map(Number)
  return IsPointCard && isCash && paid >= from ? Math.floor((paid * percent) / 100) : 0
}

/** The last day of a card that is made on a level with a term, as the number YYYYMMDD; 0 for none. */
export function termEnd({ IsTimeCard, TimeCardQty, TimeCardType }: MemberLevel, from: Date) {
  if (!IsTimeCard || !TimeCardQty) return 0
  const end = new Date(from)
  if (TimeCardType === 3) end.setFullYear(end.getFullYear() + TimeCardQty)
  else if (TimeCardType === 2) end.setMonth(end.getMonth() + TimeCardQty)
  else end.setDate(end.getDate() + TimeCardQty * (TimeCardType === 1 ? 7 : 1))
  // a month that is too short ends on its last day
  if (TimeCardType > 1 && end.getDate() !== from.getDate()) end.setDate(0)
  return Number(dayText(end).replaceAll('-', ''))
}
