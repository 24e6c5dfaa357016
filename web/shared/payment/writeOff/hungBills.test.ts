// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { hungNow } from './hungBills'

/**
 * `vi.mock` is moved above the imports, so the map its factory uses is hoisted too.
 */
const records = vi.hoisted(() => new Map<number, object | undefined>())
vi.mock('../../bill/closed/loadDetail', () => ({ quietDetail: (id: number) => Promise.resolve(records.get(id)) }))

const record = (Id: number, state: number, isfree: number, gdmoney = 0) =>
  records.set(Id, { currentBill: { Id, billcode: `XF${Id}`, state, isfree }, gdmoney })

test('bills are asked for as they hang by now, and the others say what became of them', async () => {
  // Only this bill has `isfree` 2 and a `state` other than 0; its current 460.9 replaces the 480.9
  // asked with.
  record(1, 1, 2, 460.9)
  record(2, 1, 3)
  record(3, 0, 0)
  record(4, 1, 0)
  const asked = [1, 2, 3, 4].map(Id => ({ Id, amount: 480.9 }))
  expect(await hungNow(asked)).toEqual({
    bills: [{ Id: 1, amount: 460.9 }],
    settled: [
      { Id: 2, story: 'XF2已经在别处销账' },
      { Id: 3, story: 'XF3已经在别处反结账' },
      { Id: 4, story: 'XF4已经在别处重新结账' }
    ]
  })
  // One unreadable bill voids the whole answer, even for the three that can be read.
  records.set(4, undefined)
  expect(await hungNow(asked), 'nobody can tell').toBeUndefined()
})
