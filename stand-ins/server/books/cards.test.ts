/*
 * Checks that cancelling a recharge or an exchange restores the member's balances and level, and
 * that a refused cancel leaves them alone. The tests run the real card functions on a freshly
 * filled company, whose first member starts with 860 in money, 100 in gift money and 5200 points.
 */
import { beforeEach, expect, it } from 'vitest'
import type { MemberRecharge } from '../../../contract'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import type { Deed } from '../visit'
import { cancelRecharge, cardMoves, exchangePoints, payByCard, recharge } from './cards'
import { levelOf, memberOf, type Member } from './members'
import { savePlan } from './levels'
import { shopSettings } from './settings'

const deed = (): Deed => ({ shop: company.shops[0]!, operator: company.staff[0]!, at: new Date() })
const sums = ({ Money, GiftMoney, Point }: Member) => [Money, GiftMoney, Point]
/** 500 yuan in cash, with 50 on top and 25 points. */
function topUp(MemID = 1) {
  // `PayMoney` must equal the sum of the payment parts, here cash alone, or `recharge` refuses.
  const payLog = { MemID, PayMoney: 500, RealMoney: 550, PayCash: 500, SongMoney: 50, SongPoint: 25 }
  return recharge(deed(), { payLog, StaffID: 13 } as MemberRecharge)
}

let member: Member
beforeEach(() => {
  resetCompany()
  fillShops()
  // Looked up after the refill, so that no test sees balances changed by another.
  member = memberOf(company.shops[0]!, 1)!
})

it.each([
  ['an account of its own', true, [1360, 150, 5225]],
  ['no account of its own', false, [1410, 100, 5225]]
])('a gift that has %s comes and goes with its recharge', (_, hasGifts, after) => {
  shopSettings(company.shops[0]!).Isgiftmember = hasGifts
  const before = sums(member)
  const { Id } = topUp()
  expect(sums(member)).toEqual(after)
  cancelRecharge(deed(), Id)
  expect(sums(member)).toEqual(before)
})

it('a recharge whose gift is spent stays, and changes nothing', () => {
  const { Id } = topUp()
  payByCard(deed(), member, { money: 0, gift: 120, points: 0 }, 13)
  // Only 150 - 120 = 30 of gift money is left, and taking back 50 would fall below 0.
  expect(() => cancelRecharge(deed(), Id)).toThrow('会员余额不足')
  expect(sums(member)).toEqual([1360, 30, 5225])
})

it('points that became balance come back with a cancel', () => {
  const before = sums(member)
  exchangePoints(deed(), member, 1000)
  expect(sums(member)).toEqual([870, 100, 4200])
  // `exchangePoints` returns nothing, so its record is taken as the newest move.
  cancelRecharge(deed(), cardMoves(company.shops[0]!).at(-1)!.Id)
  expect(sums(member)).toEqual(before)
})

it('a member moves up once the plan of the level is fulfilled, and back with the recharge that did it', () => {
  const plan = { Id: member.Level, MemLevel_ID: member.Level, UpLevelID: 3, UpLevelName: '岚山贵宾', UpLevelDown: 0 }
  savePlan(deed(), { ...plan, UpLevelType: '2', UpLevelNum: '1000' })
  topUp()
  expect(levelOf(company.shops[0]!, member).LevelName).toBe('雅茶会员')
  // The second 500 reaches the 1000 of the plan, so this recharge records the rise that its cancel
  // undoes.
  const { Id } = topUp()
  expect(levelOf(company.shops[0]!, member).LevelName).toBe('岚山贵宾')
  cancelRecharge(deed(), Id)
  expect(levelOf(company.shops[0]!, member).LevelName).toBe('雅茶会员')
})
