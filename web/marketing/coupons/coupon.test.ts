/*
 * Pins the way of a coupon from its stored definition to the typed form and back. typedCoupon
 * opens it and couponToSave writes it, taking the stored record as a second argument when one is
 * edited. The edit cases spread one stored voucher instead of changing it, so they don't depend on
 * their order.
 */
import { describe, expect, it } from 'vitest'
import type { CouponDefinition } from '../../../contract'
import { couponToSave, typedCoupon } from './coupon'

/**
 * Holds values that a rebuilt record would easily change: weekdays out of order, IsUseOnline 3,
 * and null beside 0 among the limits. The round trip has to keep them all.
 */
const stored: CouponDefinition = {
  Id: 7,
  BillCode: 'YHQ0007',
  CouponName: '午茶券',
  CouponType: 1,
  CouponValue: 30,
  cPreNum: 100,
  cIssuedNum: 3,
  cUsedNum: 1,
  DownMoney: 60,
  ValidityType: 2,
  PassTimeStart: '2026-05-01T00:00:00',
  PassTimeEnd: '2026-05-31T00:00:00',
  PassTimeStartDay: 0,
  PassTimeDay: 0,
  Weeks: '[7,6]',
  IsUseOnline: 3,
  PeopleDayUse: 1,
  PeopleDayGet: null,
  PeopleGet: 0,
  Status: 1,
  CreateTime: '20260401120000',
  IsMaster: 0,
  OnlineGetCoupType: 0,
  ShopName: ''
}

it('a new coupon with nothing but a name goes with the defaults, and without limits', () => {
  const sent = couponToSave({ ...typedCoupon(), CouponName: ' 迎春券 ' })
  // Going through JSON drops undefined fields, as a request body would; the limits per person are
  // then absent, not 0 or null.
  expect(JSON.parse(JSON.stringify(sent))).toEqual({
    CouponName: '迎春券',
    CouponType: '1',
    CouponValue: 0,
    cPreNum: 100,
    DownMoney: 100,
    ValidityType: '1',
    Weeks: '[1,2,3,4,5,6,7]',
    IsUseOnline: 1
  })
})

describe('an edited coupon', () => {
  it.each([
    ['a voucher', stored],
    ['a discount', { ...stored, CouponType: 2 as const, CouponValue: '0.8,0.85,1', IsUseOnline: 1 }],
    ['a plain one', { ...stored, CouponType: 3 as const, CouponValue: 5 }]
  ])('goes back as it came where nothing was typed: %s', (_name, coupon) => {
    const { CouponType, ValidityType } = coupon
    // The two differences that are allowed: both types go back as text, 1 as '1'.
    const texts = { CouponType: String(CouponType), ValidityType: String(ValidityType) }
    expect(couponToSave(typedCoupon(coupon), coupon)).toEqual({ ...coupon, ...texts })
  })

  it('takes its picked days along as UTC text of local midnight', () => {
    const typed = { ...typedCoupon(stored), last: '2026-06-30' }
    const { PassTimeStart, PassTimeEnd } = couponToSave(typed, stored)
    // A day nobody touched keeps its stored form, even beside one that was changed.
    expect(PassTimeStart).toBe(stored.PassTimeStart)
    expect(PassTimeEnd).toMatch(/^\d{4}-\d\d-\d\dT\d\d:\d\d:00\.000Z$/)
    // Compares moments, so that it holds in any time zone; at UTC+8 the text would be
    // 2026-06-29T16:00:00.000Z. Months count from 0, so 5 is June.
    expect(new Date(PassTimeEnd!)).toEqual(new Date(2026, 5, 30))
  })

  it('that becomes a discount is worth what the factors say', () => {
    const typed = typedCoupon(stored)
    // The amount of 30 is left behind, and the three factors, 0.9 unless typed, are joined
    // instead.
    expect(couponToSave({ ...typed, CouponType: '2' }, stored).CouponValue).toBe('0.9,0.9,0.9')
    expect(couponToSave({ ...typed, CouponType: '2', factors: [0.8, 0.9, 1] }, stored).CouponValue).toBe('0.8,0.9,1')
  })

  it('reads as it was typed once it is saved, so that a lost answer looks like nobody else’s work', () => {
    const typed = { ...typedCoupon(stored), amount: 35 }
    typed.figures = { ...typed.figures, cPreNum: 300 }
    const { CouponValue, cPreNum } = couponToSave(typed, stored)
    // Typed numbers are sent as texts, yet a record holding 35 and 300 as numbers opens as the
    // same form.
    expect([CouponValue, cPreNum]).toEqual(['35', '300'])
    expect(typedCoupon({ ...stored, CouponValue: 35, cPreNum: 300 })).toEqual(typed)
  })
})
