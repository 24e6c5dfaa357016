/*
 * Follows a rule from its stored form to what is typed and back to what is sent. Most cases type a
 * stored rule, change a few fields and save it against the same stored rule, because saving needs
 * both: the typed values, and the original for whatever the editor doesn't know. The remaining
 * cases check how choices are normalized and when the free minutes are refused.
 */
import { expect, it } from 'vitest'
import { blankRule, type BillingRule } from '../../../contract'
import { textOf } from '../../shared/form/wrong'
import { newRule, ruleToSave, ruleTyped, wrongRange, type StoredRule } from './typedRule'

/**
 * The rule travels as JSON text, so it is parsed again here; the rows travel beside it.
 */
const sent = (typed: ReturnType<typeof ruleTyped>, stored: StoredRule) => {
  const { postdata, Packetsegmentlist } = ruleToSave(typed, stored)
  return { rule: JSON.parse(postdata) as BillingRule, rows: Packetsegmentlist }
}

it('a new rule goes out with its defaults, and without rows that its kind does not have', () => {
  const { rule, rows } = sent({ ...ruleTyped(newRule), name: '新规则' }, newRule)
  expect(rule).toMatchObject({
    Id: 0,
    name: '新规则',
    billing_type: 0,
    minute2: 30,
    hour_segment_market_hour_minute2: 0,
    market2_start: '9点',
    hour_segment_minute2_start: ''
  })
  // The typed rule also holds four lists of rows. None of them may end up among the fields of the
  // rule.
  expect(Object.keys(rule).sort()).toEqual(Object.keys(blankRule).sort())
  expect(rows).toEqual([])
})

// The names still have their colon and the prices are empty, since these are the untouched first
// rows. A length of 4 is expected just for the two kinds charged by length; for the others the
// field must be absent.
it.each([
  [2, '0', '场次1:', undefined],
  [3, '0', '时段1:', undefined],
  [3, '1', '时段1:', 4],
  [3, '2', '时段1:', 4]
] as const)('kind %i, %s sends its own rows', (billing_type, hour_segment_type, name, segment_market1_per) => {
  const { rows } = sent({ ...ruleTyped(newRule), billing_type, hour_segment_type }, newRule)
  expect(rows[0]).toMatchObject({ name, market1_start: '1点', market1_end: '7点', market1_money: '' })
  expect(rows[0]!.segment_market1_per).toBe(segment_market1_per)
})

it('a stored rule keeps what nobody edits here, and carries its descriptions as they were', () => {
  const rule = { ...blankRule, Id: 8, id: 8, billing_type: 2 as const, smkd: true, market1_end: '11点', unknown: 'x' }
  const stored = { rule, segments: [] }
  // The kind changes from sessions to blocks, yet the descriptions are made from the stored rule.
  // That is why the text still speaks of missing sessions, while no rows are sent for the new
  // kind.
  const changed = sent({ ...ruleTyped(stored), billing_type: 1, segment_hour_money: '88' }, stored)
  expect(changed.rule).toMatchObject({
    Id: 8,
    smkd: true,
    unknown: 'x',
    market2_start: '11点',
    segment_hour_money: '88',
    jfdesc: expect.stringContaining('当前没有场次') as string
  })
  expect(changed.rows).toEqual([])
})

it('a rule whose save was not answered reads as it was typed, whatever the server knows of it', () => {
  const stored = { rule: { ...blankRule, Id: 8, id: 8, market1_end: '11点' }, segments: [] }
  const typed = { ...ruleTyped(stored), per_hour_money: '25' }
  const { rule, rows } = sent(typed, stored)
  // The creation time and the descriptions are extra fields here. Reading picks out just the
  // editable ones, so both sides come out equal; if the extras were let through, this would fail.
  expect(ruleTyped({ rule: { ...rule, createtime: '2027-01-01 09:00:00' }, segments: rows })).toEqual(typed)
})

it('what was empty is shown empty and goes back as it was', () => {
  // Null is what the server holds, and an empty text is what the editor shows for it. An untouched
  // empty field has to return to null, or saving a new name would change these too.
  const empty = { cross_market_type: null, per_hour_money: null, service_start_time: null, service_end_time: null }
  const stored = { rule: { ...blankRule, Id: 8, ...empty } as unknown as BillingRule, segments: [] }
  const typed = ruleTyped(stored)
  expect(typed).toMatchObject({ cross_market_type: '', per_hour_money: '', service_start_time: '' })
  expect(sent({ ...typed, name: '新名' }, stored).rule).toMatchObject({ ...empty, name: '新名' })
  // a fee holds for the hours that the editor shows
  expect(sent({ ...typed, open_service_Money: true }, stored).rule).toMatchObject({
    service_start_time: '0点',
    service_end_time: '9点'
  })
  const priced = { rule: { ...blankRule, Id: 8, per_hour_money: 25 }, segments: [] }
  // Clearing a field that had a value is a real change: 25 goes out as an empty text and isn't
  // restored.
  expect(sent({ ...ruleTyped(priced), per_hour_money: '' }, priced).rule.per_hour_money).toBe('')
})

it('a choice is the same, written as a number or as text', () => {
  // The Id matters. Without one the rule counts as new, and the sessions below would show the
  // first rows instead of the empty stored list.
  const rule = { ...blankRule, Id: 8, billing_type: '1', overflow_segment_billing_type: 1 } as unknown as BillingRule
  expect(ruleTyped({ rule, segments: [] })).toMatchObject({ billing_type: 1, overflow_segment_billing_type: '1' })
  const sessions = { ...rule, billing_type: '2' } as unknown as BillingRule
  expect(ruleTyped({ rule: sessions, segments: [] }).Packetsegmentlist).toEqual([])
})

// The limit is checked just for numbers that the rule is really charged by. 45 free minutes exceed
// a second number of 30, equal numbers pass, and the same 45 is ignored under another kind or
// another way to charge.
it.each([
  ['what the rule is charged by', { overflow_hour_billing_type: '1', free_minute_overflow: 45 }, '房费'],
  ['both alike', { overflow_hour_billing_type: '1', free_minute_overflow: 30 }, undefined],
  ['another way to charge', { overflow_hour_billing_type: '0', free_minute_overflow: 45 }, undefined],
  ['another kind', { billing_type: 1, overflow_hour_billing_type: '1', free_minute_overflow: 45 }, undefined],
  [
    'periods by the minute',
    {
      billing_type: 3,
      hour_segment_type: '2',
      hour_segment_market_cross_type: '1',
      hour_segment_market_hour_free_minute_overflow: 45
    },
    undefined
  ],
  ['the service fee', { open_service_Money: true, open_serivce_type: '1', per_service_free_hour_minutes: 45 }, '服务费']
] as const)('free minutes beyond those of the second number: %s', (_case, terms, fault) => {
  // The message begins with the fee it concerns, so the part before 免费 tells which range was at
  // fault; undefined means that there was none.
  expect(textOf(wrongRange({ ...ruleTyped(newRule), ...terms }))?.split('免费')[0]).toBe(fault)
})
