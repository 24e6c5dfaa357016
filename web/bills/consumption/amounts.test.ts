/*
 * Checks the two sums over a bill against one fixture whose amounts all differ, apart from the
 * coupon, so that a discount left out or taken twice changes the result.
 */
import { expect, it } from 'vitest'
import type { ListedBill } from '../../../contract'
import { memberAmount, netAmount } from './amounts'

const bill = {
  vipcard: 7,
  roomMoney: 120,
  serviceMoney: 30,
  phraseMoney: 150.3,
  discountroom: 12,
  discountservice: 3,
  discount: 15.1,
  discountpoint: 5,
  yhMoney: 0.2,
  // the same coupon, under both of its names
  djqmoney: 20,
  paymoney: 20,
  discountactivity: 8
} as ListedBill

// 300.3 of charges, less 30.1 and 33.2 of discounts, leaves 237; the coupon's 20 counts once.
it('takes each discount off once', () => expect(netAmount(bill)).toBe(237))
it('adds up amounts that a server has written as texts', () => {
  const texts = Object.fromEntries(Object.entries(bill).map(([field, amount]) => [field, String(amount)]))
  expect([netAmount(texts as never), memberAmount(texts as never)]).toEqual([237, 55.1])
})
it('counts what a member saves, and nothing for anybody else', () => {
  expect(memberAmount(bill)).toBe(55.1)
  expect(memberAmount({ ...bill, vipcard: 0 })).toBe(0)
})
