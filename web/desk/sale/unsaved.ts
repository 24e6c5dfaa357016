import { ask } from '../../core/say'
import type { Basket } from '../../shared/goods/useBasket'

/** Goods whose money was taken and whose sale could not be saved. */
export const unsaved = new Set<Basket>()

/** The goods to go on with, if the cashier wants that: the sale may turn out to have been saved after all. */
export async function unsavedBasket() {
  const [basket] = unsaved
  if (!basket) return
  const text = '上一笔商品已经收款，还没有确认保存。如果账单里已经有这笔销售，请开始新的销售。'
  if (await ask(text, '提示', { type: 'warning', button: '继续结账', cancel: '开始新的销售' })) return basket
  unsaved.delete(basket)
}
