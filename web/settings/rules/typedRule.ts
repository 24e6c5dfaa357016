import {
  blankRule,
  blankTerms,
  received,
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
