/*
 * Gives the shared goods editor the shop's settings as plain data: defaults laid over newGoods,
 * the switches of each kind of goods, and the checks to make.
 */
import { checks, newGoods, type EditorPlan } from '../../shared/stock/goods/editor'
import { tens } from '../../shared/stock/pages'

/** How the shop's own goods are made and changed. */
export const shopEditor: EditorPlan = {
  fresh: { ...newGoods, isZdxf: true, IsGiftMoney: true, bjKc: 10, PrintModel: '结账台' },
  word: '商品',
  // Goods stored as 9 can only stay 9; all others choose between 1 and 2 and can't become 9.
  becomes: stored => (stored === 9 ? [9] : [1, 2]),
  switches: {
    1: ['isPeiping', 'isZzdd', 'isKcjs', 'isZdxf', 'IsGiftMoney'],
    9: ['isPeiping', 'isZzdd', 'isZdxf', 'IsGiftMoney'],
    2: ['isZzdd', 'isKcjs', 'IsGiftMoney']
  },
  checks: [checks.name, checks.bar, checks.goodsClass, checks.unit, checks.price, checks.cost, checks.costAbovePrice],
  codeComes: 'with the save',
  success: '操作成功',
  keepsCode: true,
  hasTips: true,
  hasUnits: true,
  hasLabels: true,
  hasPrint: true,
  countsCost: true,
  savesOnEnter: true,
  pickers: { components: { marks: ({ Ishare }) => ({ 云: Ishare }) }, sides: {} },
  pages: tens
}
