/*
 * Checks the sums and terms of a purchase, and how prices and typed counts are read.
 */
import { expect, test } from 'vitest'
import type { MallCartLine } from '../../../contract'
import { mayBe, orderLine, sumsOf, typedCount, wantedInCart, type Wanted } from './sums'

const line = (given: Partial<Wanted>): Wanted => ({
  key: 1,
  gid: 1,
  SGoodsId: 901,
  SName: '罐装',
  name: '龙井',
  spec: '龙井250g',
  CoverImage: null,
  shopprice: 120,
  price: 100,
  count: 1,
  memo: '',
  ...given
})

test('a prepayment counts for the lines that allow it, the others are paid in full', () => {
  const lines = [line({ count: 2, prepay: 30 }), line({ price: 50 }), line({ price: 20, prepay: 30 })]
  // 2 × 100 + 50 + 20 makes 270. Prepaid are 2 × 30 + 50 + 20 = 130: the third line's 30 is cut to
  // its price of 20.
  expect(sumsOf(lines)).toEqual({ total: 270, pieces: 4, prepaid: 130 })
  expect(lines.map(each => orderLine(each, 'prepaid').Isyufu)).toEqual(['true', 'false', 'true'])
})

test.each([
  ['12.5', 12.5],
  [0, 0],
  [null, NaN]
])('a price of %j in the cart is %d', (ActivityPrice, price) => {
  expect(wantedInCart({ ActivityPrice } as MallCartLine).price).toBe(price)
})

// A share or prepayment of 0 is still an offer; only undefined is none.
test.each([
  [[{ share: 14 }, {}], 'shared', false],
  [[{ share: 14 }, { share: 0 }], 'shared', true],
  [[], 'shared', false],
  [[{ prepay: 0 }, {}], 'prepaid', true],
  [[{}], 'prepaid', false]
] as const)('lines with %j can be %s: %s', (lines, terms, may) => {
  expect(mayBe(lines.map(line), terms)).toBe(may)
})

// parseInt makes 0 or NaN of '0', '' and 'a5', which both turn into 1; -3 is raised by the lower
// limit.
test.each([
  ['', 1],
  ['0', 1],
  ['-3', 1],
  ['12只', 12],
  ['a5', 1]
])('%j is typed as %i pieces', (text, count) => {
  expect(typedCount(text)).toBe(count)
})
