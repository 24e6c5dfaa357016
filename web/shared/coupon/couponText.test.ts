/*
 * Checks the texts for a coupon's worth by kind, and for its term when either day count may be
 * missing.
 */
import { expect, it } from 'vitest'
import { termText, valueText } from './couponText'

// A factor of 0.85 reads as 8.5 tenths. Kind 3 is spelled out only if its value has commas.
it.each([
  [1, 30, '30元'],
  [1, null as never, '--元'],
  [2, '0.9,0.85,1', '商品折扣9折,包间折扣8.5折,服务费折扣10折'],
  // a factor that is missing takes nothing off
  [2, '0.8,,', '商品折扣8折,包间折扣10折,服务费折扣10折'],
  [3, '0.9,0.8,1', '商品折扣9折,包间折扣8折,服务费折扣10折'],
  [3, 1, '-']
] as const)('a coupon of kind %i with %s is worth %s', (CouponType, CouponValue, text) => {
  expect(valueText({ CouponType, CouponValue })).toBe(text)
})

it.each([
  [2, 30, '从下发第2日起30天有效'],
  [null, null, '从下发起有效']
])('from day %s for %s days is %s', (PassTimeStartDay, PassTimeDay, text) => {
  const days = { ValidityType: 3, PassTimeStart: null, PassTimeEnd: null, PassTimeStartDay, PassTimeDay }
  expect(termText(days as Parameters<typeof termText>[0])).toBe(text)
})
