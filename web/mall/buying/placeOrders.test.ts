// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { MallAddress, MallOrder } from '../../../contract'
import { carryOut, type Operation } from '../../core/carryOut'
import { notice, say } from '../../core/say'
import { placeOrders } from './placeOrders'
import type { Wanted } from './sums'

/**
 * What the mocked server lists. It is read when `post` is called, so what a test pushes shows up
 * in the next answer.
 */
const placed: Partial<MallOrder>[] = []
vi.mock('../../core/carryOut', () => ({ carryOut: vi.fn() }))
vi.mock('../../core/say', () => ({ notice: vi.fn(), say: { success: vi.fn() } }))
vi.mock('../../core/requests', async original => ({
  ...(await original<object>()),
  post: vi.fn(async (path: string) =>
    path === 'WareOrder/orderList' ? { code: '1', result: { rows: [...placed], total: placed.length } } : undefined
  )
}))

const line = { gid: 3, SName: '龙井250g', price: 98, count: 2, memo: '' } as Wanted
const address = { name: '林晓', tel: '13800000001', address: '浙江-杭州', address_xq: '湖滨路1号' } as MallAddress
beforeEach(() => vi.clearAllMocks())

it('an order without an answer is found by all that was sent, and brings no code to pay', async () => {
  const late = vi.fn()
  await placeOrders([line], 'full', address, '购买成功', late)
  // The mocked `carryOut` runs nothing, so the test calls the steps by hand. `send` has to come
  // first: it notes the newest Id, here 0 for an empty list, without which `arrived` can't decide.
  const { send, booking, late: end } = vi.mocked(carryOut).mock.calls[0]![0] as Operation<unknown>
  await send()
  // Typed after sending: the order looked for still has 2 pieces, because the lines were turned
  // into order lines before.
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
  // Id 8 differs in its note and Id 9 in its receiver, so neither passes for the order that was
  // sent.
  placed.push({ ...order, ...to, Id: 8, memo: '周五前到' }, { ...order, ...to, Id: 9, consignee: '顾青' })
  expect(await booking!.arrived!()).toBe(false)
  placed.push({ ...order, ...to, Id: 10 })
  expect(await booking!.arrived!()).toBe(true)
  await end!({})
  expect(late).toHaveBeenCalledWith([])
  expect(notice).toHaveBeenCalledOnce()
})

it.each([
  ['to pay', 'full', true, [], [{ Id: 7 }]],
  ['to pay, without an answer', 'full', false, ['请核对后在那里支付'], []],
  ['without a payment', 'shared', true, ['购买成功'], []],
  ['without a payment and without an answer', 'shared', false, ['请核对'], []]
] as const)('says one thing of an order %s', async (_case, terms, isAnswered, told, due) => {
  const answer = { code: '1', result: [{ Id: 7 }] }
  // An object without an answer still counts as placed, so a list comes back and not undefined.
  vi.mocked(carryOut).mockResolvedValue(isAnswered ? ({ answer } as object) : {})
  expect(await placeOrders([{ ...line }], terms, address, '购买成功', vi.fn())).toEqual(due)
  // Only what follows the last full-width comma is compared: the part that depends on the terms.
  const notices = vi.mocked(notice).mock.calls.map(([{ message }]) => message.split('，').at(-1))
  expect([...notices, ...vi.mocked(say.success).mock.calls.flat()]).toEqual(told)
})
