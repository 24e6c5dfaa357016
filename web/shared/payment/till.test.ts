// @vitest-environment happy-dom
import { expect, it } from 'vitest'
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
