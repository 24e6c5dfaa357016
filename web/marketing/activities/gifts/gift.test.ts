/*
 * Checks the way of a gift activity from its stored record to the form and back, and what its
 * detail shows. Most cases start from one whole activity, typed, and change only what they are
 * about. Stored records are made with giftToSave itself, so reading and writing are tested against
 * each other.
 */
import { expect, it } from 'vitest'
import type { GiftActivity, GiftLine } from '../../../../contract'
import { textOf } from '../../../shared/form/wrong'
import { couponIds, giftFault, giftRows, giftToSave, typedGift, type TypedGift, type TypedLine } from './gift'
import { consumption, recharge, registration, type GiftKind } from './kinds'

const choices = { coupons: [{ Id: 1, CouponName: '茶礼券' }], levels: [{ Id: 3, LevelName: '贵宾' }] }
const line = (value1: TypedLine['value1'], value2: number, value3: TypedLine['value3']) => ({ value1, value2, value3 })
const blank = typedGift(consumption, choices)
/**
 * Whole for each kind: it has a weekday, a name and a line with nothing empty.
 */
const typed = { ...blank, ActName: '满百送券', times: { ...blank.times, weekdays: [1] }, lines: [line(100, 2, 1)] }

// Where several things are wrong, the expected text is that of the first check: lines come before
// weekdays, and weekdays before the name.
it.each<[string, GiftKind, Partial<TypedGift>, string | undefined]>([
  ['is whole', consumption, {}, undefined],
  ['lacks a coupon, and all else', consumption, { ...blank }, '赠送方式值不能为空！'],
  ['lacks the amount of its second line', recharge, { lines: [line(1, 1, 1), line('', 1, 1)] }, '赠送方式值不能为空！'],
  ['lacks its weekdays and its name', consumption, { times: blank.times, ActName: '' }, '请选择活动生效星期!'],
  ['needs no weekdays', registration, { times: blank.times }, undefined],
  ['has a name of blanks', registration, { times: blank.times, ActName: ' ' }, '请填写活动名称!']
])('an activity that %s', (_name, kind, changes, fault) => {
  expect(textOf(giftFault(kind, { ...typed, ...changes }))).toBe(fault)
})

/**
 * The changes are spread last, so a case can put in values that giftToSave would never write.
 */
const stored = (kind: GiftKind, changes: Partial<GiftActivity> = {}) =>
  ({ ...giftToSave(kind, typed), Id: 8, Role: '1', ...changes }) as GiftActivity

// Role 1 outlives an edit except with recharge, which goes back as 0. Recharge alone keeps a
// stored way 0; the others are saved with 1.
it.each([
  [consumption, 0, { Role: '1', Sendway: 1 }],
  [registration, 0, { Role: '1', Sendway: 1 }],
  [recharge, 0, { Role: '0', Sendway: 0 }],
  [recharge, 1, { Role: '0', Sendway: 1 }]
])('%o with a stored way %i goes back as %j', (kind, Sendway, saved) => {
  const activity = stored(kind, { Sendway })
  expect(giftToSave(kind, typedGift(kind, choices, activity), activity)).toMatchObject({ Id: 8, State: 0, ...saved })
})

it('a new one is saved with its lines as they were typed', () => {
  // The amount 500 goes out as a text, while the count 3 and the coupon id 1 stay numbers. The
  // weekday of typed does not show up in checkedWeek, which is empty for a new activity.
  const save = giftToSave(recharge, { ...typed, isOn: false, lines: [line(500, 3, 1)] })
  expect(save).toMatchObject({ Id: 0, Role: '0', Sendway: 0, State: 1, checkedWeek: [], ActType: 8 })
  expect(save.ActInfo).toBe('[{"value1":"500","value2":3,"value3":1}]')
})

it('a state that comes as a text switches nothing off', () => {
  // The text '0' is truthy, so without Number in typedGift this activity would be read as switched
  // off and saved with State 1.
  const activity = stored(consumption, { State: '0' as never })
  expect(giftToSave(consumption, typedGift(consumption, choices, activity), activity).State).toBe(0)
})

it('a part below nothing is refused where the way is a part', () => {
  const activity = stored(recharge, { Sendway: 0, Coups: '{"Bili":-1,"CoupCount":"1"}' })
  // The typed values are whole, so the fault can only come from the stored Bili of -1. With way 1
  // the same record passes, since Bili is not looked at.
  expect(giftFault(recharge, typed, activity)).toBe('赠送比例不正确!')
  expect(giftFault(recharge, typed, { ...activity, Sendway: 1 })).toBeUndefined()
})

it('what is no choice any more is chosen anew, and an unreadable record leaves a new line', () => {
  // Level 9 and coupon 7 are not among the choices and become empty, but the count of that line is
  // kept.
  const ActInfo = JSON.stringify([line(3, 1, 1), line(9, 1, 7)])
  expect(typedGift(registration, choices, stored(registration, { ActInfo })).lines).toEqual([
    line(3, 1, 1),
    line('', 1, '')
  ])
  const broken = stored(consumption, { ActInfo: '[{', ActTime: '' })
  expect(typedGift(consumption, choices, broken)).toMatchObject({ lines: blank.lines, times: blank.times })
})

it('each line has its own row, also when two give the same coupon', () => {
  const lines = [line('100', 1, 1), line('500', 5, 1), line('900', 1, 2)] as GiftLine[]
  // Coupon 2 is not in the list, so the third line gets no row.
  const rows = giftRows(lines, [{ Id: 1, CouponName: '茶礼券', CouponValue: 30 }])
  expect(rows.map(({ value1, value2, CouponName }) => [value1, value2, CouponName])).toEqual([
    ['100', 1, '茶礼券'],
    ['500', 5, '茶礼券']
  ])
})

const bare = [line('100', 1, '')] as GiftLine[]
// An empty list still gives a text for consumption, as a line without a coupon does for
// registration. Two such lines are no longer the bare case and give two empty ids with a comma
// between.
it.each([
  [consumption, bare, undefined],
  [consumption, [], ''],
  [recharge, bare, undefined],
  [recharge, [], undefined],
  [registration, bare, ''],
  [registration, [], undefined],
  [recharge, [...bare, ...bare], ',']
])('%o with the lines %j asks for the coupons %j', (kind, lines, ids) => expect(couponIds(kind, lines)).toBe(ids))
