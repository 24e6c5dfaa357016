/*
 * Tests the sections of the overview, mostly by finding one tile by its title among all of them.
 */
import { expect, it } from 'vitest'
import type { MemberFigures } from '../../../contract'
import { sectionsOf } from './figures'

const tile = (figures: Partial<MemberFigures>, title: string) => {
  // Only the two member counts are set; other figures stay undefined, and building the remaining
  // tiles must cope with that.
  const none = { statenum: 0, stateerrornum: 0 } as MemberFigures
  const all = sectionsOf({ ds: [{ ...none, ...figures }], ds1: [] }).flatMap(({ tiles }) => tiles)
  return all.find(each => each.title === title)
}

// 10 stopped members beside 30 normal ones are 25 percent of 40. The second case covers a total of
// 0, where a division would give NaN.
it.each([
  [30, 10, 75, 25],
  [0, 0, 0, 0]
])('%i members and %i stopped ones fill the bars to %i and %i percent', (statenum, stateerrornum, normal, stopped) => {
  const figures = { statenum, stateerrornum }
  expect([tile(figures, '正常会员')?.share, tile(figures, '停用会员')?.share]).toEqual([normal, stopped])
})

it.each([
  [150, 100, '50.00'],
  [100, 100, '0.00'],
  [0.3, 0.1, '0.20']
])('%d yuan for %d are a gift of %s', (RealMoneys, PayMoneys, gift) =>
  expect(tile({ RealMoneys, PayMoneys }, '今日赠送金额')?.value).toBe(gift)
)

// `as never` lets null past the types. The balance is text because it is money; the other three
// are counts.
it('a sum of nothing is 0', () => {
  const none = { statenum: null, stateerrornum: null, couponcount: null } as never
  expect(sectionsOf({ ds: [none], ds1: [] }).map(({ value }) => value)).toEqual([0, 0, '0.00', 0])
})
