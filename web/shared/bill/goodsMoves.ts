import type { GoodsMove } from '../../../contract'
import type { PlainColumn } from '../list/columns'

/** Goods that have gone from one table to another. */
export const goodsMoveColumns: PlainColumn<GoodsMove>[] = [
  { field: 'orderdate', label: '转台时间', form: 'time' },
  { field: 'goodsname', label: '商品名称' },
  { field: 'qty', label: '转台数量', form: 'count' },
  { field: 'MasterName', label: '操作员工', whole: true },
  { field: 'sourceroom', label: '原桌台' },
  { field: 'destroom', label: '新桌台' }
]
