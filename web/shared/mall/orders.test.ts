/*
 * Checks the sums and words of orders against one prepaid order, of which each case changes only
 * the fields it is about.
 */
import { expect, test } from 'vitest'
import { mallOrderState, type MallOrder } from '../../../contract'
import { balanceOf, mayPayBalance, paidFor, payKind } from './orders'

const order = (given: Partial<MallOrder>) =>
  ({
    orderstate: 30,
    paytime: '2027-01-01 10:00:00',
    isyufu: 'true',
    Ishare: false,
    orderamount: 99.9,
    realMoney: 30,
    weikuan: 0,
    ...given
  }) as MallOrder

test('a balance is paid while its goods are bought, and never for an order that was closed', () => {
  const may = Object.values(mallOrderState).filter(orderstate => mayPayBalance(order({ orderstate })))
  // The list follows the order in which the contract declares its states.
  expect(may).toEqual([30, 50, 60, 70, 120])
  expect(mayPayBalance(order({ weikuan: 69.9 }))).toBe(false)
  // Of 99.9 less 30 paid, 69.9 is open; with that paid too it is 99.9. Without a paytime nothing
  // counts, whatever realMoney says.
  expect([balanceOf(order({})), paidFor(order({ weikuan: 69.9 })), paidFor(order({ paytime: '' }))]).toEqual([
    69.9, 99.9, 0
  ])
})

test.each([
  [{}, '预付'],
  [{ weikuan: 69.9 }, '预付/尾款已支付'],
  [{ isyufu: 'false', Ishare: true }, '共享'],
  [{ isyufu: 'false' }, '全款']
] as const)('an order with %j says %s', (given, kind) => {
  expect(payKind(order(given))).toBe(kind)
})
