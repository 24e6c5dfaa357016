import type { CatalogueGoods } from '../../../../contract'
import { unlessOne } from '../../../core/accepted'
import { carryOut } from '../../../core/carryOut'
import { provideDialogs } from '../../../core/dialogs'
import type { ShownList } from '../../list/useList'
import type { Stockroom } from '../stockroom'
import { useClasses } from './classes'
import type { EditorPlan } from './editor'
import EditorDialog from './EditorDialog.vue'
import { newPickers } from './pickers'

/** What the keeper of a stockroom's goods does from their list. After each change the list begins anew. */
export function useCatalogue(stockroom: Stockroom, plan: EditorPlan, list: Pick<ShownList<CatalogueGoods>, 'search'>) {
  const dialogs = provideDialogs()
  const classes = useClasses(stockroom)
  const pickers = newPickers(plan)

  /** Without an id for new goods. */
  async function edit(id = 0) {
    void classes.reload()
    if (plan.opensAsLeft) pickers.components.shown = undefined
    if (await dialogs.open(EditorDialog, { stockroom, plan, id, classes, pickers })) await list.search()
  }

  return {
    dialogs,
    classes,
    addnewgood: () => edit(),
    getGoodDetail: ({ Id }: CatalogueGoods) => edit(Id),
    async remove(goods: CatalogueGoods) {
      const done = await carryOut({
        question: '确定删除商品吗?',
        send: () => stockroom.deleteGoods(goods),
        success: '删除成功',
        refused: unlessOne('删除失败')
      })
      if (done) await list.search()
    }
  }
}
