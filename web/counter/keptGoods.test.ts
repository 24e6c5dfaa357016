/*
 * Sends kept order lines through the basket and back to check what survives the round trip, then
 * covers the questions asked of kept orders and the stock message built from a basket. The builder
 * below supplies the kept lines, and the functions are called directly with no server involved.
 */
import { expect, it } from 'vitest'
import type { KeptLine } from '../../contract'
import { stepQuantity } from '../shared/goods/basket'
import { missingStock } from './basket/missingStock'
import { basketOf, goodsToKeep, isKeptAs, isOpen } from './keptGoods'

const kept = (goods_id: number, more: Partial<KeptLine> = {}) =>
  ({
    goods_id,
    GoodsName: `商品${goods_id}`,
    price: 8,
    sourceprice: 8,
    discountprice: 7,
    quantity: 2,
    total: 16,
    state: 0,
    ispz: 0,
    Remark: '',
    baohangood: '[]',
    isKcjs: 1,
    ...more
  }) as KeptLine

it('an order comes back as it was kept, and can be changed', () => {
  // Goods 3 is dropped because only states up to 1 still count. The texts '0' come back as
  // numbers, and an opuser of 0 gives way to the taker, 12.
  const lines = basketOf([
    kept(1, { Remark: '少冰', opuser: 13 }),
    kept(2, { price: '0', total: '0', ispz: 1, opuser: 0 } as object),
    kept(3, { state: 3 })
  ])
  // nobody knows its stock yet
  const { lines: more, refusal } = stepQuantity(lines, 0, 1)
  expect(refusal).toBeUndefined()
  // DiscountPrice is 8 although the kept discountprice was 7, because goodsToKeep writes the
  // line's Price to both fields.
  expect(goodsToKeep(more, 5, 12, new Date())).toMatchObject([
    { bill_id: 5, goods_id: 1, quantity: 3, price: 8, DiscountPrice: 8, total: 24, memo: '少冰', opuser: 13 },
    { goods_id: 2, quantity: 2, price: 0, total: 0, ispz: 1, opuser: 12 }
  ])
})

it.each([
  ['just these goods, in any order', [kept(2, { opuser: 12 }), kept(1, { opuser: 13 })], true],
  ['those of another order taker', [kept(1, { opuser: 12 }), kept(2, { opuser: 12 })], false],
  ['other goods for the same money', [kept(1, { opuser: 13 }), kept(3, { opuser: 12 })], false],
  ['the same, and nobody knows whose', [kept(1), kept(2)], undefined]
])('a kept order holds %s', (_what, detail, isThis) => {
  // Goods 2 names nobody, so taker 12 is filled in: the kept order has to show 13 for goods 1 and
  // 12 for goods 2.
  const goods = goodsToKeep(basketOf([kept(1, { opuser: 13 }), kept(2)]), 0, 12, new Date())
  expect(isKeptAs(detail, goods)).toBe(isThis)
})

it('an order that is gone, or has another state, is not open', () =>
  expect([undefined, { state: 1 }, { state: '0' }, {}].map(isOpen)).toEqual([false, false, true, true]))

it('only what is counted can run out, each line by itself', () => {
  // Goods 1 stands on two lines, of 2 and 5, against a stock of 3: only the 5 is too many, and the
  // lines aren't added up.
  const lines = basketOf([kept(1), kept(1, { quantity: 5 }), kept(2, { isKcjs: 0 }), kept(3)])
  const stock = [
    { GoodsID: 1, StockNum: 3 },
    { GoodsID: 2, StockNum: 0 },
    { GoodsID: 3, StockNum: 0 }
  ]
  expect(missingStock(lines, stock)).toBe('商品1 剩余数量为 3；商品3 剩余数量为 0；')
})
