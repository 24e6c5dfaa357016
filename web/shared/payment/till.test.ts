// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { emptyEntry } from './entry'
import { bring, splitTaken } from './taken'
import { clear, till, type Money } from './till'

it('an answer that comes very late lets go of no money that was taken for the same thing since', async () => {
  const key = '1:prepaid:17'
  const take = (id: string): Money => {
    const money: Money = { id, key, name: 'A1', window: 'this', lines: [], notices: new Set() }
    till.set(key, money)
    return money
  }
  const first = take('first')
  await clear(first)
  const second = take('second')
  await clear(first)
  expect(till.get(key)).toBe(second)
})

it('the money of merged bills is one, each payment of it once, and can be parted again', async () => {
  const take = (key: string, paytype: 2 | 3, realValue: number, scanned: string, cash: number): Money => ({
    ...{ id: key + scanned, key, name: key, window: 'this', notices: new Set() },
    lines: [{ paytype, payValue: realValue, realValue, barcode: '', scanned }],
    entry: { ...emptyEntry(), yhmoney: 5, lines: [{ paytype: 0, payValue: cash, realValue: cash, barcode: '' }] }
  })
  const main = { key: '1:bill:5', name: 'A5' }
  await bring(take(main.key, 2, 48, 'L1', 10))
  for (const money of [take('1:bill:1', 2, 150, 'L2', 20), take('1:bill:2', 3, 30, 'L3', 0)]) await bring(money, main)
  // a window that died while it was moved has left it in both places
  await bring(take('1:bill:1', 2, 150, 'L2', 0), main)
  const money = till.get(main.key)!
  expect(money.lines.map(({ realValue, scanned }) => [realValue, scanned])).toEqual([
    [198, 'L1,L2'],
    [30, 'L3']
  ])
  expect(money.entry!.lines).toMatchObject([{ paytype: 0, payValue: 30 }])

  await splitTaken(main.key, ({ paytype }) => ({ key: `1:prepaid:5/${paytype}`, name: 'A5' }))
  expect(till.has(main.key)).toBe(false)
  expect([2, 3].map(type => till.get(`1:prepaid:5/${type}`)?.lines[0]?.realValue)).toEqual([198, 30])
})
