/*
 * Checks when activities hold and what they do at a checkout or a recharge: discounts by weekday,
 * hour and date, discounts for members, and coupons that are given and taken back. The tests run
 * the real books on a company that is reset before each of them, and fill it with `fillShops`
 * where they need bills and members. They share one clock that `deed()` moves on, so the order of
 * calls decides at what time a step happens.
 */
import { beforeEach, expect, it } from 'vitest'
import { noTimes, writeTimes, type GiftActivity, type GiftLine, type TimeRule } from '../../../contract'
import { dayText, minutesLater } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import type { Deed } from '../visit'
import { billById } from './bills'
import { cancelRecharge, recharge } from './cards'
import { noTerms, reopen, settle } from './checkout'
import { coupons, couponsOf, useCoupon } from './coupons'
import { cents } from './fees'
import { activities, discountsFor, saveActivity } from './marketing'
import { memberOf } from './members'
import { activitiesFor, quote } from './prices'

let clock: Date
beforeEach(() => {
  resetCompany()
  clock = new Date()
})
/**
 * Each call is a minute later than the one before, and afterwards `clock` is the time of the
 * latest deed.
 */
function deed(): Deed {
  clock = minutesLater(clock, 1)
  return { shop: company.shops[0]!, operator: company.staff[0]!, at: clock }
}

/**
 * In force at any date, as `OverTime` 1 skips the check of days. Role '0' keeps it from walk-ins,
 * since `discountsFor` gives them only those with '1'.
 */
const plain = {
  Id: 0,
  ActName: '测试',
  Role: '0' as '0' | '1',
  OverTime: 1 as 0 | 1,
  StartTime: '',
  EndTime: '',
  Online: 1 as const,
  Offline: 1 as const,
  State: 0 as const,
  Sendway: 0,
  Coups: '',
  type: [] as [],
  checkAll: false,
  isIndeterminate: false
}
const discount = (times: Partial<TimeRule>, more: Partial<typeof plain> = {}) =>
  saveActivity(deed(), {
    ...plain,
    ...more,
    ActType: 9,
    ActTime: writeTimes({ ...noTimes(), ...times }),
    ActInfo: '[{"value1":"5","value2":"碧螺春","value3":"3"}]'
  })

/**
 * Both ends belong to the range. Only the hour is compared, so 14 to 17 lasts until 17:59.
 */
const range = (start: number, end: number) => ({ isOn: true, start, end })
// 5 March 2027 is a Friday
it.each<[string, Partial<TimeRule>, Partial<typeof plain>, holds: string[], ends: string[]]>([
  ['on weekends', { weekdays: [6, 7] }, {}, ['03-06 00:00', '03-07 23:59'], ['03-05 23:59', '03-08 00:00']],
  ['from 14 to 17', { hours: range(14, 17) }, {}, ['03-05 14:00', '03-05 17:59'], ['03-05 13:59', '03-05 18:00']],
  [
    'from the 5th to the 7th',
    { days: range(5, 7) },
    {},
    ['03-05 00:00', '04-07 23:59'],
    ['03-04 23:59', '03-08 00:00']
  ],
  [
    'on two days',
    {},
    { OverTime: 0, StartTime: '2027-03-05T00:00:00', EndTime: '2027-03-06' },
    ['03-05 00:00', '03-06 23:59'],
    ['03-04 23:59', '03-07 00:00']
  ]
])('a discount holds %s, and at no other time', (_name, times, more, holds, ends) => {
  discount(times, more)
  const { shop } = deed()
  const inForce = (time: string) =>
    discountsFor(shop, true, new Date(`2027-${time}`)).some(({ ActName }) => ActName === '测试')
  // Comparing whole lists shows in one failure which of the times went wrong.
  expect([holds.map(inForce), ends.map(inForce)]).toEqual([holds.map(() => true), ends.map(() => false)])
})

it('a discount for members is none for a walk-in', () => {
  const { shop } = deed()
  discount({})
  discount({}, { ActName: '所有人', Role: '1' })
  const names = (isMember: boolean) => discountsFor(shop, isMember, clock).map(({ ActName }) => ActName)
  expect(names(true)).toEqual(expect.arrayContaining(['测试', '所有人']))
  expect(names(false)).toContain('所有人')
  expect(names(false)).not.toContain('测试')
})

// `minutes` count from the midnight at which the discount ends, `isTaken` tells whether the
// payment claims it, and `isDone` whether the checkout goes through.
it.each([
  ['keeps a discount that ended while its money was taken', 10, true, true],
  ['has no more of a discount that is over', 40, true, false],
  ['that knew of no discount is paid in full', 40, false, true]
])('a checkout %s', (_name, minutes, isTaken, isDone) => {
  fillShops()
  const { shop } = deed()
  discount({}, { OverTime: 0, StartTime: '2020-01-01', EndTime: dayText(clock) })
  // New activities are pushed at the end, so the last one is the discount just saved. Its goods
  // are replaced by some that bill 13 contains.
  Object.assign(activities(shop).at(-1)!, { ActInfo: '[{"value1":"5","value2":"武夷大红袍","value3":"5"}]' })
  const bill = billById(shop, 13)
  const midnight = new Date(clock.getFullYear(), clock.getMonth(), clock.getDate() + 1)
  const at = minutesLater(midnight, minutes)
  // Priced at the late time, but with the activities of 23:59, when the discount still held.
  const before = quote(shop, bill, at, activitiesFor(shop, bill, minutesLater(midnight, -1)))
  // Makes sure that the discount matters to this bill; otherwise the cases below would prove
  // nothing.
  expect(before.activity).toBeGreaterThan(quote(shop, bill, at).activity)

  const { total } = before
  const activity = isTaken ? before.activity : 0
  // If 90 were due after a discount of 5, claiming it pays 90 and not claiming it pays 95.
  const payments = [{ type: 0 as const, money: cents(before.due + before.activity - activity) }]
  const pay = () => settle({ ...deed(), at }, bill, { ...noTerms, total, activity, payments })
  if (isDone) expect(pay()).toHaveLength(1)
  else expect(pay).toThrow('活动优惠已变化')
})

const gift = (ActType: GiftActivity['ActType'], lines: GiftLine[]) =>
  saveActivity(deed(), { ...plain, ActType, ActTime: writeTimes(noTimes()), ActInfo: JSON.stringify(lines) })
/**
 * Calls `deed()` twice, so counting moves the clock on by two minutes.
 */
const held = (id: number) => couponsOf(deed().shop, memberOf(deed().shop, id), clock).length

it('a checkout gives coupons once, and takes them back when it is undone', () => {
  fillShops()
  // The bill reaches 1 but not 99999, so two coupons are expected and not seven.
  gift(6, [
    { value1: '1', value2: 2, value3: 1 },
    { value1: '99999', value2: 5, value3: 1 }
  ])
  const before = held(1)
  const bill = billById(deed().shop, 13)
  const pay = () => {
    const { total, activity, due } = quote(deed().shop, bill, clock)
    settle({ ...deed(), at: clock }, bill, { ...noTerms, total, activity, payments: [{ type: 0, money: due }] })
  }
  pay()
  expect(held(1)).toBe(before + 2)
  reopen(deed(), 13, { goesOn: false })
  expect(held(1)).toBe(before)
  pay()
  expect(held(1)).toBe(before + 2)
  // The second payment gave two new coupons; those of the first stay on record as revoked.
  expect(coupons(deed().shop).filter(({ source, StateType }) => source === 13 && StateType === 4)).toHaveLength(2)

  // one is used before the bill is opened again
  const own = couponsOf(deed().shop, memberOf(deed().shop, 1), clock).find(({ source }) => source === 13)!
  useCoupon(deed(), memberOf(deed().shop, 1)!, own.Id, 12)
  reopen(deed(), 13, { goesOn: false })
  pay()
  // Reopening revokes the unused coupon only. The activity promises two again, the used one counts
  // towards them, and so just one is given anew.
  expect(held(1)).toBe(before + 1)
})

it('a checkout takes no more off for a coupon than it is worth', () => {
  fillShops()
  const { shop } = deed()
  const couponId = couponsOf(shop, memberOf(shop, 1), clock)[0]!.Id
  const pay = (coupon: number) => () => {
    const bill = billById(shop, 13)
    const { total, activity, due } = quote(shop, bill, clock)
    const payments = [{ type: 0 as const, money: cents(due - coupon) }]
    return settle({ ...deed(), at: clock }, bill, { ...noTerms, total, activity, coupon, couponId, payments })
  }
  // The payment shrinks by the same amount as the coupon grows, so the sums agree and only the
  // coupon's worth of 30 can be the reason to refuse. The refused attempt must leave the bill open
  // for the next line.
  expect(pay(31)).toThrow('优惠券抵扣金额不正确')
  expect(pay(30)()).toHaveLength(1)
})

it('a recharge gives what it reaches, as long as it stands; what may not be given is left out', () => {
  fillShops()
  gift(8, [
    { value1: '500', value2: 1, value3: 1 },
    // one for each member
    { value1: '500', value2: 2, value3: 4 }
  ])
  const before = held(3)
  const { CardID, CardName } = memberOf(deed().shop, 3)!
  const put = (money: number) =>
    recharge(deed(), {
      payLog: {
        MemID: 3,
        CardID,
        CardName,
        PayMoney: money,
        RealMoney: money,
        PrivilegeName: '',
        PrivilegeInfo: '',
        PayCash: money,
        SongMoney: 0,
        SongPoint: 0
      },
      StaffID: 13
    })
  put(499)
  expect(held(3)).toBe(before)
  const { Id } = put(500)
  // 500 reaches both lines, but only the first adds a coupon: `giveFor` swallows the refusal for
  // two of definition 4 and the recharge still stands.
  expect(held(3)).toBe(before + 1)
  cancelRecharge(deed(), Id)
  expect(held(3)).toBe(before)
})
