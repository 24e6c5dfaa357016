/*
 * Pins down how a stay at a table becomes money. A stretch of time, less its stops, is first
 * turned into a list of charged minutes; the room fee and the service fee are then worked out from
 * that list and a pricing rule. Most cases are table rows whose expected fee is written as a sum,
 * so that its parts can be followed. The last table checks which rules are turned down before they
 * can charge anything.
 */
import { describe, expect, it } from 'vitest'
import { blankRule, type BillingSegment } from '../../../contract'
import { chargedMinutes, durationText, roomFee, serviceFee } from './fees'
import { unchargeable, type Rule } from './rules'

/**
 * Minutes past 59 roll over into later hours and days, so a stay of 180 minutes from 23 ends at 2
 * the next day.
 */
const at = (minute: number, hour = 12) => new Date(2027, 0, 1, hour, minute)
const span = (from: number, to?: number) => ({ from: at(from), to: to === undefined ? undefined : at(to) })

// The result holds one entry for each charged minute, hence the check on its length. Overlapping
// stops are joined: 10 to 30 and 20 to 40 take away 30 of 50 minutes, not 40. Of a stop from 0 to
// 25, a stretch that starts at 20 loses only 5.
it.each([
  ['an open stretch runs until now', span(0), 50, [], 50],
  ['a pause does not count', span(0), 50, [span(10, 20)], 40],
  ['a hold inside a pause counts once', span(0), 50, [span(10, 30), span(20, 40)], 20],
  ['a pause that still runs stops the clock', span(0), 50, [span(30)], 30],
  ['what stood before or after is not its matter', span(20, 40), 50, [span(0, 25), span(45, 50)], 15],
  ['half a minute before a pause and half of one after it are one', span(0), 10, [span(0.5, 9.5)], 1]
])('%s', (_name, stretch, until, stops, minutes) =>
  expect(chargedMinutes(stretch, at(until), stops)).toHaveLength(minutes)
)

// 1565 minutes are 1440 for the day, 120 for two hours and 5 more.
it('a duration is told in its parts', () =>
  expect([durationText(0), durationText(1565)]).toEqual(['', '1天2小时5分钟']))

/**
 * Each case names only the fields it is about; the rest comes from the blank rule.
 */
const ruleOf = (given: Partial<Rule>): Rule => ({ ...blankRule, segments: [], ...given })
/** So many minutes from this hour on. */
const stay = (hour: number, minutes: number) => chargedMinutes({ from: at(0, hour) }, at(minutes, hour), [])

const segments = (length: number | undefined, ...rows: [start: string, end: string, money: number][]) =>
  rows.map(([market1_start, market1_end, market1_money]): BillingSegment => ({
    name: '',
    market1_start,
    market1_end,
    market1_money,
    segment_market1_per: length
  }))

describe('the room', () => {
  // At 60 an hour a minute costs 1, so past the first hour the fee equals the minutes.
  const hourly = { per_hour_money: 60 }
  // 100 for two hours is 50 an hour, so 150 minutes cost 100 and another 25 for the half hour
  // beyond the block.
  const block = { billing_type: 1, segment_hour: 2, segment_hour_money: 100 } as const
  // 9 to 13, 13 to 18, 18 to 9
  const sessions = {
    billing_type: 2,
    segments: segments(undefined, ['9点', '13点', 90], ['13点', '18点', 160], ['18点', '次日9点', 200])
  } as const
  // Type 1 charges later sessions by the minute, type 2 by the hour over all of them, type 0 at
  // their full price once more than 30 minutes are spent there. For type 2, 440 minutes from 12
  // leave 380 after 13: 6 hours 20, counted as 6.5.
  const byCrossing = (type: string) => ({
    ...sessions,
    cross_market_type: type,
    free_cross_market_minute_overflow_allmoney: 30,
    overflow_1_market_hour_money: 60,
    overflow_1_market_perhour_money: 40
  })
  // Type 0 prices by the hour, type 1 by blocks of so many hours, type 2 by steps of so many
  // minutes. The two periods together cover the whole day.
  const periods = (type: number, length?: number) => ({
    billing_type: 3 as const,
    hour_segment_type: type,
    segments: segments(length, ['8 点', '14 点', 30], ['14 点', '次日8 点', 60])
  })

  // Columns: name, rule, hour of arrival, minutes stayed, fee. Rounding differs between the modes:
  // an hourly remainder of up to 30 minutes counts as half an hour, while 61 minutes beyond a
  // period's block count as two full hours, 2 * 20.
  it.each<[string, Partial<Rule>, number, number, number]>([
    ['the first hour counts in full', hourly, 12, 1, 60],
    ['then by the minute', hourly, 12, 75, 75],
    ['or: up to 15 minutes free', { ...hourly, overflow_hour_billing_type: '1' }, 12, 75, 60],
    ['up to 30 as 30', { ...hourly, overflow_hour_billing_type: '1' }, 12, 90, 90],
    ['beyond them as an hour', { ...hourly, overflow_hour_billing_type: '1' }, 12, 91, 120],
    ['a short visit costs its own price', { ...hourly, startbill_minute: 10, startbill_money: '5' }, 12, 10, 5],
    ['a longer one the whole', { ...hourly, startbill_minute: 10, startbill_money: '5' }, 12, 11, 60],

    ['a begun block counts in full', block, 12, 1, 100],
    ['then by the minute at its rate', block, 12, 150, 125],
    [
      'or by the hour and what is left',
      { ...block, overflow_segment_billing_type: '1', overflow_segment_perhour_money: 40 },
      12,
      120 + 60 + 20,
      160
    ],
    ['or not at all', { ...block, no_overtime_fees_charged: true }, 12, 600, 100],

    ['no sessions, no charge', { billing_type: 2 }, 12, 90, 0],
    ['the opening session in full, the next by the minute', byCrossing('1'), 12, 90, 90 + 30],
    ['or by the hour, over all later ones together', byCrossing('2'), 12, 60 + 300 + 80, 90 + 40 * 6.5],
    ['a short visit is free', byCrossing('0'), 12, 29, 0],
    ['a session just entered is not charged', byCrossing('0'), 12, 90, 90],
    ['a while later it is', byCrossing('0'), 12, 91, 250],
    ['after midnight the evening goes on', byCrossing('0'), 23, 180, 200],

    ['each minute at the price of its time', periods(0), 13, 90, 30 + 30],
    ['or by the hour', { ...periods(0), hour_segment_cross_hour_type: 1 }, 13, 80, 30 + 30],
    ['a block in each period', periods(1, 2), 13, 61, 30 + 60],
    ['after it by the minute at its rate', periods(1, 2), 14, 180, 90],
    [
      'or by the hour',
      { ...periods(1, 2), hour_segment_market_cross_type: '1', exceed_money: 20 },
      14,
      120 + 61,
      60 + 40
    ],
    ['begun steps of minutes', periods(2, 10), 13, 71, 6 * 30 + 2 * 60],
    [
      'the first minutes at their own price',
      { ...periods(2, 10), hour_segment_overflow_minutes: 20, hour_segment_overflow_minutes_money: 1 },
      12,
      30,
      20 + 30
    ]
  ])('%s', (_name, rule, hour, minutes, fee) => expect(roomFee(ruleOf(rule), stay(hour, minutes))).toBe(fee))

  it('after a change of table the start charge may be left out', () => {
    // Five minutes lie within the ten of a short visit. After a move they cost 0, unless the flag
    // is set; then the first hour is charged in full.
    const start = { ...hourly, startbill_minute: 10 }
    const fees = [{}, { open_trans_Phrase_immed: true }].map(more =>
      roomFee(ruleOf({ ...start, ...more }), stay(12, 5), true)
    )
    expect(fees).toEqual([0, 60])
  })
})

// 79 minutes hold one full step of 50, so 5 is due and the begun step adds nothing. By the hour,
// 80 minutes count as one and a half at 20, which makes 30.
it.each<[string, Partial<Rule>, number, number, number]>([
  ['only in its own hours, by full steps', {}, 8, 79, 5],
  ['or by the hour and what is left', { open_serivce_type: '1', service_end_time: '次日9点' }, 8, 80, 30],
  ['none without the switch', { open_service_Money: false }, 8, 60, 0]
])('service: %s', (_name, given, hour, minutes, fee) => {
  const service = { open_service_Money: true, per_service_minutes: 50, per_serivce_minutes_money: 5 }
  expect(serviceFee(ruleOf({ ...service, per_service_hour_money: 20, ...given }), stay(hour, minutes))).toBe(fee)
})

// No reason means that the rule can be used. Prices may be texts as long as they read as numbers,
// and a session rule without sessions passes, in line with the fee of 0 expected for it above. A
// length of 0 is refused for blocks, periods and service alike.
it.each<[Partial<Rule>, string | undefined]>([
  [{}, undefined],
  [{ per_hour_money: '12.5' }, undefined],
  [{ per_hour_money: '三十' }, '每小时的单价不是有效的金额'],
  [{ billing_type: 1, segment_hour: 0 }, '包段的时长不能为0小时'],
  [{ billing_type: 2 }, undefined],
  [{ billing_type: 3, hour_segment_type: '2', segments: segments(0, ['1点', '次日1点', 5]) }, '时段的计费长度不能为0'],
  [{ open_service_Money: true, per_service_minutes: 0 }, '服务费的计费长度不能为0分钟'],
  [{ open_service_Money: true, service_start_time: '20点' }, '服务费时段的结束必须晚于开始']
])('a rule with %j: %s', (rule, reason) => expect(unchargeable(ruleOf(rule))).toBe(reason))
