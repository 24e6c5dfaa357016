import type { Envelope, Json } from './base'
import type { HourMark } from './hourMarks'
import type { Sent } from './switches'

/** How the time of a room is charged. */

/** 0 by the hour, 1 by a block of hours, 2 by listed sessions, 3 by the time of day. */
export type BillingKind = 0 | 1 | 2 | 3

/** Yuan; a text as it was typed. */
type Yuan = number | string

/** What an owner sets in a billing rule, as a new one begins. "The three numbers" are those of `remainders`. */
export const blankTerms = {
  name: '',
  /** A visit no longer than this costs `startbill_money`. */
  startbill_minute: 0,
  startbill_money: 0 as Yuan,
  billing_type: 0 as BillingKind,
  /** By the time of day: 0 a price for an hour, 1 for a block of hours, 2 for a step of minutes. */
  hour_segment_type: 0 as number | string,

  per_hour_money: 0 as Yuan,
  /** After the first hour: "0" by the minute, "1" by the three numbers. */
  overflow_hour_billing_type: '0',
  free_minute_overflow: 15,
  minute1_minute2: 30,
  minute2: 30,

  /** Hours of a block, and its price. */
  segment_hour: 4,
  segment_hour_money: 0 as Yuan,
  /** After the block: "0" by the minute at its own rate, "1" by the hour and the three numbers. */
  overflow_segment_billing_type: '0',
  overflow_segment_perhour_money: 0 as Yuan,
  segment_hour_free_minute_overflow: 15,
  segment_hour_minute1_minute2: 30,
  segment_hour_minute2: 30,
  /** One block, however long the visit. */
  no_overtime_fees_charged: false,

  /** What a later session costs: "0" its full price, "1" minutes, "2" hours and the three numbers. */
  cross_market_type: '1',
  /** "0": a visit, and time in a later session, is free up to so many minutes. */
  free_cross_market_minute_overflow_allmoney: 30,
  overflow_1_market_hour_money: 0 as Yuan,
  overflow_1_market_perhour_money: 0 as Yuan,
  market_hour_free_minute_overflow: 15,
  market_hour_minute1_minute2: 30,
  market_hour_minute2: 30,

  /** A price for an hour: "0" by the minute, "1" full hours and the three numbers. */
  hour_segment_cross_hour_type: 0 as number | string,
  hour_segment_cross_hour_free_minute_overflow: 15,
  hour_segment_cross_hour_minute1_minute2: 30,
  hour_segment_cross_hour_hour_minute2: 30,
  /** A price for a block: after it "0" by the minute at its rate, "1" `exceed_money` an hour and the three numbers. */
  hour_segment_market_cross_type: 0 as number | string,
  exceed_money: 0 as Yuan,
  hour_segment_market_hour_free_minute_overflow: 0,
  hour_segment_market_hour_minute1_minute2: 0,
  hour_segment_market_hour_minute2: 0,
  /** A price for a step: the first minutes have a price of their own, each. */
  hour_segment_overflow_minutes: 0,
  hour_segment_overflow_minutes_money: 0 as Yuan,

  open_service_Money: false,
  service_start_time: '0点' as HourMark,
  service_end_time: '9点' as HourMark,
  /** "0" by full steps of minutes, "1" by the hour and the three numbers. */
  open_serivce_type: '0',
  per_service_minutes: 10,
  per_serivce_minutes_money: 0 as Yuan,
  per_service_hour_money: 0 as Yuan,
  per_service_free_hour_minutes: 15,
  per_service_1_2_minutes: 30,
  per_service_overflow_2_minutes: 30,

  /** Room and service money count toward the least consumption. */
  open_min_phrase: false,
  /** Discounts hold for room and service money too. */
  open_billing_discount: false,
  /** After a change of table there is no new start charge. */
  open_trans_Phrase_immed: false
}

/** With what every rule carries and nobody edits. */
export const blankRule = {
  ...blankTerms,
  id: 0,
  Id: 0,
  showbarcode: '',
  openmaxmoney: false,
  maxmoney: 0,
  open_vip_Integral: false,
  open_coupon: false,
  isdeleted: 0,
  CompId: 0,
  ShopId: 0,
  smkd: false,

  // two periods of an older form
  market1_start: '0点' as HourMark,
  market1_end: '9点' as HourMark,
  market1_money: 0,
  market2_start: '9点' as HourMark,
  market2_end: '次日0点' as HourMark,
  market2_money: 0,
  hour_segment_hour1_start: '0点' as HourMark,
  hour_segment_hour1_end: '9点' as HourMark,
  hour_segment_hour1_money: 0,
  hour_segment_hour2_start: '' as HourMark,
  hour_segment_hour2_end: '次日0点' as HourMark,
  hour_segment_hour2_money: 0,
  hour_segment_market_hour1: 1,
  hour_segment_market_hour1_money: 0,
  hour_segment_market1_start: '0点' as HourMark,
  hour_segment_market1_end: '9点' as HourMark,
  hour_segment_market1_perhours: 4,
  hour_segment_market1_perhoursmoney: 0,
  hour_segment_market2_start: '0点' as HourMark,
  hour_segment_market2_end: '次日0点' as HourMark,
  hour_segment_market2_perhours: 4,
  hour_segment_market2_perhoursmoney: 0,
  hour_segment_minute1_start: '0点' as HourMark,
  hour_segment_minute1_end: '9点' as HourMark,
  hour_segment_minute1_perminutes: 5,
  hour_segment_minute1_perminutes_money: 0,
  hour_segment_minute2_start: '' as HourMark,
  hour_segment_minute2_end: '次日0点' as HourMark,
  hour_segment_minute2_perminutes: 5,
  hour_segment_minute2_perminutes_money: 0
}

type BlankRule = typeof blankRule
export interface BillingRule extends BlankRule {
  createtime?: string
}

/**
 * The three numbers of minutes by which each kind charges what is left of an hour: free up to the first, as the third
 * up to the second, as a full hour beyond it.
 */
export const remainders = {
  hourly: ['free_minute_overflow', 'minute1_minute2', 'minute2'],
  block: ['segment_hour_free_minute_overflow', 'segment_hour_minute1_minute2', 'segment_hour_minute2'],
  sessions: ['market_hour_free_minute_overflow', 'market_hour_minute1_minute2', 'market_hour_minute2'],
  periodsByHour: [
    'hour_segment_cross_hour_free_minute_overflow',
    'hour_segment_cross_hour_minute1_minute2',
    'hour_segment_cross_hour_hour_minute2'
  ],
  periodsByBlock: [
    'hour_segment_market_hour_free_minute_overflow',
    'hour_segment_market_hour_minute1_minute2',
    'hour_segment_market_hour_minute2'
  ],
  service: ['per_service_free_hour_minutes', 'per_service_1_2_minutes', 'per_service_overflow_2_minutes']
} as const satisfies Record<string, readonly (keyof BillingRule)[]>

/** A session, or a period of the day with its own price. Those of a rule follow each other and cover 24 hours. */
export interface BillingSegment {
  /** None in a row that was added by hand. */
  Id?: number
  name: string
  market1_start: HourMark
  market1_end: HourMark
  /** Of the whole session, an hour, a block or a step. */
  market1_money: Yuan
  /** Hours of a block, or minutes of a step. */
  segment_market1_per?: number
}

export interface BillingRuleName {
  Id: number
  Name: string
}

/** A tile of the settings page. */
interface SettingItem extends BillingRuleName {
  /** The second line of a room category. */
  Notes?: string
}

/** 1 billing rules, 2 hall seats, 3 private rooms, 4 other settings. */
export type SettingType = 1 | 2 | 3 | 4

/** A group of tiles on the settings page. */
export interface SettingGroup {
  titleName: string
  SettingType: SettingType
  /** An other setting has a fixed number as its `Id`. */
  DetailItems: SettingItem[]
}

export interface RulesEndpoints {
  /** 0 all groups, otherwise those of one `SettingType`. */
  'Setting/GetTypes': { ask: { type: number | string }; answer: Envelope<SettingGroup[]> }
  'Setting/GetBillRule': {
    ask: { id: number }
    answer: Envelope<{ data: Sent<BillingRule>; data2?: BillingSegment[] | null }>
  }
  'Setting/Save_Billing_Rule': {
    ask: { postdata: Json<BillingRule>; Packetsegmentlist: BillingSegment[] }
    answer: Envelope<null>
  }
  'Setting/GetDetailBillingRule': { ask: Record<string, never>; answer: Envelope<{ Id: number; name: string }[]> }
  'Setting/Del_Billing_Rule': { ask: { id: number }; answer: Envelope<null> }
}
