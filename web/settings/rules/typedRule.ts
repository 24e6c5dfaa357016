import {
  blankRule,
  blankTerms,
  received,
  remainders,
  type BillingKind,
  type BillingRule,
  type BillingSegment,
  type Result
} from '../../../contract'
import { shownText } from '../../core/text'
import { emptyAsStored } from '../emptyFields'
import { firstRows, type ChainKind } from './chain'
import { describe, serviceHours } from './descriptions'

/** A rule with its sessions or periods, as the server keeps them. */
export interface StoredRule {
  rule: BillingRule
  segments: BillingSegment[]
}

export const newRule: StoredRule = { rule: blankRule, segments: [] }

type Loaded = Result<'Setting/GetBillRule'>
export const storedRule = ({ data, data2 }: Loaded): StoredRule => ({ rule: received(data), segments: data2 ?? [] })

/** Every kind that has rows keeps its own while the rule is edited. */
export const chains = {
  Packetsegmentlist: { word: '场次' },
  Timesegmentbilling: { word: '时段' },
  Timesegmentpacketsegmentaccounting: { word: '时段', hasLength: true },
  Timesegmentminutes: { word: '时段', hasLength: true }
} as const satisfies Record<string, ChainKind>

type ChainName = keyof typeof chains
type Terms = typeof blankTerms
export type TypedRule = Terms & Record<ChainName, BillingSegment[]>

/** The rows that a rule is charged by, if it has any. */
function chainOf({ billing_type, hour_segment_type }: Terms): ChainName | undefined {
  if (Number(billing_type) === 2) return 'Packetsegmentlist'
  if (Number(billing_type) !== 3) return
  const byLength = ['Timesegmentbilling', 'Timesegmentpacketsegmentaccounting'] as const
  return byLength[Number(hour_segment_type)] ?? 'Timesegmentminutes'
}

type Range = keyof typeof remainders

/** The three numbers by which what is left of an hour is charged, if it is charged by any. */
export function rangeOf(rule: Terms): Range | undefined {
  const byHour = Number(rule.hour_segment_type) === 0
  const ranges: [isChosen: boolean, range: Range][] = [
    [rule.overflow_hour_billing_type === '1', 'hourly'],
    [rule.overflow_segment_billing_type === '1', 'block'],
    [rule.cross_market_type === '2', 'sessions'],
    byHour
      ? [rule.hour_segment_cross_hour_type === '1', 'periodsByHour']
      : [Number(rule.hour_segment_type) === 1 && rule.hour_segment_market_cross_type === '1', 'periodsByBlock']
  ]
  const own = ranges[rule.billing_type]
  return own?.[0] ? own[1] : undefined
}

/** Why a rule can't be charged by its numbers; of those that it doesn't use any may stand there. */
export function wrongRange(rule: Terms) {
  const service = rule.open_service_Money && rule.open_serivce_type === '1' ? 'service' : undefined
  for (const range of [rangeOf(rule), service] as const) {
    if (!range) continue
    const [free, most] = remainders[range].map(field => Number(rule[field]))
    if (free! > most!)
      return {
        box: `${range === 'service' ? '服务费' : ''}免费的分钟数`,
        text: `${range === 'service' ? '服务费' : '房费'}免费的分钟数（${free}）不能大于按零头计费的分钟数（${most}）`
      }
  }
}

/** Choices are texts here; the server has also sent numbers. */
const choices = [
  'overflow_hour_billing_type',
  'overflow_segment_billing_type',
  'cross_market_type',
  'hour_segment_type',
  'hour_segment_cross_hour_type',
  'hour_segment_market_cross_type',
  'open_serivce_type'
] as const

/** What can be typed: no more, or what the server adds to a saved rule would look like another desk's change. */
const termsOf = (rule: Terms) =>
  Object.fromEntries(Object.keys(blankTerms).map(field => [field, rule[field as keyof Terms] ?? ''])) as Terms

export function ruleTyped({ rule, segments }: StoredRule): TypedRule {
  const names = Object.keys(chains) as ChainName[]
  const rows = Object.fromEntries(names.map(name => [name, firstRows(chains[name])])) as Record<
    ChainName,
    BillingSegment[]
  >
  const own = rule.Id ? chainOf(rule) : undefined
  if (own) rows[own] = segments
  return {
    ...termsOf(rule),
    name: shownText(rule.name),
    ...Object.fromEntries(choices.map(field => [field, shownText(rule[field])])),
    billing_type: Number(rule.billing_type) as BillingKind,
    ...rows
  }
}

/** What the server keeps: the whole rule with what nobody edits here, and the rows of its own kind. */
export function ruleToSave(typed: TypedRule, stored: StoredRule) {
  const { rule } = stored
  const own = chainOf(typed)
  return {
    postdata: JSON.stringify({
      ...rule,
      ...emptyAsStored(termsOf(typed), rule),
      ...(typed.open_service_Money && serviceHours(typed)),
      // a stored rule carries its descriptions
      ...(rule.Id && describe(stored)),
      market2_start: rule.market1_end,
      hour_segment_hour2_start: rule.hour_segment_hour1_end,
      hour_segment_market2_start: rule.hour_segment_market1_end
    }),
    Packetsegmentlist: own ? typed[own] : []
  }
}
