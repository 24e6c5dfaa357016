import { reactive, shallowRef } from 'vue'
import type { PurchaseBill, Result } from '../../../contract'
import { quietly, understood } from '../../core/accepted'
import type { Dialogs } from '../../core/dialogs'
import { newest } from '../../core/newest'
import { granted } from '../../core/permission'
import { inTime, post } from '../../core/requests'
import { lastWeek } from '../../shared/kit/dayRange'
import { rowsOf } from '../../shared/list/pageOf'
import { linesIn } from './note'
import PurchasesDialog from './PurchasesDialog.vue'
import RecordsDialog from './RecordsDialog.vue'

export type Suppliers = Result<'GoodsList/PurchasingrecordsedShop'>

const newFilters = () => ({ ShopID: '' as number | string, Billcode: '', ...lastWeek() })
export type RecordFilters = ReturnType<typeof newFilters>

/** The bills of the suppliers: those that wait, and those that were accepted. */
export function useBills(dialogs: Dialogs, moved: () => unknown) {
  const suppliers = shallowRef<Suppliers>([])
  if (granted('商品入库'))
    void quietly(post('GoodsList/PurchasingrecordsedShop', {})).then(found => (suppliers.value = rowsOf(found)))
  const memory = reactive(newFilters())

  return {
    openPurchases: () => void dialogs.open(PurchasesDialog, { onMoved: moved }),
    /** They open with the supplier and the number that they were last asked by. */
    openRecords() {
      Object.assign(memory, lastWeek())
      void dialogs.open(RecordsDialog, { suppliers, memory })
    }
  }
}

/** Reads the goods of a bill: of several bills the last one, and nothing where a dialog has opened meanwhile. */
export function useLines(dialogs: Dialogs) {
  const linesOf = newest(({ BillCode }: PurchaseBill) =>
    inTime(() => post('GoodsList/GetPurchasingrecords', { BillCode }))
  )
  return async (bill: PurchaseBill) => {
    const mayOpen = dialogs.mark()
    const lines = await understood(linesOf(bill), linesIn)
    return lines && mayOpen() ? lines : undefined
  }
}
