// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import type { OfferedGoods } from './basket'
import { useBasket } from './useBasket'

const { post } = vi.hoisted(() => ({ post: vi.fn() }))
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post }))

const tea = { Id: 1, GoodsName: '茶', Price: 60, GoodsType: 1, isKcjs: 0, StockNum: 0, HavePeiPing: 1 } as OfferedGoods

it.each([
  ['none at all', null, ['茶×1']],
  ['codes as texts', [{ Id: 2, GoodsName: '糖', GoodsNum: 2, GID: 1, isKcjs: '1', StockNum: '0' }], ['茶×1']],
  ['what is in stock', [{ Id: 2, GoodsName: '糖', GoodsNum: 2, GID: 1, isKcjs: '1', StockNum: '9' }], ['茶×1', '糖×2']]
])('goods at the counter bring their side items: %s', async (_what, result, lines) => {
  post.mockResolvedValue({ code: '1', result })
  const basket = useBasket({ atCounter: true })
  basket.add(tea)
  expect(await basket.isComplete()).toBe(true)
  expect(basket.lines.map(({ GoodsName, quantity }) => `${GoodsName}×${quantity}`)).toEqual(lines)
})
