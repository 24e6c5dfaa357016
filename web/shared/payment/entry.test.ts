/*
 * Checks the arithmetic of a checkout entry through its public functions, with no server or
 * screen. Most cases build an entry by typing amounts in order, apply one change, and read back
 * due, change and line values. Since each function returns an entry rather than altering its
 * input, an earlier entry can be reused as the starting point of several expectations. The last
 * cases cover the lines that are sent and a checkout that resumes with confirmed money.
 */
import { describe, expect, it } from 'vitest'
import {
  changeOf,
  confirmed,
  dueOf,
  emptyEntry,
  lineOf,
  pay,
  refit,
  resumed,
  toSend,
  usedCoupon,
  withCoupon,
  type Entry
} from './entry'

const coupon = (worth: number) => ({ id: 5, couponId: 5, code: 'C5', label: '', worth })
/**
 * Order matters: a later type sees only what the earlier ones left due. The optional third number
 * is the balance cap.
 */
const paidWith = (toPay: number, ...lines: [code: 0 | 1 | 2 | 5 | 8 | 10, amount: number, cap?: number][]) =>
  lines.reduce<Entry>((entry, [code, amount, cap]) => pay(toPay, entry, code, amount, cap), emptyEntry())

describe('typed amounts', () => {
  it('give change for cash alone', () => {
    const cash = paidWith(60, [0, 100])
    expect([lineOf(cash, 0)!.realValue, changeOf(cash), dueOf(60, cash)]).toEqual([60, 40, 0])
    const card = paidWith(60, [1, 100])
    expect([lineOf(card, 1)!.payValue, changeOf(card), dueOf(60, card)]).toEqual([60, 0, 0])
  })
  it('are capped by the balance that they come from', () => {
    const entry = paidWith(50, [8, 45, 30])
    expect([lineOf(entry, 8)!.realValue, dueOf(50, entry)]).toEqual([30, 20])
  })
  it('let cash pay again what another type no longer pays', () => {
    const both = paidWith(60, [1, 20], [0, 100])
    expect(changeOf(both)).toBe(60)
    // With the card at 0, cash covers the full 60 instead of 40, so change falls from 60 to 40.
    expect(changeOf(pay(60, both, 1, 0))).toBe(40)
  })
})

describe('a coupon', () => {
  it.each([
    ['counts at most the due', 100, [], 60],
    ['leaves money that was taken', 50, [[0, 30]], 30]
  ] as [string, number, [0, number][], number][])('%s', (_name, value, lines, counts) => {
    const entry = withCoupon(60, paidWith(60, ...lines), coupon(value))
    expect([entry.coupon!.value, dueOf(60, entry), changeOf(entry)]).toEqual([counts, 0, 0])
  })
})

describe('a later discount', () => {
  it('takes from the coupon, then gives cash back, then cuts typed lines', () => {
    const entry = withCoupon(100, paidWith(100, [1, 40], [0, 40]), coupon(20))
    // The coupon's 20 goes first. Card 40 and discount 70 already exceed 100 by 10, so cash counts
    // 0 and the card is cut to 30.
    const next = refit(100, entry, { yhmoney: 70 })!
    expect([usedCoupon(next), lineOf(next, 0)!.realValue, changeOf(next), lineOf(next, 1)!.payValue]).toEqual([
      undefined,
      0,
      40,
      30
    ])
    expect(dueOf(100, next)).toBe(0)
  })
  it('that was mistyped gives the coupon its worth back', () => {
    const entry = withCoupon(100, emptyEntry(), coupon(30))
    // The value drops to 0 but the worth stays 30, which lets the next refit restore it.
    const mistyped = refit(100, entry, { yhmoney: 100 })!
    expect([usedCoupon(mistyped), dueOf(100, mistyped)]).toEqual([undefined, 0])
    const next = refit(100, mistyped, { yhmoney: 10 })!
    expect([usedCoupon(next)!.value, dueOf(100, next)]).toEqual([30, 60])
  })
  it('is refused when it would cut a confirmed payment', () => {
    const entry = confirmed(emptyEntry(), 2, 100, 'LOG1')
    expect(refit(100, entry, { yhmoney: 5 })).toBeUndefined()
    // The very same object comes back, hence the identity check.
    expect(pay(100, entry, 2, 0)).toBe(entry)
  })
})

it('both balances travel as one line, with the gift part beside it', () => {
  const { lines, SongMoney } = toSend(60, 60, paidWith(60, [8, 30], [10, 20], [0, 10]))
  // The balance line is added after the others, so cash comes first although it was typed last.
  expect(lines.map(line => [line.paytype, line.realValue])).toEqual([
    [0, 10],
    [8, 50]
  ])
  expect(SongMoney).toBe(20)
})

it('a hung bill owes what is not paid yet', () => {
  const { lines } = toSend(100, 100, paidWith(100, [8, 20]), 'hung')
  expect(lines).toContainEqual({ paytype: 7, payValue: 100, realValue: 80, barcode: '' })
})

describe('a checkout that begins again', () => {
  const scanned = confirmed(emptyEntry(), 2, 60, 'L1').lines
  // Cash of 50 counts 40 here, beside the confirmed 60.
  const shared = { ...pay(100, { ...emptyEntry(), lines: scanned }, 0, 50), yhmoney: 0 }
  const noCap = () => Infinity
  const sums = (entry: Entry) => entry.lines.map(({ paytype, payValue, realValue }) => [paytype, payValue, realValue])

  it.each([
    ['brings the cash back as it was typed', 100, 40],
    ['leaves it open for a bill that has grown', 120, 50],
    ['gives more change on one that costs less', 80, 20]
  ])('%s', (_what, toPay, real) => {
    expect(sums(resumed(toPay, shared, scanned, noCap))).toEqual([
      [2, 60, 60],
      [0, 50, real]
    ])
  })
  it('keeps a discount as far as the money that was taken leaves it', () => {
    const before = { ...shared, yhmoney: 20 }
    // The typed cash is left out, as it would pay the remaining 20.
    expect(dueOf(100, resumed(100, { ...before, lines: [] }, scanned, noCap))).toBe(20)
    // Discount 20 plus the confirmed 60 exceeds 70 by 10, so only 10 of the discount stays.
    expect(resumed(70, before, scanned, noCap).yhmoney).toBe(10)
  })
  it('takes no more from a card than is left on it', () => {
    const before = paidWith(100, [8, 40])
    expect(sums(resumed(100, before, [], () => 25))).toEqual([[8, 25, 25]])
  })
})
