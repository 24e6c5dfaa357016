import type { LevelSave, MemberLevel } from '../../../contract'

/** What a level is like, in words: "储值 积分 ". */
export const getSS = (level: MemberLevel) =>
  (
    [
      ['储值 ', level.IsValueCard],
      ['积分 ', level.IsPointCard],
      ['折扣 ', level.IsDiscountCard],
      ['计次 ', level.IsCountCard],
      ['限时 ', level.IsTimeCard]
    ] as const
  )
    .map(([word, isOn]) => (isOn === 1 ? word : ''))
    .join('')

export const TimeCardTypeText = ['天', '周', '月', '年'] as const
export const UpLevelTypeEnum = ['未设置', '积分达到', '累计充值', '累计消费金额'] as const

const whole = (text: string, most: number) => {
  if (/^\d+$/.test(text)) return Number(text) > most ? String(most) : text
  const number = Number.parseInt(text, 10)
  return isNaN(number) ? '' : String(Math.min(most, Math.max(0, number)))
}
/** A whole number of percent while it is typed. */
export const returnlimit = (text: string) => whole(text, 100)
/** A whole number from 0 on. */
export const returnlimit2 = (text: string) => whole(text, Infinity)
/** A factor from 0 to 1 with two decimals. Below 0 nobody meant 0, which gives no discount. */
export function returnlimit3(text: string) {
  const typed = text.replace(/[^\d.-]/g, '')
  if (Number(typed) > 1) return '1'
  const short = typed.slice(0, 4)
  return Number(short) < 0 ? '0.1' : short
}

/** The two figures of a rule: "100|5". */
export function ruleFigures(text: string | null | undefined): [from: number, percent: number] {
  const parts = String(text ?? '').split('|')
  return parts.length === 2 && parts[0] ? [Number(parts[0]) || 0, Number(parts[1]) || 0] : [0, 0]
}

/** What is typed into the form of a level; figures as texts, ticks as they are. */
interface TypedLevel {
  LevelName: string
  IsValueCard: boolean
  SaleMoney: string
  SongMoney: string
  IsTimeCard: boolean
  TimeCardQty: string
  TimeCardType: 0 | 1 | 2 | 3
  IsDiscountCard: boolean
  DiscountPercent: string
  roomPercent: string
  servicePercent: string
  IsPointCard: boolean
  isRec: boolean
  rechargePercent: string
  isCash: boolean
  consumptionPercent: string
  Remark: string
  isDefault: boolean
}

const newLevel: TypedLevel = {
  LevelName: '',
  IsValueCard: false,
  SaleMoney: '0',
  SongMoney: '0',
  IsTimeCard: false,
  TimeCardQty: '1',
  TimeCardType: 0,
  IsDiscountCard: false,
  DiscountPercent: '0.9',
  roomPercent: '0.9',
  servicePercent: '0.9',
  IsPointCard: false,
  isRec: false,
  rechargePercent: '0',
  isCash: false,
  consumptionPercent: '0',
  Remark: '',
  isDefault: false
}

export function levelTyped(level: MemberLevel | undefined): TypedLevel {
  if (!level) return newLevel
  return {
    LevelName: level.LevelName,
    IsValueCard: level.IsValueCard === 1,
    SaleMoney: String(level.SaleMoney || 0),
    SongMoney: String(level.SongMoney || 0),
    IsTimeCard: level.IsTimeCard === 1,
    TimeCardQty: String(level.TimeCardQty),
    TimeCardType: level.TimeCardType,
    IsDiscountCard: level.IsDiscountCard === 1,
    DiscountPercent: String(level.DiscountPercent),
    roomPercent: String(level.roomPercent),
    servicePercent: String(level.servicePercent),
    IsPointCard: level.IsPointCard === 1,
    isRec: level.isRec === 1,
    rechargePercent: String(ruleFigures(level.RechargePointInfo)[1]),
    isCash: level.isCash === 1,
    consumptionPercent: String(ruleFigures(level.PointInfo)[1]),
    Remark: level.Remark ?? '',
    isDefault: !!level.isDefault
  }
}

/** What a save sends. What no field shows goes back as it came, or as a new level has it. */
export function levelToSave(typed: TypedLevel, level: MemberLevel | undefined): LevelSave {
  const flag = (isOn: boolean) => (isOn ? 1 : 0)
  const number = (text: string) => Number(text) || 0
  const [MemLevel_Balance_Money, MemLevel_Balance_Point] = ruleFigures(level?.BalanceInfo)
  const figures = {
    MemLevel_Point_Money: ruleFigures(level?.PointInfo)[0],
    MemLevel_Point_Point: number(typed.consumptionPercent),
    MemLevel_Point_RechargeMoney: ruleFigures(level?.RechargePointInfo)[0],
    MemLevel_Point_RechargePoint: number(typed.rechargePercent),
    MemLevel_Balance_Money,
    MemLevel_Balance_Point
  }
  return {
    MemLevel_ID: level?.Id ?? 0,
    ...figures,
    MyPa: 'true',
    mem: {
      ...figures,
      LevelName: typed.LevelName.trim(),
      IsValueCard: flag(typed.IsValueCard),
      StartValue: level?.StartValue ?? 0,
      SaleMoney: number(typed.SaleMoney),
      SongMoney: number(typed.SongMoney),
      IsCountCard: level?.IsCountCard ?? 0,
      // the JSON text of an empty text stands for no items
      StartCount: level?.StartCount || '""',
      IsTimeCard: flag(typed.IsTimeCard),
      TimeCardQty: number(typed.TimeCardQty),
      TimeCardType: typed.TimeCardType,
      IsDiscountCard: flag(typed.IsDiscountCard),
      DiscountPercent: number(typed.DiscountPercent),
      roomPercent: number(typed.roomPercent),
      servicePercent: number(typed.servicePercent),
      DisCountValidBusiInfo: level?.DisCountValidBusiInfo ?? '',
      IsPointCard: flag(typed.IsPointCard),
      isRec: flag(typed.isRec),
      RechargeDiscount: level?.RechargeDiscount ?? 0,
      RechargeValidBusiInfo: level?.RechargeValidBusiInfo ?? '',
      isCash: flag(typed.isCash),
      PointPercent: level?.PointPercent ?? 0,
      PointValidBusiInfo: level?.PointValidBusiInfo ?? '',
      isBalance: level?.isBalance ?? 0,
      BalancePercent: level?.BalancePercent ?? 0,
      StartCoupon: level?.StartCoupon ?? '',
      Remark: typed.Remark.trim(),
      PointPercentYe: '',
      isDefault: typed.isDefault
    }
  }
}
