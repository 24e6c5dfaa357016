import type { CatalogueGoods } from '../../../../contract'
import { carryOut } from '../../../core/carryOut'
import { provideDialogs } from '../../../core/dialogs'
import { ask } from '../../../core/say'
import type { ShownList } from '../../list/useList'
import type { Stockroom } from '../stockroom'
import { useClasses, type ClassesPlan } from './classes'
import ClassesDialog from './ClassesDialog.vue'
import type { EditorPlan } from './editor'
import EditorDialog from './EditorDialog.vue'
import { newPickers } from './pickers'

/** What the keeper of a stockroom's goods does from their list. */
export function useCatalogue(
  stockroom: Stockroom,
  plan: EditorPlan,
  list: Pick<ShownList<CatalogueGoods>, 'search' | 'reload' | 'refresh'>,
  classesPlan: ClassesPlan
) {
  const dialogs = provideDialogs()
  const classes = useClasses(stockroom)
  const pickers = newPickers(plan)

  const keepClasses = () => dialogs.open(ClassesDialog, { stockroom, classes, plan: classesPlan })
  const addClass = { right: classesPlan.rights?.add, make: keepClasses }

  /** Without goods it makes new ones. */
  async function edit(goods?: CatalogueGoods) {
    void classes.reload()
    if (plan.opensAsLeft) pickers.components.shown = undefined
    const isSaved = await dialogs.open(EditorDialog, { stockroom, plan, goods, classes, addClass, pickers })
    // what goes with others may be another one now
    pickers.sides.shown = undefined
    // the hand may be on the next row already, while new goods stand on the first page
    if (isSaved) await (goods ? list.refresh() : list.search())
  }

  return {
    dialogs,
    classes,
    keepClasses,
    add: () => edit(),
    edit,
    async remove(goods: CatalogueGoods) {
      if (!(await ask(`确定删除商品吗? “${goods.GoodsName}”`, '提示', { type: 'warning' }))) return
      await carryOut({
        send: () => stockroom.deleteGoods(goods),
        success: '删除成功',
        doneBy: 'result 1',
        otherwise: '删除失败'
      })
      pickers.sides.shown = undefined
      // also what was refused may be gone already, and without an answer it may have been deleted
      await list.reload()
    }
  }
}
