/*
 * Shows that adding an Id twice has no effect, and that the sample takes a place in the list but
 * isn't counted.
 */
import { expect, it } from 'vitest'
import { useChosen } from './chosen'

it('goods are chosen once, and the sample counts for nothing', () => {
  const chosen = useChosen()
  const tea = { Id: 3, GoodsName: '明前龙井' }
  chosen.add(tea)
  chosen.add({ ...tea })
  expect([chosen.goods.length, chosen.count]).toEqual([2, 1])
  chosen.remove(0)
  expect([chosen.goods, chosen.count]).toEqual([[tea], 1])
  chosen.remove(0)
  expect(chosen.count).toBe(0)
})
