/*
 * Checks how a recorded payment is told from another desk's: by operator, kind of payment and
 * delay, then after the computer's clock was set between save and check. The mocked shop time runs
 * on `performance.now()`, so setting the system clock doesn't move it.
 */
import { expect, it, vi } from 'vitest'
import { formatDate } from '../../core/dates'
import { noted, ownSave } from './sent'

const shop = vi.hoisted(() => ({ began: Date.now() - performance.now() }))
vi.mock('../../core/shopTime', () => ({
  readShopTime: async () => {},
  shopNow: () => new Date(shop.began + performance.now())
}))
vi.mock('../../core/session', () => ({ session: { get: () => '沈岚' } }))

const cash = { paytype: 0, payValue: 150, realValue: 150, barcode: '' } as const
const phone = { ...cash, paytype: 2 } as const

it.each([
  ['cash that was saved late', cash, '沈岚', 26, true],
  ['cash of another operator', cash, '顾青', 1, false],
  ['cash of another day', cash, '沈岚', -600, false],
  ['a payment by phone that was saved at once', phone, '沈岚', 1, true],
  ['one that the same operator may have taken at another desk', phone, '沈岚', 26, false]
])('%s', async (_what, payment, name, later, isOwn) => {
  const at = Date.now()
  const time = formatDate('YYYY-mm-dd HH:MM:SS', new Date(at + later * 1000))
  expect((await ownSave({ by: '沈岚', at }, [payment]))(name, time)).toBe(isOwn)
})

it.each([40 * 60_000, -13 * 3_600_000])('a save is known again after the clock was set by %d ms', async by => {
  vi.useFakeTimers()
  // Both clocks are faked from here on, so the shop's start has to be taken from them anew.
  shop.began = Date.now() - performance.now()
  const { sent, send } = noted(async () => formatDate('YYYY-mm-dd HH:MM:SS', new Date()))
  // Had `send()` not noted the time again, this minute would put the record 60 seconds after it,
  // beyond the 5 a phone payment is allowed.
  await vi.advanceTimersByTimeAsync(60_000)
  const time = await send()
  vi.setSystemTime(Date.now() + by)
  await vi.advanceTimersByTimeAsync(20_000)
  expect((await ownSave(sent, [phone]))('沈岚', time)).toBe(true)
  vi.useRealTimers()
})
