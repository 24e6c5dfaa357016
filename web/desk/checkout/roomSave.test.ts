/*
 * Puts three bills through the payment helpers and into the save request, to pin down its two
 * different orders.
 */
import { expect, it } from 'vitest'
import { emptyEntry, pay } from '../../shared/payment/entry'
import { sumsOf } from '../../shared/payment/sums'
import { saveFields } from '../../shared/payment/toSave'
import type { CheckoutBill } from './loadCheckout'
import { roomSave } from './roomSave'

it('names the bills and their lines in the orders that the server expects', () => {
  const bill = (Id: number) =>
    ({ bill: { Id }, phraseMoney: 10, roomMoney: 0, serviceMoney: 0, lines: [{ id: 10 * Id, price: 10 }] }) as never
  const basis = {
    bills: [bill(1), bill(2), bill(3)] as CheckoutBill[],
    activities: [],
    onStandingPrice: false,
    prepaid: 0,
    rounding: false
  }
  const { bills, ...sums } = sumsOf(basis)
  const entry = pay(30, emptyEntry(), 0, 50)
  const ask = saveFields(sums, entry, { memo: ' 靠窗 ', staffid: 7 })
  const save = roomSave({ ask, basis, bills, sums, entry, payments: [] }, 5, '')
  // Bill 1 is the room's own. The lines are gathered with the merged bills first and the own bill
  // last, before `reverse` turns the merged ones round in place, so the lines run 20, 30, 10 while
  // the ids read 1,3,2.
  expect(save.billids).toBe('1,3,2')
  expect(save._list.map(({ id }) => id)).toEqual([20, 30, 10])
  expect(save).toMatchObject({ activityid: 1, memid: 0, totalmoney: 30, memo: '靠窗', djqid: '', memberye: 0 })
  expect(JSON.parse(save.paytypes)).toEqual([{ paytype: 0, payValue: 50, realValue: 30, barcode: '' }])
})
