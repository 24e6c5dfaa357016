/*
 * Checks how a recharge names its ways of payment, and when it may be taken back.
 */
import { expect, it } from 'vitest'
import { mayCancel, returnWay } from './record'

it.each([
  [{ PayCash: 30, PayWx: 50 }, '现金,微信'],
  [{ PayUnion: 1, PayOther: 2 }, 'POS刷卡,其它'],
  [{}, ''],
  [{ PayCash: 30, ChangeInfo: '提现到余额' }, '积分兑换余额']
])('a recharge with %o was paid by "%s"', (record, way) => {
  // Spread before the record, so each case names only what differs, and the unnamed ways stay at
  // 0, which returnWay leaves out.
  const none = { ChangeInfo: '会员充值增加余额', PayCash: 0, PayWx: 0, PayZfb: 0, PayUnion: 0, PayOther: 0 }
  expect(returnWay({ ...none, ...record })).toBe(way)
})

it.each([
  // 100.3 less 0.2 is a little more than 100.1 for a computer
  [100.3, 0.2, 100.1, true],
  [120, 20, 99.99, false],
  [120, 20, 100, true]
])('%d yuan with a gift of %d can be taken back from %d: %s', (ChangeMoney, SongMoney, Money, can) =>
  expect(mayCancel({ ChangeMoney, SongMoney, Money })).toBe(can)
)
