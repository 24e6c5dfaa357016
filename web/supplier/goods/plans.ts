import type { CatalogueGoods } from '../../../contract'
import type { ClassesPlan } from '../../shared/stock/goods/classes'
import { checks, newGoods, switchesWithPoints, type Check, type EditorPlan } from '../../shared/stock/goods/editor'
import type { MovesPlan } from '../../shared/stock/moves/plan'
import { eights, plainMarks } from '../../shared/stock/pages'

// the lists of goods to pick from are the same everywhere
const stock = ({ GoodsType, StockNum, MeasureUnit }: Partial<CatalogueGoods>) =>
  Number(GoodsType) === 1 ? `${StockNum}${MeasureUnit}` : '--'

/** How the warehouse's goods are made and changed. */
export const warehouseEditor: EditorPlan = {
  fresh: newGoods,
  word: '商品',
  becomes: stored => (stored === 9 ? [9] : [1, 2]),
  switches: switchesWithPoints,
  checks: [checks.bar, checks.name, checks.contents, checks.goodsClass, checks.unit, checks.price, checks.cost],
  codeComes: 'at once',
  success: '保存成功',
  pickers: { components: { marks: plainMarks }, sides: { marks: plainMarks } },
  pages: eights,
  stock,
  opensAsLeft: true
}

const costAboveNone: Check = ['请输入入库单价', ({ XPrice }) => !(Number(XPrice) > 0), '入库单价']

/** The same on the seller's page, where goods may lack a name but not a cost. */
export const sellerEditor: EditorPlan = {
  ...warehouseEditor,
  checks: [checks.bar, checks.contents, checks.goodsClass, checks.unit, checks.price, costAboveNone]
}

export const warehouseMoves: MovesPlan = {
  outShop: () => 0,
  outPrice: 'XPrice',
  outAmount: 'XPrice',
  shortLines: true,
  dropsEmptied: true,
  needsCost: true,
  pages: eights,
  placeholder: '输入商品名称',
  marks: plainMarks,
  stock
}

export const warehouseClasses: ClassesPlan = { title: '商品类别', heading: '类别名称' }
