// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import type { MallAddress, MallOrder } from '../../../contract'
import { carryOut, type Operation } from '../../core/carryOut'
import { notice } from '../../core/say'
import { placeOrders } from './placeOrders'
import type { Wanted } from './sums'

const placed: Partial<MallOrder>[] = []
vi.mock('../../core/carryOut', () => ({ carryOut: vi.fn() }))
vi.mock('../../core/say', () => ({ notice: vi.fn() }))
vi.mock('../../core/requests', async original => ({
  ...(await original<object>()),
  post: vi.fn(async (path: string) =>
    path === 'WareOrder/orderList' ? { code: '1', result: { rows: [...placed], total: placed.length } } : undefined
  )
}))

it('an order without an answer is found by all that was sent, and brings no code to pay', async () => {
  const line = { gid: 3, SName: '龙井250g', price: 98, count: 2, memo: '' } as Wanted
  const address = { name: '林晓', tel: '13800000001', address: '浙江-杭州', address_xq: '湖滨路1号' } as MallAddress
  const late = vi.fn()
  await placeOrders([line], 'full', address, late)
  const { send, booking, late: end } = vi.mocked(carryOut).mock.calls[0]![0] as Operation<unknown>
  await send()
  line.count = 5
  const order = {
    waregoodsid: 3,
    goodsname: '龙井250g',
    productamount: 2,
    isyufu: 'false',
    Ishare: false,
    memo: ''
  } as const
  const to = { consignee: '林晓', mobile: '13800000001', address: '浙江-杭州', address_xq: '湖滨路1号' }
  placed.push({ ...order, ...to, Id: 8, memo: '周五前到' }, { ...order, ...to, Id: 9, consignee: '顾青' })
  expect(await booking!.arrived!()).toBe(false)
  placed.push({ ...order, ...to, Id: 10 })
  expect(await booking!.arrived!()).toBe(true)
  await end!({})
  expect(late).toHaveBeenCalledWith([])
  expect(notice).toHaveBeenCalledOnce()
})
