import type { KeptGoods, KeptLine } from '../../contract'
import { jsonText } from '../core/json'
import type { SelectedGoodsLine } from '../shared/goods/basket'
import { ownRow } from '../shared/kit/rowKeys'

/** A basket as it is kept on the server, and as it comes back. */

/** Whether there is a kept order that can still be changed and paid. Some come without a state. */
export const isOpen = (order: { state?: unknown } | undefined) => order !== undefined && !Number(order.state)

/** The lines that still count. Nobody knows what is in stock for them: that is looked up before they are paid. */
export const basketOf = (detail: readonly KeptLine[]): SelectedGoodsLine[] =>
  detail
    .filter(({ state }) => state <= 1)
    .map(({ baohangood, ...line }): SelectedGoodsLine => ({
      ...line,
      Id: line.goods_id,
      // a gift is known by its price of 0, also where that comes as a text
      Price: Number(line.price),
      quantity: Number(line.quantity),
      total: Number(line.total),
      LabelNames: '',
      ClassName: '',
      isKcjs: line.isKcjs ?? 0,
      XPrice: line.XPrice ?? 0,
      StockNum: Infinity,
      HavePeiPing: 0,
      isPeiping: line.isPeiping ? 1 : undefined,
      baohangood: jsonText(baohangood, [])
    }))
    .map(ownRow)

export const goodsToKeep = (
  lines: readonly SelectedGoodsLine[],
  bill_id: number,
  taker: number,
  now: Date
): KeptGoods[] =>
  lines.map(line => ({
    bill_id,
    goods_id: line.Id,
    quantity: Number(line.quantity),
    // member prices belong to the checkout
    DiscountPrice: line.Price,
    price: line.Price,
    total: line.total,
    GoodsType: line.GoodsType,
    isKcjs: line.isKcjs,
    IsDiscount: line.IsDiscount,
    MemberZk: line.MemberZk,
    XPrice: line.XPrice,
    ispz: line.ispz,
    orderdate: now.toISOString(),
    memo: line.Remark ?? '',
    state: 0,
    opuser: line.opuser || taker
  }))

/**
 * Whether a kept order holds just these goods, taken by the same staff. Nothing where it doesn't say by whom: another
 * customer's may hold the same.
 */
export function isKeptAs(detail: readonly KeptLine[], goods: readonly KeptGoods[]) {
  const mark = (lines: readonly (KeptLine | KeptGoods)[], isNamed: boolean) =>
    lines
      .map(({ goods_id, quantity, price, opuser }) =>
        [goods_id, Number(quantity), Number(price), isNamed && Number(opuser)].join()
      )
      .sort()
      .join(';')
  if (mark(detail, false) !== mark(goods, false)) return false
  return detail.every(({ opuser }) => opuser) ? mark(detail, true) === mark(goods, true) : undefined
}

/** What tells two states of an order apart. */
export const markOf = (detail: readonly KeptLine[]) =>
  JSON.stringify(
    detail.map(({ goods_id, quantity, price, Remark, state }) => [goods_id, quantity, price, Remark, state])
  )
