// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { GoodsBill } from './goodsBill'
import { ownWindow } from './windows'
import { drop, keep, keyOf, till, type Payment } from './till'
import { useCheckout, type Basis, type CheckoutHost } from './useCheckout'

/** What comes while the cashier is asked something, and the answers of the shop. */
const { asked, prompted, post } = vi.hoisted(() => ({
  asked: vi.fn(async (_text: string) => true),
  prompted: vi.fn(async (): Promise<unknown> => undefined),
  post: vi.fn(async (_path: string): Promise<unknown> => ({ code: '1', result: [] }))
}))
vi.mock('../../core/say', async original => ({
  ...(await original<object>()),
  ask: asked,
  say: { error() {}, warning() {}, success() {} }
}))
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post }))
vi.mock('./openAlone', () => ({ openAlone: prompted }))
// lastSettled answers undefined before and after a save, so each save here counts as the last one,
// and no success dialog opens.
vi.mock('./results')

const key = keyOf.sale(1)

/** Money that was taken for this checkout in another window, which has closed since. */
const arrive = (amount = 100) =>
  keep({ id: '1', key, name: '商品销售', payway: 2, amount, at: 0, window: ownWindow, log_no: 'L1' } as Payment)

/** Goods for 100 yuan, bought by a member. */
async function begin() {
  const line = { goods_id: 1, price: 100, discountprice: 100, quantity: 1, total: 100, ispz: 0, IsDiscount: 0 }
  const bill = { lines: [{ ...line, MemberZk: '' }], phraseMoney: 100, roomMoney: 0, serviceMoney: 0 }
  // An empty object means saved, with no payments listed; undefined would mean that it was not
  // saved.
  const save = vi.fn<CheckoutHost<GoodsBill>['save']>(async () => ({}))
  const host = {
    of: { key, name: '商品销售' },
    booking: () => ({ about: key, name: '' }),
    staffid: () => 1,
    saved() {}
  }
  const checkout = useCheckout<GoodsBill>({ ...host, save })
  const basis = {
    bills: [bill],
    member: { vipcard: 1 },
    activities: [],
    onStandingPrice: true,
    prepaid: 0,
    rounding: false
  }
  const start = (more?: object) => checkout.start({ ...basis, ...more } as unknown as Basis<GoodsBill>)
  start()
  return { checkout, save, start }
}

beforeEach(() => void vi.resetAllMocks())
// The tests share one key, so money left in till would be found by the next start and lock that
// checkout.
afterEach(async () => {
  for (const payment of till.values()) await drop(payment)
})

it('nobody is asked for a code who pays cash by the time that the discount is allowed', async () => {
  let tellLimit = () => {}
  post.mockImplementation(async path => {
    if (path === 'Setting/Get_Yhqj') await new Promise<void>(resolve => (tellLimit = resolve))
    return { code: '1', result: [] }
  })
  const { checkout } = await begin()
  checkout.setManualDiscount(5)
  const choosing = checkout.chooseType(2)
  // the shop is asked for the limit by now
  await new Promise(resolve => setTimeout(resolve))
  // Cash becomes current while the scan waits for the limit. Once the scan goes on, payType is 0
  // and no longer the 2 it began with, so it returns before scanPay.
  await checkout.chooseType(0)
  tellLimit()
  await choosing
  expect(prompted).not.toHaveBeenCalled()
  expect(checkout.payType).toBe(0)
})

it.each(['freeOrder', 'hangBill'] as const)('money that turns up ends %s: it has paid the bill', async close => {
  const { checkout, save } = await begin()
  await checkout[close](true)
  await arrive()
  // countTaken finds the 100 that arrived, clears closing and starts anew; this press ends there
  // without a save, and the next one finds nothing new.
  await checkout.paymoney()
  expect(save).not.toHaveBeenCalled()
  expect(checkout.closing).toBeUndefined()
  await checkout.paymoney()
  expect(JSON.parse(save.mock.calls[0]![0].ask.paytypes)).toMatchObject([{ paytype: 2, realValue: 100 }])
})

it('money that turns up while the cashier is asked something is looked at before anything is saved', async () => {
  const { checkout, save } = await begin()
  await checkout.chooseType(1)
  checkout.setAmount(100)
  // Type 1 already covers the 100, so 50 in cash is more than needed and makes paymoney ask.
  await checkout.chooseType(0)
  checkout.setAmount(50)
  // The answer is yes, so it is the second call of countTaken, right before the save, that has to
  // stop it.
  asked.mockImplementationOnce(async () => {
    await arrive(30)
    return true
  })
  await checkout.paymoney()
  expect(asked).toHaveBeenCalledOnce()
  expect(save).not.toHaveBeenCalled()
  expect(checkout.locked).toBe(true)
})

it('neither the password of one card nor what was to come from it counts for another', async () => {
  const { checkout, save, start } = await begin()
  prompted.mockResolvedValue(true)
  // Not saved, the checkout stays open, so the next member can start in the same one.
  save.mockResolvedValue(undefined)
  for (const vipcard of [2, 3]) {
    start({ member: { vipcard, Money: 100, YzType: 1 } })
    checkout.enter(8)
    checkout.setAmount(100)
    await checkout.paymoney()
    expect(save).toHaveBeenCalledTimes(vipcard - 1)
  }
  expect(prompted).toHaveBeenCalledTimes(2)
  // the next one is being typed
  checkout.awaitMember('139')
  // Type 8 is still current, so these 60 are to come from a balance. They were typed after
  // awaitMember, but member 4 is not the one of the basis until now, so typedSince drops them and
  // all 100 are due.
  checkout.setAmount(60)
  start({ member: { vipcard: 4, Money: 100 } })
  expect(checkout.due).toBe(100)
})

it('an Enter before the new sums pays only what counts on them as it was seen', async () => {
  const { checkout, save, start } = await begin()
  const less = { lines: [], phraseMoney: 80, roomMoney: 0, serviceMoney: 0 }
  // The bill is 100 at first. 100 typed against it counts for only 90 on the first new bill, so
  // paid() differs from what was seen and nothing is saved. Then 80 typed against 90 counts in
  // full on 80 as well, and is saved.
  for (const bill of [{ ...less, phraseMoney: 90 }, less]) {
    checkout.enter(1)
    let answer = () => {}
    const reading = checkout.alone('load', () => new Promise<void>(resolve => (answer = resolve)))
    checkout.setAmount(bill === less ? 80 : 100)
    const paying = checkout.payAwaited()
    // newSums lets a timer pass after the load, which gives this start its turn before the amounts
    // are compared.
    const begun = reading.catch(() => {}).then(() => start({ bills: [bill] }))
    answer()
    await Promise.all([begun, paying])
    expect(checkout.due).toBe(0)
    expect(save).toHaveBeenCalledTimes(bill === less ? 1 : 0)
  }
})
