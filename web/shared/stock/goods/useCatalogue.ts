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

/** What the keeper of a stockroom's goods does from their list. After each change the list begins anew. */
export function useCatalogue(
  stockroom: Stockroom,
  plan: EditorPlan,
  list: Pick<ShownList<CatalogueGoods>, 'search' | 'reload'>,
  classesPlan: ClassesPlan
) {
  const dialogs = provideDialogs()
  const classes = useClasses(stockroom)
  const pickers = newPickers(plan)

  const keepClasses = () => dialogs.open(ClassesDialog, { stockroom, classes, plan: classesPlan })
  const addClass = { right: classesPlan.rights?.add, make: keepClasses }

  /** Without an id for new goods. */
  async function edit(id = 0) {
    void classes.reload()
    if (plan.opensAsLeft) pickers.components.shown = undefined
    const isSaved = await dialogs.open(EditorDialog, { stockroom, plan, id, classes, addClass, pickers })
    // what goes with others may be another one now
    pickers.sides.shown = undefined
    if (isSaved) await list.search()
  }

  return {
    dialogs,
    classes,
    keepClasses,
    add: () => edit(),
    edit: ({ Id }: CatalogueGoods) => edit(Id),
    async remove(goods: CatalogueGoods) {
      if (!(await ask('确定删除商品吗?', '提示', { type: 'warning' }))) return
      const done = await carryOut({
        send: () => stockroom.deleteGoods(goods),
        success: '删除成功',
        doneBy: 'result 1',
        otherwise: '删除失败'
      })
      pickers.sides.shown = undefined
      // what was refused may be gone already, and without an answer it may have been deleted
      await (done ? list.search() : list.reload())
    }
  }
}
