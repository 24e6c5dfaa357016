// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { loadCheckout } from './loadCheckout'

/** The bill as the server has it. */
const sent = vi.hoisted(() => ({ vipcard: 0, asked: [] as unknown[] }))
// The rest of the module stays real, as `loadCheckout` tells failures apart by its
// `RequestFailure`.
vi.mock('../../core/requests', async original => ({
  ...(await original<object>()),
  // One answer serves both the checkout and the room's bill. The payments of 30 on bill 55 and 20
  // on merged bill 56 make the 50 prepaid.
  async post(path: string, ask: { type?: number }) {
    const bill = [{ Id: 55, phraseMoney: 100, vipcard: sent.vipcard }]
    const merged = {
      MergeBill: [{ Id: 56, phraseMoney: 50 }],
      pay: [{ paymoney: 30, orderdate: '2027-01-05 18:00:00' }],
      mergebillPay: [{ bill_id: 56, paymoney: 20 }]
    }
    if (path !== 'Activity/GetActivityListGoods') return { code: '1', result: { bill, ...merged } }
    sent.asked.push(ask.type)
    return { code: '1', result: [{ ActName: ask.type ? '散客' : '会员', ActInfo: '[]' }] }
  }
}))

// Activities are asked for before the bill is there, by the member this desk knows: type 0 for
// members, 1 for others. If the bill's `vipcard` says otherwise, the other kind is fetched as well
// and replaces the first, as in [1, 0].
it.each([
  ['the member whom this desk knows', 7, 7, [0], '会员'],
  ['nobody, as this desk knows', undefined, 0, [1], '散客'],
  ['a member whom another desk has linked', undefined, 7, [1, 0], '会员'],
  ['nobody any more', 7, 0, [0, 1], '散客']
])('a bill of %s has the activities of its own kind', async (_whose, known, vipcard, asked, name) => {
  Object.assign(sent, { vipcard, asked: [] })
  const loaded = await loadCheckout(3, 55, known)
  // what was prepaid on a merged bill counts as well
  expect(loaded).toMatchObject({ basis: { activities: [{ ActName: name }], prepaid: 50 } })
  expect(sent.asked).toEqual(asked)
})
