/*
 * Checks, on small hand-made bills, how a change that got no answer is recognised by comparing the
 * lines now with those before. Additions must reach the amount that was ordered, removals must
 * leave no more than the rest. A move also needs a transfer record by the same person.
 */
import { expect, it } from 'vitest'
import type { RoomBillRecord } from '../../shared/bill/record'
import { hasMore, isMoved, isTaken } from './pieces'

/** Lines as [id, goods, quantity, gift?, state?]. */
const bill = (...lines: [number, number, number, (0 | 1)?, number?][]) =>
  ({
    currentBillDetail: lines.map(([id, goods_id, quantity, ispz = 0, state = 0]) => ({
      id,
      goods_id,
      quantity,
      ispz,
      state
    }))
  }) as RoomBillRecord

const tea = 5
const sugar = 19
const before = bill([1, tea, 2], [2, sugar, 1, 1])

it.each<[string, RoomBillRecord, boolean]>([
  ['nothing has come', before, false],
  ['a line of its own', bill([1, tea, 2], [2, sugar, 1, 1], [3, tea, 3], [4, sugar, 2, 1]), true],
  ['the server added it to the lines that were there', bill([1, tea, 5], [2, sugar, 3, 1]), true],
  ['a part of it', bill([1, tea, 5], [2, sugar, 1, 1]), false],
  ['fewer than were ordered, by another desk', bill([1, tea, 4], [2, sugar, 3, 1]), false],
  ['as many, but cancelled or paid for', bill([1, tea, 2], [2, sugar, 1, 1], [3, tea, 3, 0, 3], [4, sugar, 2]), false]
])('3 teas and 2 gifts of sugar: %s', (_name, now, isThere) => {
  // Tea stands here twice, so its quantities are added first: 2 + 1 = 3 more are needed, from 2 to
  // 5. Gifts of sugar have to go from 1 to 3.
  const goods = [
    { Id: tea, ispz: 0, quantity: 2 },
    { Id: sugar, ispz: 1, quantity: 2 },
    { Id: tea, ispz: 0, quantity: 1 }
  ] as const
  expect(hasMore(now, before, goods)).toBe(isThere)
})

it('as many of another order taker are not those of this one', () => {
  // The lines of `before` name no order taker, so for a given name the count starts at 0 and this
  // line alone adds 1. Without a name it goes from 2 to 3.
  const line = { ...bill([3, tea, 1]).currentBillDetail[0]!, opMasterName: '沈遥' }
  const now = { currentBillDetail: [...before.currentBillDetail, line] }
  const goods = [{ Id: tea, ispz: 0, quantity: 1 }] as const
  expect([undefined, '沈遥', '顾青'].map(taker => hasMore(now, before, goods, taker))).toEqual([true, true, false])
})

it.each<[string, RoomBillRecord, RoomBillRecord, number, boolean]>([
  ['the line is as it was', before, before, 1, false],
  ['one less', bill([1, tea, 1]), before, 1, true],
  ['one less, where two were meant', bill([1, tea, 1]), before, 2, false],
  ['the line is gone', bill(), before, 2, true],
  ['the line is cancelled', bill([1, tea, 2, 0, 3]), before, 2, true],
  ['a rest after fractions', bill([1, tea, 0.1]), bill([1, tea, 0.3]), 0.2, true],
  ['returned goods are taken back', bill(), bill([1, tea, -2, 0, 2]), 2, true]
])('taken off a line: %s', (_name, now, earlier, quantity, isGone) => {
  // For 0.3 less 0.2 the limit has to be rounded to 0.1: the bare floating-point difference lies
  // just below it, and the line would seem untouched.
  expect(isTaken(now, earlier, 1, quantity)).toBe(isGone)
})

it.each<[string, RoomBillRecord, string[], boolean | undefined]>([
  ['the line is as it was', before, [], false],
  ['it went to another table', bill([1, tea, 1]), ['顾青'], true],
  ['another desk has cancelled it', bill([1, tea, 1]), [], undefined],
  ['another desk has moved it', bill([1, tea, 1]), ['沈遥'], undefined]
])('one tea moved: %s', (_name, now, movers, isThere) => {
  const transBill = movers.map(MasterName => ({
    goodsname: '碧螺春',
    qty: 1,
    MasterName
  })) as RoomBillRecord['transBill']
  const line = { id: 1, GoodsName: '碧螺春' }
  // Undefined is neither yes nor no: the tea has left the line, but 顾青 has no new transfer that
  // accounts for it.
  expect(isMoved({ ...now, transBill }, { ...before, transBill: [] }, line, 1, '顾青')).toBe(isThere)
})
