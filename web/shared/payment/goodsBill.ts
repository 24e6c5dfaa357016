/*
 * Turns picked goods into a payable bill without room or service money.
 */
import { roundMoney, summed } from '../../core/money'
import type { SelectedGoodsLine } from '../goods/basket'
import type { PayableBill } from './sums'

/** Picked goods as lines of a bill that has no room. */
export type SoldLine = ReturnType<typeof soldLine>
const soldLine = (line: SelectedGoodsLine) => ({
  ...line,
  goods_id: line.Id,
  quantity: Number(line.quantity),
  price: line.Price,
  discountprice: line.Price
})

export interface GoodsBill extends PayableBill {
  lines: SoldLine[]
}

/**
 * The sum uses each line's own total, not price times quantity; an empty selection gives a bill
 * with no lines.
 */
export const goodsBill = (goods: readonly SelectedGoodsLine[]): GoodsBill => ({
  phraseMoney: roundMoney(summed(...goods.map(({ total }) => total))),
  roomMoney: 0,
  serviceMoney: 0,
  lines: goods.map(soldLine)
})
