import { checks, inOtherWords, newGoods, switchesWithPoints, type EditorPlan } from '../../shared/stock/goods/editor'
import { plainMarks } from '../../shared/stock/pages'

/** How the older list makes and changes goods: few checks, and more is left to the server. */
export const plainEditor: EditorPlan = {
  fresh: newGoods,
  word: '产品',
  becomes: () => [1, 9, 2],
  switches: switchesWithPoints,
  checks: [
    inOtherWords('产品名称不能有特殊符号┃，请使用其它符号代替', checks.bar, '产品名称'),
    inOtherWords('套餐产品没设置产品组合', checks.contents)
  ],
  codeComes: 'at once',
  success: '保存成功',
  pickers: {
    components: { placeholder: '输入产品名称', marks: plainMarks },
    sides: { placeholder: '输入商品名称', marks: plainMarks }
  },
  pages: { size: 8, links: '...' },
  opensAsLeft: true
}
