/*
 * Turns a stored rule into three texts: how it charges, what happens beyond the full unit, and its
 * service fee. Missing numbers are first replaced by 0 in a copy, then the billing type picks one
 * of four functions that return the first two texts as a pair. They share the wording for leftover
 * minutes and the list of rows. Choices are compared through Number, since they may arrive as text
 * or as number.
 */
import { blankTerms, remainders, type BillingRule, type BillingSegment } from '../../../contract'

/*
 * A rule in plain words. Values stand as the server sent them: no rounding, no fixed decimals.
 */

interface Described {
  rule: BillingRule
  segments: readonly BillingSegment[]
}

/** How what is left of an hour is charged. */
function remainder(rule: BillingRule, numbers: keyof typeof remainders) {
  // The order of the three fields matters: free up to, counted up to, counted as. With 15, 30 and
  // 30, the first 15 minutes are free, more than 15 up to 30 count as 30, and anything above 30
  // counts as a full hour.
  const [free, most, as] = remainders[numbers].map(field => rule[field])
  return `${free}分钟之内免费;超过${free}分钟至${most}分钟，按${as}分钟计费;\n超过${most}分钟，按60分钟计算;`
}

const rows = (segments: readonly BillingSegment[], price: (segment: BillingSegment) => string) =>
  segments
    .map((segment, index) => `场次${index + 1}：${segment.market1_start}至${segment.market1_end},${price(segment)}元\n`)
    .join('')

/** How the kind charges, and what it does with the time beyond. */
type Texts = [kind: string, beyond: string]

function hourly(rule: BillingRule): Texts {
  return [
    `按小时计费，每小时${rule.per_hour_money}元。未满1小时按1小时收`,
    Number(rule.overflow_hour_billing_type) === 0
      ? '超出1小时后，零头每分钟按（每小时单价÷60）计。换到下一条规则后，这段零头只按本段自己的分钟算'
      : `超出1小时后，零头按分钟区间计。\n${remainder(rule, 'hourly')}`
  ]
}

function block(rule: BillingRule): Texts {
  // Settled before the return because the note on waived overtime is added after it and doesn't
  // replace it.
  const beyond =
    Number(rule.overflow_segment_billing_type) === 0
      ? '超出后，超出的分钟按（这一段的单价÷这一段的总分钟）摊'
      : `超出后，满的小时按每小时${rule.overflow_segment_perhour_money}元计，不满1小时的零头按分钟区间计。\n${remainder(rule, 'block')}`
  return [
    `按包段计费，每${rule.segment_hour}小时${rule.segment_hour_money}元。未满一段仍收整段`,
    rule.no_overtime_fees_charged ? `${beyond}\n已勾选不收超时费：只收一段房费，超时费为0。服务费另算` : beyond
  ]
}

function sessions(rule: BillingRule, segments: readonly BillingSegment[]): Texts {
  const list = segments.length ? rows(segments, ({ market1_money }) => `${market1_money}`) : '当前没有场次。\n'
  // Types 0 and 1 pick a text by position. Any other number finds nothing in the list and falls
  // through to the text with leftover minutes, so a third entry here would take over type 2.
  const beyond = [
    `整段消费不足${rule.free_cross_market_minute_overflow_allmoney}分钟，房费为0。达到之后，已经进入的场次要等该场开始时间距离现在超过这几分钟，才收这一场的全额。刚跨进下一场、还没超过，下一场不加`,
    `开单所在的场次收全额。后面跨到的场次，按每小时${rule.overflow_1_market_hour_money}元摊到每分钟（每分钟=每小时单价÷60）`
  ][Number(rule.cross_market_type)]
  return [
    `按包场计费。只按下面列出的场次收费，没有场次时房费为0。\n${list}`,
    beyond ??
      `开单所在的场次收全额。后面跨到的场次，满小时按每小时${rule.overflow_1_market_perhour_money}元计。不满1小时的零头合在一起，按分钟区间计。\n${remainder(rule, 'sessions')}`
  ]
}

function periods(rule: BillingRule, segments: readonly BillingSegment[]): Texts {
  const told = (name: string, price: (segment: BillingSegment) => string) =>
    `按分时段计费,${name}\n${rows(segments, price)}`
  // Gives length, unit and price without the currency, which the row list appends: 10 minutes at
  // 12.50 gives 每10分钟12.50 and then 元.
  const perLength = (unit: string) => (segment: BillingSegment) =>
    `每${segment.segment_market1_per}${unit}${segment.market1_money}`
  // 0 is by the hour and 1 by blocks; whatever remains is told as steps of minutes.
  if (Number(rule.hour_segment_type) === 0)
    return [
      told('分时段按小时计费', ({ market1_money }) => `每小时${market1_money}`),
      Number(rule.hour_segment_cross_hour_type) === 0
        ? '这一时段里的每一分钟，都按（这一时段的每小时单价÷60）计。不满1小时也按分钟，不按整小时'
        : `这一时段里，满小时按每小时单价。不满1小时的零头按分钟区间计\n${remainder(rule, 'periodsByHour')}`
    ]
  if (Number(rule.hour_segment_type) === 1)
    return [
      told('分时段按包段计费', perLength('小时')),
      Number(rule.hour_segment_market_cross_type) === 0
        ? '这一时段里，未满一段仍收整段。超出的分钟按（包段价÷这一段的总分钟）摊'
        : `这一时段里，未满一段仍收整段。超出后，满小时按每小时单价，不满1小时的零头按分钟区间计\n${remainder(rule, 'periodsByBlock')}`
    ]
  // An empty text also becomes 0 here, and 0 means that no first minutes have a price of their
  // own.
  const first = Number(rule.hour_segment_overflow_minutes)
  return [
    told('分时段按分钟计费', perLength('分钟')),
    first > 0
      ? `前${first}分钟，每分钟${rule.hour_segment_overflow_minutes_money}元。超过的部分才按上面的分钟段单价计`
      : '全部分钟都按上面的分钟段单价计'
  ]
}

/** The hours of the service fee; where a rule has none, those of a new one stand in. */
export const serviceHours = ({ service_start_time: start, service_end_time: end }: typeof blankTerms) => ({
  service_start_time: start || blankTerms.service_start_time,
  service_end_time: end || blankTerms.service_end_time
})

function service(rule: BillingRule) {
  // Only the boolean true yields a text; for any other value the fee is an empty string.
  if (rule.open_service_Money !== true) return ''
  const price =
    Number(rule.open_serivce_type) === 0
      ? `每满${rule.per_service_minutes}分钟收${rule.per_serivce_minutes_money}元，不满这段的零头不收\n`
      : `每小时${rule.per_service_hour_money}元。不满1小时：${remainder(rule, 'service')}`
  // Hours that were missing have become 0 by now. That is falsy, so the default hours replace
  // them, while a typed 0点 is a non-empty text and stays.
  const { service_start_time, service_end_time } = serviceHours(rule)
  return `只计算落在${service_start_time}至${service_end_time}里的分钟，时段外不收。\n${price}`
}

/** Prices and minutes that nobody has set are stored as nothing, and count as 0. */
const counted = ({ rule, segments }: Described) => ({
  rule: {
    ...rule,
    ...Object.fromEntries(Object.keys(blankTerms).map(field => [field, rule[field as keyof BillingRule] ?? 0]))
  },
  segments: segments.map(segment => ({ ...segment, market1_money: segment.market1_money ?? 0 }))
})

/** How a rule charges, what comes beyond, and its service fee, under the names by which they travel with it. */
export function describe(stored: Described) {
  const { rule, segments } = counted(stored)
  // The order of the functions is the numbering of the billing types, 0 to 3. An unknown type
  // gives two empty texts, and the first description then holds just the opening sentence.
  const [kind, overjfdesc] = [hourly, block, sessions, periods][rule.billing_type]?.(rule, segments) ?? ['', '']
  const start = `开单后${rule.startbill_minute}分钟内按${rule.startbill_money}元。超过后才按下面计算。`
  return { jfdesc: `${start}\n${kind}`, overjfdesc, fwf: service(rule) }
}
