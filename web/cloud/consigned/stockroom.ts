import { post } from '../../core/requests'
import { checks, newGoods, type EditorPlan } from '../../shared/stock/goods/editor'
import { tens } from '../../shared/stock/pages'
import { shopStockroom } from '../../shared/stock/shopStockroom'
import type { Stockroom } from '../../shared/stock/stockroom'

/** The shop's own stockroom, but for the classes that its lists are narrowed by. */
export const consignedStockroom: Stockroom = {
  ...shopStockroom,
  async classes() {
    const answer = await post('goodsclass/GetClassList', {})
    return answer.code === '1' ? { ...answer, result: { rows: answer.result } } : answer
  }
}

const placeholder = '输入商品名称'

/** How goods of suppliers are changed; what they cost is the supplier's to say. */
export const consignedEditor: EditorPlan = {
  fresh: newGoods,
  word: '商品',
  sideItem: '配品',
  becomes: stored => (stored === 9 ? [9] : [1, 2]),
  switches: {
    1: ['isPeiping', 'isZzdd', 'isKcjs', 'isJfdh'],
    9: ['isPeiping', 'isZzdd', 'isZdxf', 'isJfdh'],
    2: ['isZzdd', 'isKcjs']
  },
  checks: [
    checks.name,
    checks.bar,
    checks.contents,
    checks.goodsClass,
    checks.unit,
    checks.price,
    checks.cost,
    checks.costAbovePrice
  ],
  codeComes: 'at once',
  success: '操作成功',
  hasUnits: true,
  prompts: { unit: '请选择单位', price: '请输入零售价格' },
  hasPrint: true,
  countsCost: true,
  givenCost: true,
  pickers: { components: { placeholder }, sides: { placeholder } },
  pages: tens
}
