/*
 * Hands single orders to buttonsOf and compares the labels joined with spaces, which fixes both
 * the set of buttons and their sequence. The sequence is the key order of the table in buttons.ts,
 * so moving a key there changes these texts.
 */
import { expect, test } from 'vitest'
import type { MallOrder } from '../../../contract'
import { buttonsOf } from './buttons'

const prepaid = { isyufu: 'true', orderamount: 100, realMoney: 30, weikuan: 0, paytime: '2027-01-01 10:00:00' }
const full = { ...prepaid, isyufu: 'false', realMoney: 100 }

test.each([
  [10, null, prepaid, '去支付 取消订单'],
  [30, null, prepaid, '尾款支付'],
  [50, null, full, '确认收货 申请售后'],
  [50, 20, full, '确认收货 申请售后 审核未通过'],
  [60, null, prepaid, '尾款支付 申请售后 入库'],
  [70, 20, full, '再次购买 审核未通过'],
  [90, 0, prepaid, '审核中'],
  [90, 10, full, '售后单填写'],
  [90, 30, full, '等待卖家收货'],
  [90, 35, full, ''],
  [90, 100, full, '查看退款'],
  // nobody pays the rest of what was closed
  [200, null, prepaid, '']
] as const)('an order in %i with a return in %s', (orderstate, orderreturnstate, money, buttons) => {
  expect(buttonsOf({ ...money, orderstate, orderreturnstate } as MallOrder).join(' ')).toBe(buttons)
})
