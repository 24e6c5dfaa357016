/*
 * Turns a stored member level into the values of its form, and those values back into the request
 * that saves it. `levelTyped` makes booleans of the 1 and 0 flags and takes only the second figure
 * out of rule texts such as `200|5`. `levelToSave` joins what was typed with the stored parts that
 * the form lacks, so it has to be given the same level that the form was filled from, or undefined
 * for a new one.
 */
import type { LevelSave, MemberLevel } from '../../../contract'
import { shownText } from '../../core/text'
import { ruleFigures } from '../../shared/member/recharge'

/** What a level is like, in words: "储值 积分 ". */
export const kindsOf = (level: MemberLevel) =>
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

export const timeCardText = ['天', '周', '月', '年'] as const
export const planKinds = ['未设置', '积分达到', '累计充值', '累计消费金额'] as const

/**
 * An emptied number field is `''`, which `Number` turns into 0 on saving.
 */
type Figure = number | ''

/** What is typed into the form of a level. */
interface TypedLevel {
  LevelName: string
  IsValueCard: boolean
  SaleMoney: Figure
  SongMoney: Figure
  IsTimeCard: boolean
  TimeCardQty: Figure
  TimeCardType: 0 | 1 | 2 | 3
  IsDiscountCard: boolean
  DiscountPercent: Figure
  roomPercent: Figure
  servicePercent: Figure
  IsPointCard: boolean
  isRec: boolean
  /**
   * The second figure of `RechargePointInfo`, the 5 of `200|5`. The first is not part of the form;
   * `levelToSave` reads it from the stored level again.
   */
  rechargePercent: Figure
  isCash: boolean
  /**
   * The second figure of `PointInfo`, handled in the same way: `30|2` puts 2 here.
   */
  consumptionPercent: Figure
  Remark: string
  isDefault: boolean
}

const newLevel: TypedLevel = {
  LevelName: '',
  IsValueCard: false,
  SaleMoney: 0,
  SongMoney: 0,
  IsTimeCard: false,
  TimeCardQty: 1,
  TimeCardType: 0,
  IsDiscountCard: false,
  DiscountPercent: 0.9,
  roomPercent: 0.9,
  servicePercent: 0.9,
  IsPointCard: false,
  isRec: false,
  rechargePercent: 0,
  isCash: false,
  consumptionPercent: 0,
  Remark: '',
  isDefault: false
}

export function levelTyped(level: MemberLevel | undefined): TypedLevel {
  // This is the shared object itself and not a copy. Whoever edits the values has to copy them
  // first, or the next new level would begin with the edits.
  if (!level) return newLevel
  return {
    LevelName: shownText(level.LevelName),
    IsValueCard: level.IsValueCard === 1,
    SaleMoney: level.SaleMoney || 0,
    SongMoney: level.SongMoney || 0,
    IsTimeCard: level.IsTimeCard === 1,
    TimeCardQty: level.TimeCardQty,
    TimeCardType: level.TimeCardType,
    IsDiscountCard: level.IsDiscountCard === 1,
    DiscountPercent: level.DiscountPercent,
    roomPercent: level.roomPercent,
    servicePercent: level.servicePercent,
    IsPointCard: level.IsPointCard === 1,
    isRec: level.isRec === 1,
    rechargePercent: ruleFigures(level.RechargePointInfo)[1],
    isCash: level.isCash === 1,
    consumptionPercent: ruleFigures(level.PointInfo)[1],
    Remark: shownText(level.Remark),
    isDefault: level.isDefault
  }
}

/** What a save sends. What no field shows goes back as it came, or as a new level has it. */
export function levelToSave(typed: TypedLevel, level: MemberLevel | undefined): LevelSave {
  // Undoes the `=== 1` of `levelTyped`. `isDefault` needs neither, as it is a boolean in the
  // record too.
  const flag = (isOn: boolean) => (isOn ? 1 : 0)
  // The balance rule has no field at all, so both figures come from the stored text: `9|8` gives 9
  // and 8.
  const [MemLevel_Balance_Money, MemLevel_Balance_Point] = ruleFigures(level?.BalanceInfo)
  // These figures are sent twice, beside `mem` and within it; building them once keeps the two
  // alike.
  const figures = {
    MemLevel_Point_Money: ruleFigures(level?.PointInfo)[0],
    MemLevel_Point_Point: Number(typed.consumptionPercent),
    MemLevel_Point_RechargeMoney: ruleFigures(level?.RechargePointInfo)[0],
    MemLevel_Point_RechargePoint: Number(typed.rechargePercent),
    MemLevel_Balance_Money,
    MemLevel_Balance_Point
  }
  // `mem` is listed field by field and not spread from the level, which keeps the `Id` and the
  // joined rule texts out of it. A further stored field without an input has to be added here, or
  // a save will not send it back. A new level goes with the id 0.
  return {
    MemLevel_ID: level?.Id ?? 0,
    ...figures,
    MyPa: 'true',
    mem: {
      ...figures,
      LevelName: typed.LevelName.trim(),
      IsValueCard: flag(typed.IsValueCard),
      StartValue: level?.StartValue ?? 0,
      SaleMoney: Number(typed.SaleMoney),
      SongMoney: Number(typed.SongMoney),
      IsCountCard: level?.IsCountCard ?? 0,
      // the JSON text of an empty text stands for no items
      StartCount: level?.StartCount || '""',
      IsTimeCard: flag(typed.IsTimeCard),
      TimeCardQty: Number(typed.TimeCardQty),
      TimeCardType: typed.TimeCardType,
      IsDiscountCard: flag(typed.IsDiscountCard),
      DiscountPercent: Number(typed.DiscountPercent),
      roomPercent: Number(typed.roomPercent),
      servicePercent: Number(typed.servicePercent),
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
