/*
 * Checks the two steps that make a desk price: first the member's price of one unit, then the
 * shop's activities on top. Both tables vary one goods line with id 7 and list price 38.
 * `applyActivities` changes the lines it is given, so each case builds its own and looks at both
 * the returned sum and the line.
 */
import { expect, test } from 'vitest'
import { applyActivities, memberPrice, type MemberRates, type PricedLine } from './prices'

/**
 * `discountprice` follows a given price, but `total` stays 38 unless given: the activities only
 * ask whether it is above 0.
 */
const line = (given: Partial<PricedLine> = {}): PricedLine => ({
  goods_id: 7,
  price: 38,
  discountprice: given.price ?? 38,
  quantity: 1,
  total: 38,
  ispz: 0,
  IsDiscount: 1,
  MemberZk: '',
  ...given
})

const card: MemberRates = { vipcard: 5, IsDiscountCard: 1, DiscountPercent: 0.9, Level: 2 }
const byLevel = { price: 20, IsDiscount: 2, MemberZk: '1:15,2:12' }
// Levels are compared whole, so 12 matches neither "1" nor "2" and the list price 20 stays.
test.each<[what: string, line: Partial<PricedLine>, member: MemberRates, price: number]>([
  ['the rate', {}, card, 34.2],
  ['the price of the level', byLevel, card, 12],
  ['a level written as text', byLevel, { ...card, Level: '1' }, 15],
  ['a level that is not in the list', byLevel, { ...card, Level: 12 }, 20],
  ['a level without a figure', { ...byLevel, MemberZk: '2:' }, card, 20],
  ['no list of levels', { ...byLevel, MemberZk: '' }, card, 20],
  ['goods without member prices', { price: 5, IsDiscount: 0 }, card, 5],
  ['a gift', { ispz: 1 }, card, 38],
  ['no rate', {}, { ...card, DiscountPercent: 0 }, 38],
  ['a card without discounts', {}, { ...card, IsDiscountCard: 0 }, 38],
  ['a walk-in', {}, { ...card, vipcard: 0 }, 38],
  ['no card any more', {}, { ...card, vipcard: '' }, 38]
])('member price: %s', (_what, given, member, price) => {
  expect(memberPrice(line(given), member)).toBe(price)
})

/**
 * The default `value3` lists goods ids and includes the line's 7. "17,70" doesn't, although both
 * contain that digit.
 */
const activity = (Sendway: number, value1: number | string, value3 = '3,7') => ({
  Sendway,
  ActInfo: JSON.stringify([{ value1, value3 }])
})
const tenths = activity(0, 8)
const off = activity(1, '5')
// With both activities a member's 34.2 becomes 27.36, then 22.36, so 11.84 is off. A walk-in's 38
// becomes 30.4, then 33 from the list price again: 7.6 less 2.6 is 5.
test.each([
  ['tenths of a member price', [tenths], true, 34.2, 27.36, 6.84],
  ['tenths of the list price', [tenths], false, 38, 30.4, 7.6],
  ['activities add up for a member', [tenths, off], true, 34.2, 22.36, 11.84],
  ['the last one counts for a walk-in', [tenths, off], false, 38, 33, 5],
  ['no price falls below nothing', [activity(1, 50)], false, 38, 0, 38],
  ['other goods', [activity(0, 8, '17,70')], false, 38, 38, 0],
  ['an activity without a value', [activity(0, '')], false, 38, 38, 0],
  ['an unreadable activity', [{ Sendway: 0, ActInfo: '[{' }, off], false, 38, 33, 5]
])('activity price: %s', (_what, activities, isMember, before, after, taken) => {
  const goods = line({ discountprice: before, quantity: 2 })
  // `taken` is per unit and the line has two.
  expect(applyActivities([goods], activities, isMember)).toBeCloseTo(2 * taken, 6)
  expect(goods.discountprice).toBe(after)
})

test('returned and free lines take no part in activities', () => {
  const lines = [line({ quantity: -2, total: -76 }), line({ total: 0 })]
  expect(applyActivities(lines, [tenths], false)).toBe(0)
  expect(lines.map(({ discountprice }) => discountprice)).toEqual([38, 38])
})
