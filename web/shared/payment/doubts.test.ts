// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { PayTypeCode } from '../../../contract'
import { clearing, enteredText, severalKinds, unusedCash } from './doubts'
import { confirmed, emptyEntry, pay, refit, type Entry } from './entry'

/**
 * Enters the payments one after the other on 150 yuan due, so their order decides which of them
 * finds nothing left to pay.
 */
const paidWith = (...lines: [code: PayTypeCode, amount: number][]) =>
  lines.reduce<Entry>((entry, [code, amount]) => pay(150, entry, code, amount), emptyEntry())

// Only cash is asked about, and only when none of it is kept. After 150 by card, 200 in cash has a
// `realValue` of 0; a card behind cash raises no doubt. Where a discount has paid all, no other
// payment can be named, so the text goes straight on to the cash.
test.each<[what: string, entry: Entry, doubt: RegExp | undefined]>([
  ['cash that pays all, with change', paidWith([0, 200]), undefined],
  ['cash beside a card', paidWith([1, 100], [0, 100]), undefined],
  ['cash behind a card that has paid all', paidWith([1, 150], [0, 200]), /Pos刷卡150.00元付清.*现金200.00元不会入账/],
  ['a card behind cash that has paid all', paidWith([0, 150], [1, 100]), undefined],
  [
    'cash for what a discount has paid',
    refit(150, paidWith([0, 150]), { yhmoney: 150 })!,
    /^这次收款输入的现金150.00元/
  ]
])('%s', (_what, entry, doubt) => {
  if (doubt) expect(unusedCash(entry)).toMatch(doubt)
  else expect(unusedCash(entry)).toBeUndefined()
})

test('two kinds of money for one recharge add up, and are named; nothing is no kind', () => {
  const cash = { paytype: 0, amount: 600 } as const
  expect(severalKinds([cash, { paytype: 1, amount: 0 }])).toBeUndefined()
  expect(severalKinds([cash, { paytype: 1, amount: 600 }])).toContain('现金600.00元、Pos刷卡600.00元，一共1200.00元')
})

// The 60 confirmed with a log number and the card line of 0 are both missing from the text.
test('what would be lost is named, but for money that was taken by phone', () => {
  const entry = { ...confirmed(paidWith([0, 50], [1, 0]), 2, 60, 'LOG'), yhmoney: 5 }
  expect(clearing([enteredText(entry, 'hung'), undefined])).toBe(
    '重新计算会清除：现金50.00元、手动优惠5.00元、挂单。是否继续?'
  )
  // With nothing to lose there is no question, unless the caller brings its own.
  expect([clearing([enteredText(emptyEntry())]), clearing([''], '删除?')]).toEqual(['', '删除?'])
})
