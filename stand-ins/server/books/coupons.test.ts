/*
 * Runs coupon definitions and gifts through the books and checks what a member may then do with
 * the coupon. A helper saves a definition, registers a member and returns closures bound to both,
 * so a test speaks only in days counted from a fixed Wednesday. The books are shared state, reset
 * before each test, and a definition has to exist before anything can be given of it.
 */
import { beforeEach, expect, it } from 'vitest'
import { minutesLater } from '../clock'
import { company, resetCompany } from '../company'
import type { Deed } from '../visit'
import {
  couponDefinitions,
  couponFault,
  coupons,
  couponsOf,
  deleteDefinition,
  giveCoupon,
  issueCoupons,
  saveDefinition,
  useCoupon
} from './coupons'
import { register } from './members'

const day = 24 * 60
/** A Wednesday. */
const wednesday = new Date(2027, 0, 6, 15)
/**
 * The clock is passed in with the deed, so a gift on day 0 and a look on day 4 need no waiting.
 */
const on = (days: number): Deed => ({
  shop: company.shops[0]!,
  operator: company.staff[0]!,
  at: minutesLater(wednesday, days * day)
})

beforeEach(resetCompany)

function define(more: object = {}) {
  const { shop } = on(0)
  saveDefinition(on(0), {
    CouponName: '午茶券',
    CouponType: '1',
    CouponValue: '20',
    ValidityType: '1',
    Weeks: '[1,2,3,4,5,6,7]',
    IsUseOnline: 1,
    ...more
  })
  // Saving returns nothing, but a new definition is pushed at the end of the list, so the last one
  // is ours.
  const { Id } = couponDefinitions(shop).at(-1)!
  const member = register(on(0), { CardName: '温如玉', Mobile: '13611112222', Level: 1 })
  /** Whether the member's first coupon may be used on that day; why not, or that it is gone. */
  const fault = (days: number) => {
    // Ended coupons are already filtered out here, which is why an expired one shows as 'gone' and
    // not as a fault.
    const [held] = couponsOf(shop, member, on(days).at)
    return held ? couponFault(shop, held, on(days).at) : 'gone'
  }
  return { shop, Id, member, fault, give: (days = 0, count = 1) => giveCoupon(on(days), member, Id, count) }
}

// Days count from Wednesday, 6 January. Start day 2 with 3 days waits one day: usable on days 1 to
// 3, gone on 4. The picked dates become 7 and 8 January once twelve hours are added, so days 1 and
// 2. Days 3 and 4 are Saturday and Sunday, and Sunday is 7 in Weeks.
it.each<[name: string, definition: object, open: number[], closed: number[], gone: number[]]>([
  ['for ever', {}, [0, 999], [], []],
  ['three days from the second on', { ValidityType: '3', PassTimeStartDay: '2', PassTimeDay: '3' }, [1, 3], [0], [4]],
  [
    'between two dates, whatever time zone they were picked in',
    { ValidityType: '2', PassTimeStart: '2027-01-06T16:00:00.000Z', PassTimeEnd: '2027-01-08T05:00:00.000Z' },
    [1, 2],
    [0],
    [3]
  ],
  ['at weekends', { Weeks: '[7,6]' }, [3, 4], [0, 5], []]
])('a coupon holds %s', (_name, definition, open, closed, gone) => {
  const { fault, give } = define(definition)
  give()
  expect(open.map(fault)).toEqual(open.map(() => undefined))
  // A closed day needs a real reason while the coupon is still held.
  expect(closed.map(fault).every(why => why && why !== 'gone')).toBe(true)
  expect(gone.map(fault)).toEqual(gone.map(() => 'gone'))
})

// Each refused gift would pass its limit: 2 + 2 over 3 in all, 2 + 1 over 2 for the member. The
// daily limit counts afresh, so day 1 allows one more and refuses the second.
it.each<[definition: object, given: [days: number, count: number][], refused: [days: number, count: number]]>([
  [{ cPreNum: '3' }, [[0, 2]], [1, 2]],
  [{ PeopleGet: '2' }, [[0, 2]], [1, 1]],
  [
    { PeopleDayGet: 1 },
    [
      [0, 1],
      [1, 1]
    ],
    [1, 1]
  ]
])('with %j no more are given than that', (definition, given, refused) => {
  const { shop, give } = define(definition)
  for (const one of given) give(...one)
  // A refused gift must leave no coupon behind, not even part of the count.
  const before = coupons(shop).length
  expect(() => give(...refused)).toThrow()
  expect(coupons(shop)).toHaveLength(before)
})

it('a second one on the same day stays in the pocket', () => {
  const { Id, member, fault, give, shop } = define({ PeopleDayUse: 1 })
  give(0, 2)
  useCoupon(on(0), member, couponsOf(shop, member, on(0).at)[0]!.Id, 0)
  // The used coupon is no longer held, so both looks concern the second one.
  expect([fault(0), fault(1)]).toEqual(['今天已经用过这种优惠券', undefined])
  // Used coupons keep their record too, and one record is enough to keep the definition.
  expect(deleteDefinition(on(0), Id)).toBe(false)
})

it('a paused coupon is not given until it goes on', () => {
  const { Id, give } = define()
  // Setting the state it already has is refused, so the pause must come before the restart.
  issueCoupons(on(0), Id, false)
  expect(give).toThrow('暂停')
  issueCoupons(on(0), Id, true)
  give()
})
