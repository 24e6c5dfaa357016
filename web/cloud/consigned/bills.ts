import type { PurchaseBill } from '../../../contract'
import type { Column } from '../../shared/list/columns'

/** How both lists show a supplier's bills; they find its name in ways of their own. */
export const billColumns = (supplier: (bill: PurchaseBill) => string): Column<PurchaseBill>[] => [
  { field: 'WareShopName', label: '供应商名称', width: 160, value: supplier },
  { field: 'BillCode', label: '单据编号' },
  { field: 'CreateTime', label: '录单日期', form: 'time' },
  { field: 'Number', label: '数量', form: 'cost' },
  { field: 'PurTotalMoney', label: '总计', form: 'cost' },
  { field: 'actions', label: '操作', width: 72 }
]
