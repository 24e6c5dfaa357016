import type { CatalogueGoods } from '../../../contract'
import { checks, inOtherWords, newGoods, type EditorPlan } from '../../shared/stock/goods/editor'

const marks = ({ IsDiscount, GoodsType }: Partial<CatalogueGoods>) => ({ 惠: IsDiscount === 1, 配: GoodsType === 1 })

/** How the older list makes and changes goods: few checks, and more is left to the server. */
export const plainEditor: EditorPlan = {
  fresh: newGoods,
  word: '产品',
  becomes: () => [1, 9, 2],
  switches: {
    1: ['isPeiping', 'isZzdd', 'isKcjs', 'isZdxf', 'isHyjf', 'isJfdh'],
    9: ['isPeiping', 'isZzdd', 'isZdxf', 'isHyjf', 'isJfdh'],
    2: ['isZzdd', 'isKcjs', 'isHyjf']
  },
  checks: [
    inOtherWords('产品名称不能有特殊符号┃，请使用其它符号代替', checks.bar),
    inOtherWords('套餐产品没设置产品组合', checks.contents)
  ],
  alarm: /^\d*$/,
  codeComes: 'at once',
  success: '保存成功',
  pickers: {
    components: { placeholder: '输入产品名称', marks, anyNumber: true },
    sides: { placeholder: '输入商品名称', marks, anyNumber: true }
  },
  plainPickers: true
}
