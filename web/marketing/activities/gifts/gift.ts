/*
 * Turns a stored gift activity into what the form edits, checks it, and turns it back into the
 * request that saves it. typedGift fills the form, giftFault has to find nothing, then giftToSave
 * writes the lines as JSON into ActInfo. The stored activity goes along through all three, because
 * parts of it are not in the form and are taken from it again. For the detail, linesOf reads the
 * lines, couponIds names the coupons to ask for, and giftRows joins the two.
 */
import {
  readTimes,
  writeTimes,
  type Ask,
  type CouponDefinition,
  type GiftActivity,
  type GiftLine,
  type GivableCoupon,
  type MemberLevel,
  type PercentGift
} from '../../../../contract'
import { jsonText } from '../../../core/json'
import { shownText } from '../../../core/text'
import { boxStates } from '../../weekdays'
import { timesFault, typedTimes, unseen, validityToSave, type TypedTimes } from '../times'
import type { GiftKind } from './kinds'

export interface TypedGift {
  ActName: string
  times: TypedTimes
  /**
   * Stored the other way round: State 0 is on, 1 is off.
   */
  isOn: boolean
  lines: TypedLine[]
}
/**
 * An empty text stands for a count that is not filled in.
 */
export type TypedLine = Omit<GiftLine, 'value2'> & { value2: number | '' }

/** What the lines of a gift choose from. */
export interface GiftChoices {
  coupons: readonly Pick<GivableCoupon, 'Id' | 'CouponName'>[]
  levels: readonly Pick<MemberLevel, 'Id' | 'LevelName'>[]
}

/**
 * Made anew on each call, so no two forms share a line. Only the count is filled in, so an
 * untouched line fails giftFault.
 */
export const newLine = (): TypedLine => ({ value1: '', value2: 1, value3: '' })

/**
 * Ids are compared as texts, so '3' finds 3, and the id of the list is returned. What is not found
 * becomes an empty text, which giftFault refuses.
 */
const known = (list: readonly { Id: number }[], id: unknown) =>
  list.find(({ Id }) => String(Id) === String(id))?.Id ?? ''

/**
 * Text that cannot be parsed gives no lines, and typedGift then starts with a new one.
 */
export const linesOf = (activity: GiftActivity): GiftLine[] => jsonText(activity.ActInfo, [])

/** A coupon or a level that is no choice any more has to be chosen anew. */
export function typedGift(kind: GiftKind, { coupons, levels }: GiftChoices, activity?: GiftActivity): TypedGift {
  const lines = activity ? linesOf(activity) : []
  // Without an activity the State counts as 0, so a new one starts switched on. A stored count of
  // 0 or one that is no number becomes empty and must be typed again.
  return {
    ActName: shownText(activity?.ActName),
    times: typedTimes(activity && { ...activity, times: readTimes(activity.ActTime) }),
    isOn: !Number(activity?.State ?? 0),
    lines: lines.length
      ? lines.map(({ value1, value2, value3 }) => ({
          value1: kind.ActType === 7 ? known(levels, value1) : value1 === '' ? '' : Number(value1),
          value2: Number(value2) || '',
          value3: known(coupons, value3)
        }))
      : [newLine()]
  }
}

/** New recharge activities are saved as a part of the amount; their lines count all the same. */
const sendway = ({ ActType }: GiftKind, activity?: GiftActivity) =>
  ActType !== 8 || Number(activity?.Sendway) === 1 ? 1 : 0

/**
 * Gives the first fault found, or undefined when the activity can be saved.
 */
export function giftFault(kind: GiftKind, typed: TypedGift, activity?: GiftActivity) {
  const row = typed.lines.findIndex(line => Object.values(line).includes(''))
  if (row >= 0) {
    const { value1, value2 } = typed.lines[row]!
    // Names the first empty box from the left. A kind without a text in reached has levels there
    // instead of amounts.
    const box = value1 === '' ? kind.reached || '会员等级' : value2 === '' ? '赠送张数' : '优惠券'
    return { box, row, text: '赠送方式值不能为空！' }
  }
  if (!kind.isPlain && !typed.times.weekdays.length) return { box: '星期', text: '请选择活动生效星期!' }
  if (!typed.ActName.trim()) return { box: '活动名称', text: '请填写活动名称!' }
  const fault = timesFault(typed.times)
  // With way 1 the check ends here, with or without a fault; only way 0 also needs a valid part.
  if (fault || sendway(kind, activity)) return fault
  const { Bili } = jsonText<Partial<PercentGift>>(unseen(activity).Coups, {})
  // A missing part and -1 are refused, 0 passes.
  if (String(Bili ?? '') === '' || Number(Bili) < 0) return '赠送比例不正确!'
}

export function giftToSave(kind: GiftKind, typed: TypedGift, activity?: GiftActivity): Ask<'Activity/SaveActivity'> {
  // levels go by their id, amounts as texts
  const lines = typed.lines.map(line => ({ ...line, value1: kind.ActType === 7 ? line.value1 : String(line.value1) }))
  // Later keys win: what is typed stands after the spread of unseen, so a stored value can't
  // overwrite it. For the same reason the empty checkedWeek of a new activity comes last.
  return {
    Id: activity?.Id ?? 0,
    ActName: typed.ActName.trim(),
    ActType: kind.ActType,
    Role: activity && kind.ActType !== 8 && String(activity.Role) === '1' ? '1' : '0',
    ...validityToSave(typed.times, activity),
    ...unseen(activity),
    State: typed.isOn ? 0 : 1,
    Sendway: sendway(kind, activity),
    ActTime: writeTimes(typed.times),
    ActInfo: JSON.stringify(lines),
    type: [],
    ...boxStates(typed.times.weekdays),
    ...(!activity && { checkedWeek: [] })
  }
}

/** The ids of the coupons that a detail asks for; nothing where there is no detail to show. */
export function couponIds({ ActType }: GiftKind, lines: readonly GiftLine[]) {
  // One line without a coupon counts as no detail, except for type 7.
  const isBare = lines.length === 1 && !lines[0]!.value3
  if ((!lines.length && ActType !== 6) || (isBare && ActType !== 7)) return undefined
  // Repeated coupons stay in: lines with 1, 1 and 2 give '1,1,2'.
  return lines.map(({ value3 }) => value3).join(',')
}

type Coupon = Pick<CouponDefinition, 'CouponName' | 'CouponValue'>

/** Each line with its coupon, also when two give the same one. */
export const giftRows = (lines: readonly GiftLine[], coupons: readonly (Coupon & { Id: number })[]) =>
  lines.flatMap(({ value1, value2, value3 }) => {
    // Amount and count come from the line, the rest from the coupon. A line whose coupon is not
    // found is left out.
    const coupon = coupons.find(({ Id }) => String(Id) === String(value3))
    return coupon ? [{ ...coupon, value1, value2 }] : []
  })
export type GiftRow = ReturnType<typeof giftRows>[number]
