import type { CatalogueGoods, Envelope, PageRows } from '../../../contract'
import { inForm } from '../../core/inForm'
import { inRows } from '../list/inRows'

const form: Partial<CatalogueGoods> = {
  GoodsID: '',
  GoodsName: '',
  MeasureUnit: '',
  Price: 0,
  XPrice: 0,
  StockNum: 0,
  isKcjs: false
}

/** A page of goods that can be shown and counted, also where the server leaves a price or a code empty. */
export const goodsIn = <Goods extends CatalogueGoods>(page: Promise<Envelope<PageRows<Goods>>>) =>
  inRows(page, goods => inForm(goods, form as Partial<Goods>))
