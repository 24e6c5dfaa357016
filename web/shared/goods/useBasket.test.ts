// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { giveAway, type OfferedGoods } from './basket'
import { useBasket, type Basket } from './useBasket'

/**
 * Hoisted with the mock below, whose factory runs before ordinary constants of this module exist.
 */
const { post } = vi.hoisted(() => ({ post: vi.fn() }))
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post }))

/**
 * HavePeiPing makes a counter basket ask for side items; a GoodsType other than 9 keeps the
 * package request out of it.
 */
const tea = { Id: 1, GoodsName: '茶', Price: 60, GoodsType: 1, isKcjs: 0, StockNum: 0, HavePeiPing: 1 } as OfferedGoods

it.each([
  ['none at all', null, ['茶×1']],
  ['codes as texts', [{ Id: 2, GoodsName: '糖', GoodsNum: 2, GID: 1, isKcjs: '1', StockNum: '0' }], ['茶×1']],
  ['what is in stock', [{ Id: 2, GoodsName: '糖', GoodsNum: 2, GID: 1, isKcjs: '1', StockNum: '9' }], ['茶×1', '糖×2']]
])('goods at the counter bring their side items: %s', async (_what, result, lines) => {
  post.mockResolvedValue({ code: '1', result })
  const basket = useBasket({ atCounter: true })
  basket.add(tea)
  // The tea is in the basket at once, but its side items follow after a request, so the lines are
  // read only when this has settled.
  expect(await basket.isComplete()).toBe(true)
  expect(basket.lines.map(({ GoodsName, quantity }) => `${GoodsName}×${quantity}`)).toEqual(lines)
})

/** Two lines, as the next customer may want them too. */
function fill({ add }: Basket) {
  add({ ...tea, HavePeiPing: 0 })
  add({ ...tea, Id: 3, GoodsName: '糕', HavePeiPing: 0 })
}
/**
 * Gives new line objects with another mark on them; the goods must still count as the same.
 */
const press = ({ apply, lines }: Basket) => apply({ lines: lines.map(line => ({ ...line, isHandled: true })) })

// The last two rows end with equal goods and still expect false: a list that becomes empty, by
// clear or by the second remove, moves on to the next customer.
it.each<[string, (basket: Basket) => unknown, boolean]>([
  ['a line was pressed', press, true],
  ['one more was taken and put back', basket => (basket.stepQuantity(0, 1), basket.stepQuantity(0, -1)), true],
  ['one more was picked', basket => basket.stepQuantity(0, 1), false],
  ['a line was given away', ({ apply, lines }) => apply(giveAway(lines, 0)), false],
  ['the next customer wants the same', basket => (basket.clear(), fill(basket)), false],
  ['they were taken off one by one before that', basket => (basket.remove(0), basket.remove(0), fill(basket)), false]
])('knows its goods again: %s', async (_case, act, isSame) => {
  const basket = useBasket()
  fill(basket)
  await basket.isComplete()
  const isThere = basket.mark()
  act(basket)
  // Some acts fill the basket again, so the comparison waits for those goods too.
  await basket.isComplete()
  expect(isThere()).toBe(isSame)
})
