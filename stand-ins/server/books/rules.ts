/*
 * Describes billing rules, makes the seven that a shop starts with, and tells why a rule can't be
 * charged by. A rule is a blank one with its own values laid over it, and periods() links each
 * period's end to the next one's start, the last ending on the next day. unchargeable returns the
 * first problem as a message, or undefined if there is none: amounts first, then lengths and
 * hours, and the service charge last.
 */
import { blankRule, hourOf, type BillingRule, type BillingSegment } from '../../../contract'

/** A billing rule with its sessions or periods. */
export interface Rule extends BillingRule {
  segments: BillingSegment[]
}

/**
 * `more` is spread last and so overrides the blank values and the empty list. Each call makes a
 * new list, so rules don't share their periods.
 */
const rule = (Id: number, name: string, more: Partial<Rule>): Rule => ({
  ...blankRule,
  id: Id,
  Id,
  name,
  createtime: '2026-03-01 09:00:00',
  segments: [],
  ...more
})

/** Periods that follow each other and end where the first begins. */
const periods = (word: string, ...list: [start: string, money: number][]) =>
  list.map(([market1_start, market1_money], index): BillingSegment => ({
    Id: index + 1,
    name: `${word}${index + 1}`,
    market1_start,
    market1_end: list[index + 1]?.[0] ?? `次日${list[0]![0]}`,
    market1_money
  }))

/**
 * Type '1' charges service by the hour, so each rule that spreads this also sets
 * per_service_hour_money.
 */
const allDay = { open_service_Money: true, service_end_time: '次日0点', open_serivce_type: '1' }

/** The rules that a shop begins with: at least one of each kind. */
export const firstRules = () => [
  rule(1, '散座不计时', {}),
  rule(2, '散座小时计费', { per_hour_money: 20, overflow_hour_billing_type: '1' }),
  rule(3, '包间小时计费', {
    per_hour_money: 60,
    overflow_hour_billing_type: '1',
    free_minute_overflow: 5,
    minute1_minute2: 15,
    minute2: 15,
    ...allDay,
    per_service_hour_money: 15,
    open_billing_discount: true
  }),
  rule(4, '包间四小时包段', {
    billing_type: 1,
    segment_hour_money: 168,
    overflow_segment_billing_type: '1',
    overflow_segment_perhour_money: 48,
    open_min_phrase: true,
    open_billing_discount: true
  }),
  rule(5, '贵宾包间', {
    per_hour_money: 128,
    overflow_hour_billing_type: '1',
    free_minute_overflow: 0,
    ...allDay,
    per_service_hour_money: 80,
    open_billing_discount: true
  }),
  rule(6, '包间包场', {
    billing_type: 2,
    segments: periods('场次', ['9点', 98], ['13点', 168], ['18点', 238]),
    overflow_1_market_hour_money: 48
  }),
  rule(7, '散座分时段', {
    billing_type: 3,
    segments: periods('时段', ['8点', 12], ['14点', 20], ['22点', 30])
  })
]

/**
 * Blank text and null would turn into 0 as numbers, so they are ruled out first. A real 0 is a
 * valid amount, while text that is no number fails the comparison.
 */
const isAmount = (value: unknown) => String(value ?? '').trim() !== '' && Number(value) >= 0

/** Why nobody could charge by the rule, if so. */
export function unchargeable({ segments, ...rule }: Rule): string | undefined {
  const { billing_type: kind, open_serivce_type: service } = rule
  // Stays undefined for the other kinds, which switches off the checks that depend on it.
  const periodKind = kind === 3 ? Number(rule.hour_segment_type) : undefined
  // The first entry tells whether the rule uses the amount at all. With billing_type 1 an empty
  // per_hour_money is passed over, but an empty segment_hour_money is reported. Prices of periods
  // are checked whatever the kind.
  const prices: [used: boolean, name: string, value: unknown][] = [
    [true, '开单后的起步金额', rule.startbill_money],
    [kind === 0, '每小时的单价', rule.per_hour_money],
    [kind === 1, '包段的价格', rule.segment_hour_money],
    [kind === 1, '超出包段后每小时的单价', rule.overflow_segment_perhour_money],
    [kind === 2, '跨场后每小时的单价', rule.overflow_1_market_hour_money],
    [kind === 2, '跨场后每小时的单价', rule.overflow_1_market_perhour_money],
    [periodKind === 1, '超出包段后每小时的单价', rule.exceed_money],
    [periodKind === 2, '前几分钟的单价', rule.hour_segment_overflow_minutes_money],
    ...segments.map(({ name, market1_money }) => [true, `${name}的价格`, market1_money] as [boolean, string, unknown]),
    [rule.open_service_Money && service === '0', '服务费的金额', rule.per_serivce_minutes_money],
    [rule.open_service_Money && service !== '0', '服务费每小时的单价', rule.per_service_hour_money]
  ]
  const wrong = prices.find(([used, , value]) => used && !isAmount(value))
  if (wrong) return `${wrong[1]}不是有效的金额`

  // Written as "not above 0" so that a missing value or NaN is refused too; `<= 0` would let both
  // through.
  if (kind === 1 && !(rule.segment_hour > 0)) return '包段的时长不能为0小时'
  if (periodKind && segments.some(({ segment_market1_per: length }) => !(Number(length) > 0)))
    return '时段的计费长度不能为0'
  // An empty list passes the check above, as `some` finds nothing in it, so it needs this one of
  // its own.
  if (kind === 3 && !segments.length) return '请设置时段'
  // Periods past midnight rely on the 次日 in their end: 18点 to 次日9点 has to count as going forward.
  if (segments.some(each => !(hourOf(each.market1_end) > hourOf(each.market1_start)))) return '时段的结束必须晚于开始'

  // Without a service charge its lengths and hours don't matter, and the rule is fine as it is.
  if (!rule.open_service_Money) return
  if (service === '0' && !(rule.per_service_minutes > 0)) return '服务费的计费长度不能为0分钟'
  if (!(hourOf(rule.service_end_time) > hourOf(rule.service_start_time))) return '服务费时段的结束必须晚于开始'
}
