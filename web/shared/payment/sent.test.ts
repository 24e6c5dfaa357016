import { expect, it, vi } from 'vitest'
import { formatDate } from '../../core/dates'
import { ownSave } from './sent'

vi.mock('../../core/shopTime', () => ({ readShopTime: async () => {}, shopNow: () => new Date() }))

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
