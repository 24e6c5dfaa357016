/*
 * Checks what a cart keeps of the user's typing when it is read again, and which ticked lines are
 * bought together.
 */
import { expect, test } from 'vitest'
import type { MallCartLine } from '../../../contract'
import { keepTyped, ofOneSupplier } from './lines'

const line = (Id: number, StoreShopID: number, Num = 1): MallCartLine => ({
  Id,
  StoreShopID,
  ShopName: '',
  WareGoodsId: Id,
  WareGoodsName: '',
  SpecificationsName: '',
  GoodsName: '',
  GoodId: Id,
  CoverImage: null,
  Price: 10,
  ActivityPrice: 10,
  Num,
  GoodsType: 1,
  Isyufu: 'false',
  Yufumoney: 0,
  Ishare: false,
  ShareMoney: 0
})

test('what was typed survives a cart that is read anew; what another desk has changed is taken over', () => {
  const before = keepTyped([line(1, 9, 2), line(2, 9, 2), line(3, 9)], [])
  before[0]!.wanted.count = 12
  before[1]!.wanted.memo = '周五前到'
  const after = keepTyped([line(1, 9, 3), line(2, 9, 5)], before)
  expect(after.map(({ wanted }) => [wanted.count, wanted.memo])).toEqual([
    [12, ''],
    [5, '周五前到']
  ])
})

test('the line that was ticked first says whose goods are bought', () => {
  const lines = keepTyped([line(1, 9), line(2, 10), line(3, 9)], [])
  const bought = (...ticked: number[]) => ofOneSupplier(ticked, lines).map(({ Id }) => Id)
  expect([bought(3, 2, 1), bought(2, 1), bought(7, 1), bought()]).toEqual([[3, 1], [2], [1], []])
})
