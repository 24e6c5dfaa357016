import { expect, it } from 'vitest'
import { valueText } from './couponText'

it.each([
  [1, 30, '30元'],
  [2, '0.9,0.85,1', '商品折扣9折,包间折扣8.5折,服务费折扣10折'],
  // a factor that is missing takes nothing off
  [2, '0.8,,', '商品折扣8折,包间折扣10折,服务费折扣10折'],
  [3, '0.9,0.8,1', '商品折扣9折,包间折扣8折,服务费折扣10折'],
  [3, 1, '-']
] as const)('a coupon of kind %i with %s is worth %s', (CouponType, CouponValue, text) => {
  expect(valueText({ CouponType, CouponValue })).toBe(text)
})
