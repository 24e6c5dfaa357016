/*
 * Works through checkouts with small bills whose results can be checked by hand: minimum charges,
 * then discounts, coupons, shared goods and points. The builders give plain lines and bills, and
 * each case overrides only what it is about. A bill's three amounts are entered apart from its
 * lines, so a case that uses both has to keep them in step.
 */
import { describe, expect, it } from 'vitest'
import type { IssuedCoupon } from '../../../contract'
import { couponWorth, pointsRefusal, readCoupon } from './coupons'
import { checkoutBase, sumsOf, type PayableBill, type PayableLine } from './sums'

const line = (price: number, quantity: number, more: Partial<PayableLine> = {}): PayableLine => ({
  goods_id: 1,
  price,
  discountprice: price,
  quantity,
  total: price * quantity,
  ispz: 0,
  IsDiscount: 0,
  MemberZk: '',
  ...more
})
const bill = (phraseMoney: number, roomMoney: number, serviceMoney: number, more: Partial<PayableBill> = {}) => ({
  phraseMoney,
  roomMoney,
  serviceMoney,
  lines: [],
  ...more
})
/**
 * Neutral settings without bills or a member; a case spreads them first and then adds or replaces
 * its own.
 */
const ask = { activities: [], onStandingPrice: true, prepaid: 0, rounding: false }
/**
 * Both `vipcard` and `IsDiscountCard` have to be set, or the room and service rates are ignored.
 */
const member = { vipcard: 1, IsDiscountCard: 1, DiscountPercent: 0.9, roomPercent: 0.8, servicePercent: 0.5, Level: 2 }

describe('the minimum charge', () => {
  const minimum = { open_min_phrase: 'True', min_phrase_money: 100, zdxf: 30 }
  // The minimum of 100 less the 30 in `zdxf` lacks 70, which goes on top of the 90 consumed: 160.
  // Where time counts, room and service take 60 off that gap and leave 10; a room of 80 closes it
  // altogether.
  it.each([
    ['without time', bill(30, 50, 10, minimum), 160],
    ['time counts', bill(30, 50, 10, { ...minimum, rule_open_min_phrase: 'True' }), 100],
    ['time covers it', bill(30, 80, 0, { ...minimum, rule_open_min_phrase: 'true' }), 110],
    ['reached', bill(90, 0, 0, { ...minimum, zdxf: 120 }), 90],
    ['switch in small letters is off', bill(30, 50, 10, { ...minimum, open_min_phrase: 'true' }), 90]
  ])('%s', (_name, one, base) => expect(checkoutBase(one)).toBe(base))

  it('lifts the whole to the sum of the minimums, and then gives no member discount', () => {
    const lines = [line(30, 1, { IsDiscount: 1 })]
    const one = bill(30, 50, 10, { ...minimum, lines, open_billing_discount: 'True' })
    const none = { goodsDiscount: 0, roomDiscount: 0, serviceDiscount: 0 }
    expect(sumsOf({ ...ask, bills: [one], member })).toMatchObject({ total: 160, minimumGap: 70, ...none, toPay: 160 })
    // With `zdxf` at 120 nothing is lacking, so the total stays at the 120 consumed and the rates
    // apply again: 30 × 0.1, 50 × 0.2 and 10 × 0.5.
    const reached = sumsOf({ ...ask, bills: [{ ...one, phraseMoney: 60, zdxf: 120 }], member })
    expect(reached).toMatchObject({ total: 120, goodsDiscount: 3, roomDiscount: 10, serviceDiscount: 5 })
    // This bill lacks nothing by `zdxf`, yet its 90 is below the minimum of 100, which the total
    // may not undercut.
    expect(sumsOf({ ...ask, bills: [bill(90, 0, 0, { ...minimum, zdxf: 120 })] })).toMatchObject({ toPay: 100 })
  })
})

describe('the discounts', () => {
  const lines = [
    line(38, 2, { IsDiscount: 1, goods_id: 7 }),
    line(20, 1, { IsDiscount: 2, MemberZk: '1:15,2:12' }),
    line(5, 3, { IsGiftMoney: 0 })
  ]
  const bills = [bill(111, 100, 20, { open_billing_discount: 'True', lines })]
  const activities = [{ Sendway: 0, ActInfo: JSON.stringify([{ value1: 8, value3: '7' }]) }]

  it('come off in their order, and the odd amount last', () => {
    // Goods give 7.6 at the rate of 0.9 and 8 by the level 2 price of 12. The activity then takes
    // a fifth of the 68.40 that the first line still costs. 231 less 59.28 leaves 171.72, of which
    // rounding drops 0.72.
    expect(sumsOf({ ...ask, bills, member, activities, rounding: true })).toMatchObject({
      total: 231,
      goodsDiscount: 15.6,
      discountactivity: 13.68,
      roomDiscount: 20,
      serviceDiscount: 10,
      oddAmount: 0.72,
      toPay: 171,
      IsGiftMoney: 15
    })
  })
  it('leave a walk-in the activity alone, on the list price', () => {
    const sums = sumsOf({ ...ask, bills, activities, onStandingPrice: false })
    expect(sums).toMatchObject({ goodsDiscount: 0, discountactivity: 15.2, toPay: 215.8 })
    // The activity works on copies: the lines are shared by these cases and have to keep their
    // prices.
    expect(lines[0].discountprice).toBe(38)
  })
  it('count returned goods back and cancelled ones not at all, on merged bills too', () => {
    const rated = (more: Partial<PayableLine>) => line(10, 4, { IsDiscount: 1, ...more })
    // Member discounts of 4 on the four sold and -2 on the two returned leave 2; the first bill is
    // empty, so this comes from the merged one alone.
    const merged = bill(20, 0, 0, { lines: [rated({}), rated({ quantity: 2, state: 2 }), rated({ state: 3 })] })
    expect(sumsOf({ ...ask, bills: [bill(0, 0, 0), merged], member })).toMatchObject({ goodsDiscount: 2, toPay: 18 })
  })
  it('show prepaid money that is too much as a surplus, never as a due below 0', () => {
    expect(sumsOf({ ...ask, bills, prepaid: 300 })).toMatchObject({ toPay: 0, surplus: 69 })
  })
})

it('a coupon with factors counts on what is open to discounts', () => {
  const sums = { openGoods: 100, openRooms: 50, openServices: 0 }
  const coupon = { CouponType: 2 as const, CouponValue: '0.8,0.9,1' }
  const open = { open_billing_discount: 'True' }
  // Goods give 100 × 0.2 = 20, and rooms 50 × 0.9 × 0.1 = 4.5, after the member's own rate;
  // without a room rate only the 20 is expected.
  expect(couponWorth(coupon, sums, { roomPercent: 0.9 }, open)).toBe(24.5)
  expect(couponWorth(coupon, sums, {}, open)).toBe(20)
})

it('a kind that comes as a text is the same coupon', () => {
  const coupon = readCoupon({ CouponType: '1', CouponValue: '30' } as unknown as IssuedCoupon)
  expect(couponWorth(coupon, { openGoods: 0, openRooms: 0, openServices: 0 }, {}, {})).toBe(30)
})

it.each([
  [true, 24],
  ['True', 24],
  ['False', 0]
])('goods that are shared "%s" owe their supplier %d', (Ishare, ShareMoney) => {
  const lines = [line(30, 2, { Ishare, ShareMoney: 12 })]
  expect(sumsOf({ ...ask, bills: [bill(60, 0, 0, { lines })] })).toMatchObject({ ShareMoney })
})

describe('points', () => {
  const percent = {
    CashNum: 100,
    IsCashPercent: 1,
    CashPercentNum: 10,
    CashMaxPercent: 5000,
    CashMaxNum: 0,
    RefPoint: 0
  }
  const most = { ...percent, IsCashPercent: 0, CashMaxNum: 300, CashMaxPercent: 1000 }
  // A tenth of 200 at 100 points each allows 2000, and exactly that many pass. 9000 exceeds this
  // limit as well as the 6000 held, and the shortage is what is told. A maximum of 0 allows no
  // points, rather than any number.
  it.each([
    [2000, percent, undefined],
    [2500, percent, '本次使用积分最大为2000'],
    [9000, percent, '会员积分不够'],
    [301, most, '单次使用积分最大为300'],
    [1, { ...percent, CashMaxPercent: 0 }, '单次使用积分最大为0'],
    [1, { ...percent, CashNum: 0 }, '当前积分不能抵现'],
    [-5, percent, '请输入正确积分']
  ])('%d points', (points, rules, refusal) => expect(pointsRefusal(points, 6000, 200, rules)).toBe(refusal))
})
