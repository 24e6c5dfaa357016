import type { ActionResult, Envelope, Json, PageIndexRows, PageRows, PageRowsQuery } from './base'
import type { CodedGoods, GoodsActivity, GoodsAsked, GoodsItem } from './goods'
import type { MemberLevel } from './levels'
import type { CouponKind } from './members'

/** Activities, which lower the price of goods or give coupons away, and the definitions of those coupons. */

/** 6 consumption, 7 registration and 8 recharge give coupons; 9 lowers the price of goods. */
type ActivityKind = 6 | 7 | 8 | 9
/** 0 in force, 1 switched off, 2 cancelled. */
export type ActivityState = 0 | 1 | 2
/** The tabs of the activities with goods: 0 running, 1 not begun, 2 cancelled, 3 ended. The shop's clock decides. */
export type GoodsActivityStatus = 0 | 1 | 2 | 3

/** From the first day through the last, while `OverTime` is 0. */
export interface Validity {
  /** 1: for ever. */
  OverTime: 0 | 1
  StartTime: string
  EndTime: string
}

/** A part of the amount that is given back as coupons. No editor changes it. */
export interface PercentGift {
  /** Percent. */
  Bili: number
  /** Number of coupons. */
  CoupCount: string
}

/** A line of a gift: what has to be reached, how many coupons that gives, and which. */
export interface GiftLine {
  /** An amount in yuan, as it was typed, or the id of a member level. */
  value1: number | string
  value2: number
  /** Id of the coupon's definition. */
  value3: number | ''
}

interface Activity extends Validity {
  Id: number
  ActName: string
  /** "0" members only, "1" everybody. */
  Role: '0' | '1'
  Online: 0 | 1
  Offline: 0 | 1
  State: ActivityState
  /** Of goods: 0 tenths of the price, 1 an amount off. Of gifts: 0 `Coups`, 1 the lines of `ActInfo`. */
  Sendway: number
  Coups: Json<PercentGift>
  CreateTime: string
}

/** An activity of the shop, whose rules are texts; the mall's has plain fields. */
interface ActivityRecord extends Activity {
  ActTime: Json<StoredTime[]>
  MasterName: string
}

export interface GiftActivity extends ActivityRecord {
  ActType: Exclude<ActivityKind, 9>
  ActInfo: Json<GiftLine[]>
}

/** What the desk reads of it is `GoodsActivity`. */
export interface DiscountActivity extends ActivityRecord, GoodsActivity {
  ActType: 9
}

/** What an activity of the mall has in place of `ActTime`. */
interface FlatTimes {
  ActTime1: boolean
  Start1: number
  End1: number
  ActTime2: boolean
  Start2: number
  End2: number
  ActTime3: false
  /** Both hold the weekdays. */
  Start3: string
  End3: string
}

export interface MallActivityRecord extends Activity, FlatTimes {
  ActType: 9
  /** What `value1` to `value3` are elsewhere. "true" in the last two: all goods. */
  ActInfo1: number | string
  ActInfo2: string
  ActInfo3: string
}

/** What editors send beside the record; it means nothing. */
interface Working {
  type: []
  checkAll: boolean
  isIndeterminate: boolean
  checkedWeek?: []
}
type ToSave<Record> = Omit<Record, 'CreateTime' | 'MasterName'> & Working

/** Days of the month (1 to 31) or hours (0 to 23), the last one included. They count only while they are on. */
export interface TimeRange {
  isOn: boolean
  start: number
  end: number
}

/** When an activity holds between its first and its last day. */
export interface TimeRule {
  days: TimeRange
  hours: TimeRange
  /** 1 Monday to 7 Sunday, in their order. */
  weekdays: number[]
}

interface StoredTime {
  timeType: boolean
  start: number | string
  end: number
}

const stored = ({ isOn, start, end }: TimeRange): StoredTime =>
  isOn ? { timeType: true, start, end } : { timeType: false, start: 0, end: 0 }

const range = (isOn: boolean, start: unknown, end: unknown, least: number): TimeRange =>
  isOn ? { isOn, start: Number(start), end: Number(end) } : { isOn, start: least, end: least }

const written = (weekdays: readonly number[]) => [...weekdays].sort((one, other) => one - other).join(',')
const weekdaysIn = (text: unknown) =>
  String(text ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number)

export const noTimes = (): TimeRule => ({ days: range(false, 0, 0, 1), hours: range(false, 0, 0, 0), weekdays: [] })

/** The text of `ActTime`: days, hours, weekdays. */
export const writeTimes = ({ days, hours, weekdays }: TimeRule): Json<StoredTime[]> =>
  JSON.stringify([stored(days), stored(hours), { timeType: false, start: written(weekdays), end: 0 }])

/** Nothing where the text can't be read. */
export function readTimes(text: Json<StoredTime[]>): TimeRule | undefined {
  try {
    const [days, hours, weekdays] = JSON.parse(text) as [StoredTime, StoredTime, StoredTime]
    return {
      days: range(days.timeType, days.start, days.end, 1),
      hours: range(hours.timeType, hours.start, hours.end, 0),
      weekdays: weekdaysIn(weekdays.start)
    }
  } catch {
    return undefined
  }
}

export function flatTimes({ days, hours, weekdays }: TimeRule): FlatTimes {
  const [first, second, third] = [stored(days), stored(hours), written(weekdays)]
  return {
    ActTime1: first.timeType,
    Start1: Number(first.start),
    End1: first.end,
    ActTime2: second.timeType,
    Start2: Number(second.start),
    End2: second.end,
    ActTime3: false,
    Start3: third,
    End3: third
  }
}

/** The server writes its switches as texts as well. */
const isOn = (value: unknown) => String(value).toLowerCase() === 'true'

export const timesOfFlat = (record: FlatTimes): TimeRule => ({
  days: range(isOn(record.ActTime1), record.Start1, record.End1, 1),
  hours: range(isOn(record.ActTime2), record.Start2, record.End2, 0),
  weekdays: weekdaysIn(record.Start3)
})

/** 1 for ever, 2 between two dates, 3 some days from its issue on. */
export type CouponValidityType = 1 | 2 | 3

/** A kind of coupon that the shop gives away. */
export interface CouponDefinition {
  Id: number
  /** Its own code, by which the coupons that were issued of it are found. */
  BillCode: string
  CouponName: string
  CouponType: CouponKind
  /** An amount in yuan, or three factors for goods, room and service ("0.8,0.9,1"). */
  CouponValue: number | string
  /** How many may be issued in all; 0 or less for no limit. */
  cPreNum: number
  cIssuedNum: number
  cUsedNum: number
  /** The least consumption. */
  DownMoney: number
  ValidityType: CouponValidityType
  PassTimeStart: string | null
  PassTimeEnd: string | null
  /** Valid from this day on, counted from its issue, and for so many days. */
  PassTimeStartDay: number
  PassTimeDay: number
  /** 1 Monday to 7 Sunday, in any order. */
  Weeks: Json<number[]>
  /** 3: given on the member's birthday; 1: not. */
  IsUseOnline: number
  /** How many one person may use in a day, get in a day, and get in all; 0 or null for no limit. */
  PeopleDayUse: number | null
  PeopleDayGet: number | null
  PeopleGet: number | null
  /** 1 or missing: issuing; otherwise paused. */
  Status?: number
  /** 14 digits. */
  CreateTime: string
  /** 0: only its holder may use it. */
  IsMaster: number
  /** 1: bought online, otherwise claimed. */
  OnlineGetCoupType: number
  /** The only shop where it can be used; empty for all. */
  ShopName: string
}

/** What was sold of an activity's goods: the goods themselves in `dt`, their numbers in `ds2`. */
interface Sales {
  ask: { page: 1; rows: 10; value3: string; ids: number; st: string; et: string }
  answer: Envelope<{
    dt: GoodsItem[]
    ds: { ds: { Column1: number }[]; ds1: unknown[]; ds2: { Id: number; quantity: number }[] }
  }>
}

type Page<Row> = Envelope<PageIndexRows<Row>>
type GoodsPageQuery = PageRowsQuery & { State: GoodsActivityStatus; ActType: 9 }

export interface MarketingEndpoints {
  'Activity/GetActivityList': {
    ask: PageRowsQuery & { State: ActivityState; ActType: GiftActivity['ActType'] }
    answer: Page<GiftActivity>
  }
  'Activity/GetActivityListForGoods': { ask: GoodsPageQuery; answer: Page<DiscountActivity> }
  'Activity/SaveActivity': { ask: ToSave<GiftActivity> | ToSave<DiscountActivity>; answer: Envelope<ActionResult> }
  'Activity/CancelActivity': { ask: { id: number }; answer: Envelope<null> }
  'Activity/DelActivity': { ask: { id: number }; answer: Envelope<ActionResult> }
  /** The goods whose ids are joined in `id`. */
  'Activity/GetActivityGoodsList': { ask: { id: string }; answer: Envelope<{ data: GoodsItem[] }> }
  'Activity/GetActivitySaleGoods': Sales
  /** The coupons whose ids are joined in `id`. */
  'Activity/GetActivityCoupon': {
    ask: { id: string }
    answer: Envelope<{ data: Pick<CouponDefinition, 'Id' | 'CouponName' | 'CouponValue'>[] }>
  }
  'MemLevel/GetMemberLevel': { ask: void; answer: Envelope<MemberLevel[]> }

  'Activitymall/GetActivityListForGoodsmall': { ask: GoodsPageQuery; answer: Page<MallActivityRecord> }
  'Activitymall/SaveActivitymall': { ask: ToSave<MallActivityRecord>; answer: Envelope<null> }
  'Activitymall/CancelActivitymall': { ask: { id: number }; answer: Envelope<null> }
  'Activitymall/DelActivitymall': { ask: { id: number }; answer: Envelope<ActionResult> }
  'Activitymall/GetActivityGoodsListmall': { ask: { id: string }; answer: Envelope<GoodsItem[]> }
  'Activitymall/GetActivitySaleGoodsmall': Sales

  /** Goods of the shop, whether or not any are left. */
  'GoodsList/GetGoodsList': { ask: GoodsAsked; answer: Envelope<PageRows<CodedGoods>> }
}
