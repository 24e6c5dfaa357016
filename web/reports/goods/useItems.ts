/*
 * Loads the report on single goods, and the details behind it, for goods sold or returned.
 */
import type { ItemsAsked } from '../../../contract'
import { post } from '../../core/requests'
import type { DaysRule } from '../../shared/list/useList'
import { useReport } from '../../shared/report/useReport'

/** The goods one by one: what was sold (1), or came back (-1). */
export const useItems = (dire: 1 | -1, days: DaysRule) =>
  useReport({
    filters: {} as ItemsAsked,
    days,
    // `dire` comes last, so no filter of the same name can replace it.
    load: ({ dt, ed }, filters) => post('Report/Get_GoodsList_SaleRpt', { dt, ed, ...filters, dire }),
    details: (asked, filters, pageindex, pagesize) =>
      post('Report/Get_Goods_List_SaleRpt_Detail', { ...asked, pageindex, pagesize, ...filters, dire })
  })
