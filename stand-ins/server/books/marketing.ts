import {
  readTimes,
  timesOfFlat,
  type Ask,
  type DiscountActivity,
  type GiftActivity,
  type GiftLine,
  type GoodsActivityStatus,
  type MallActivityRecord,
  type TimeRange,
  type TimeRule,
  type Validity
} from '../../../contract'
import { dayText, timeText } from '../clock'
import { kept, nextId, type Shop } from '../company'
import { Refusal, refuse, type Deed } from '../visit'
import { closingsIn, counts, ledger } from './bills'
import { coupons, giveCoupon, revokeCoupon, type Coupon } from './coupons'
import type { Member } from './members'
import { daysThrough } from './periods'

/** What lowers prices and gives coupons away, and when. */

type Activity = GiftActivity | DiscountActivity
type Any = Activity | MallActivityRecord

/** Oldest first: a checkout applies discounts in this order. */
export const activities = kept((): Activity[] => [])
/** The mall has activities of its own; nobody at the desk reads them. */
export const mallActivities = kept((): MallActivityRecord[] => [])

const within = ({ isOn, start, end }: TimeRange, value: number) => !isOn || (start <= value && value <= end)
const timesOf = (activity: Any) => ('ActTime' in activity ? readTimes(activity.ActTime) : timesOfFlat(activity))

function hasTime({ days, hours, weekdays }: TimeRule, at: Date) {
  const isDay = !weekdays.length || weekdays.includes(at.getDay() || 7)
  return isDay && within(days, at.getDate()) && within(hours, at.getHours())
}

/** 0 within its days, 1 before, 3 after them. */
function phase({ OverTime, StartTime, EndTime }: Validity, at: Date) {
  const today = dayText(at)
  if (OverTime || (StartTime.slice(0, 10) <= today && today <= EndTime.slice(0, 10))) return 0
  return today < StartTime.slice(0, 10) ? 1 : 3
}

/** The tab on which an activity with goods stands. */
export const statusOf = (activity: Any, at: Date): GoodsActivityStatus => (activity.State ? 2 : phase(activity, at))

export const isInForce = (activity: Any, at: Date) => {
  const times = timesOf(activity)
  return statusOf(activity, at) === 0 && times !== undefined && hasTime(times, at)
}

/** The discounts on goods that hold now, for a member's bill or for a walk-in's. */
export const discountsFor = (shop: Shop, isMember: boolean, at: Date) =>
  activities(shop).filter(
    (activity): activity is DiscountActivity =>
      activity.ActType === 9 && (isMember || activity.Role === '1') && isInForce(activity, at)
  )

type Given = Ask<'Activity/SaveActivity'> | Ask<'Activitymall/SaveActivitymall'>

/** Saves a new activity, or another form of one that was not cancelled. */
function save(
  { at, operator }: Deed,
  list: Any[],
  { type: _type, checkAll: _all, isIndeterminate: _some, ...given }: Given
) {
  const ActName = given.ActName.trim()
  const known = given.Id ? byId(list, given.Id) : undefined
  if (!ActName) refuse('请填写活动名称!')
  if (known?.State === 2) refuse('活动已作废，不能修改')
  if (!given.OverTime && !(given.StartTime && given.StartTime.slice(0, 10) <= given.EndTime.slice(0, 10)))
    refuse('活动时间不正确')
  if (known) Object.assign(known, given, { ActName })
  else list.push({ ...given, ActName, Id: nextId(), CreateTime: timeText(at), MasterName: operator.MasterName } as Any)
}
export function saveActivity(deed: Deed, given: Ask<'Activity/SaveActivity'>) {
  const lines = JSON.parse(given.ActInfo) as { value1: number | string }[]
  if (lines.some(({ value1 }) => !(Number(value1) >= 0))) refuse('金额不正确')
  save(deed, activities(deed.shop), given)
}
export const saveMallActivity = (deed: Deed, given: Ask<'Activitymall/SaveActivitymall'>) =>
  save(deed, mallActivities(deed.shop), given)

const byId = <Each extends Any>(list: Each[], id: number) =>
  list.find(({ Id }) => Id === Number(id)) ?? refuse('活动不存在，请刷新')

export function cancelActivity(list: Any[], id: number) {
  const activity = byId(list, id)
  if (activity.State === 2) refuse('活动已作废')
  activity.State = 2
}

/** What still holds, or will, has to be cancelled first. */
export function deleteActivity(list: Any[], id: number, at: Date) {
  const activity = byId(list, id)
  if (statusOf(activity, at) < 2) refuse('活动还在进行')
  list.splice(list.indexOf(activity), 1)
}

const ways = { 6: 0, 7: 3, 8: 2 } as const satisfies Record<GiftActivity['ActType'], Coupon['GiveType']>

/**
 * Gives a member what the activities promise for something that was reached: each of their lines counts for itself.
 * `source` is the bill or the recharge. A coupon that may not be given, for its limits, is left out.
 */
export function giveFor(
  deed: Deed,
  kind: GiftActivity['ActType'],
  member: Member,
  source: number,
  isReached: (value: number) => boolean
) {
  const found = activities(deed.shop).filter(
    (activity): activity is GiftActivity => activity.ActType === kind && isInForce(activity, deed.at)
  )
  // used before the checkout was undone, they are not given a second time
  const kept = coupons(deed.shop).filter(
    coupon => coupon.source === source && coupon.GiveType === ways[kind] && coupon.StateType === 3
  )
  for (const { ActInfo } of found) {
    for (const { value1, value2, value3 } of JSON.parse(ActInfo) as GiftLine[]) {
      if (!isReached(Number(value1))) continue
      let count = Number(value2)
      for (const coupon of kept.filter(({ definition }) => definition.Id === Number(value3)).slice(0, count)) {
        kept.splice(kept.indexOf(coupon), 1)
        count--
      }
      if (!count) continue
      try {
        giveCoupon(deed, member, Number(value3), count, { GiveType: ways[kind], source })
      } catch (problem) {
        if (!(problem instanceof Refusal)) throw problem
      }
    }
  }
}

/** Takes back what an undone checkout or recharge has given, as far as it was not used. */
export function takeGiftsBack(deed: Deed, kind: GiftActivity['ActType'], source: number) {
  for (const coupon of coupons(deed.shop))
    if (coupon.source === source && coupon.GiveType === ways[kind] && coupon.StateType === 2) revokeCoupon(deed, coupon)
}

/** How many of these goods were sold from one day through another. */
export function soldBetween(shop: Shop, ids: readonly number[], first: string, last: string) {
  const days = daysThrough(shop, first, last)
  const sold = new Map(ids.map(id => [id, 0]))
  for (const { bill } of closingsIn(ledger(shop).closings, days)) {
    for (const { goods_id, quantity } of bill.lines.filter(counts))
      if (sold.has(goods_id)) sold.set(goods_id, sold.get(goods_id)! + quantity)
  }
  return [...sold].map(([Id, quantity]) => ({ Id, quantity }))
}
