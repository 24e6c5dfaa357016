import { post } from '../../core/requests'
import { askAhead, type GoodsAsk, type GoodsFilter } from '../../shared/goods/useGoodsList'

export const loadGoods = (ask: GoodsAsk) => post('GoodsList/GetGoodsListNoZero', ask)

/** The goods on which a picker opens, asked for while its classes are on their way. */
export const firstGoods = (filter: GoodsFilter) => askAhead(filter, loadGoods)
export type FirstGoods = ReturnType<typeof firstGoods>
