import type { OrderLine } from '../../../contract'
import type { SelectedGoodsLine } from '../../shared/goods/basket'

/** A picked line as it is put on a bill. What packages hold and what belongs to other goods, the server knows itself. */
export const orderLine = (line: SelectedGoodsLine, bill: number, taker: number): OrderLine => ({
  bill_id: bill,
  goods_id: line.Id,
  quantity: Number(line.quantity),
  DiscountPrice: line.Price,
  sourceprice: line.sourceprice,
  price: line.Price,
  total: line.total,
  XPrice: line.XPrice,
  GoodsType: line.GoodsType,
  isKcjs: line.isKcjs,
  IsDiscount: line.IsDiscount,
  MemberZk: line.MemberZk,
  ispz: line.ispz,
  LabelNames: line.LabelNames,
  orderdate: '2021-03-01',
  memo: line.Remark ?? '',
  state: 0,
  opuser: taker
})
