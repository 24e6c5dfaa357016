// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import type { MallAddress, MallOrder } from '../../../contract'
import { carryOut, type Operation } from '../../core/carryOut'
import { placeOrders } from './placeOrders'
import type { Wanted } from './sums'

const placed: Partial<MallOrder>[] = []
vi.mock('../../core/carryOut', () => ({ carryOut: vi.fn() }))
vi.mock('../../core/requests', async original => ({
  ...(await original<object>()),
  post: vi.fn(async (path: string) =>
    path === 'WareOrder/orderList' ? { code: '1', result: { rows: [...placed], total: placed.length } } : undefined
  )
}))

it('an order without an answer is found by what was sent, whatever is typed since', async () => {
  const line = { gid: 3, SName: '龙井250g', price: 98, count: 2, memo: '' } as Wanted
  const late = vi.fn()
  await placeOrders([line], 'full', {} as MallAddress, late)
  const operation = vi.mocked(carryOut).mock.calls[0]![0] as Operation<unknown>
  await operation.send()
  line.count = 5
  placed.push({ Id: 8, waregoodsid: 3, goodsname: '龙井250g', productamount: 2 })
  expect(await operation.booking!.arrived!()).toBe(true)
  await operation.late!({})
  expect(late).toHaveBeenCalledWith([expect.objectContaining({ Id: 8 })])
})
