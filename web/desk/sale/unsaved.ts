import { ask } from '../../core/say'
import type { SelectedGoodsLine } from '../../shared/goods/basket'
import { isPending, unsavedOf } from '../../shared/payment/taken'
import type { PaidRounding } from '../checkout/rounding'

/** Goods that are picked for a sale, under the key that money is taken for. */
export interface PickedGoods {
  key: string
  goods: readonly SelectedGoodsLine[]
}

/** What is kept with money that was taken for a sale. */
export interface PaidSale extends Pick<PickedGoods, 'goods'>, PaidRounding {
  /** Who pays; nothing for a walk-in. */
  memid?: number
}

/** The goods of a sale whose money was taken and that was not saved, if the cashier wants to go on with them. */
export async function unsavedSale(): Promise<PickedGoods | undefined> {
  // one that is being saved is none of the next customer's
  const sale = unsavedOf('sale').find(({ key }) => !isPending(key))
  if (!sale) return
  const text = '上一笔商品已经收款，还没有确认保存。如果账单里已经有这笔销售，请开始新的销售。'
  const goesOn = await ask(text, '提示', { type: 'warning', button: '继续结账', cancel: '开始新的销售' })
  return goesOn ? { key: sale.key, goods: (sale.form as PaidSale).goods } : undefined
}
