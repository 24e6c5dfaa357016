// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import type { MallOrder } from '../../../contract'
import { ordersFrom } from './steps'

// Each case pairs fields as sent with the same fields as read: '0' becomes the number 0, while
// null has to stay null, since the two mean different things.
test.each([
  [
    { orderstate: '90', orderreturnstate: '0', realMoney: '12.5' },
    { orderreturnstate: 0, realMoney: 12.5 }
  ],
  [
    { orderstate: '90', orderreturnstate: null, Ishare: 'false' },
    { orderreturnstate: null, Ishare: false }
  ],
  [
    { orderstate: 90, orderreturnstate: 20, isyufu: true },
    { orderreturnstate: 20, isyufu: 'true' }
  ]
])('an order %j is read as it is meant', async (sent, read) => {
  const rows = [sent as unknown as MallOrder]
  const answer = ordersFrom(async () => ({ code: '1', result: { rows, total: 1 } }))
  const asked = { page: 1, rows: 10, orderstate: 0, sdt: '', edt: '', billcode: '' } as const
  // Only the fields named here are compared; orderstate has to be the number 90 even where it was
  // sent as text.
  expect(await answer(asked)).toMatchObject({ result: { rows: [{ orderstate: 90, ...read }] } })
})
