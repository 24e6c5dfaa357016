/*
 * Turns one pickup record into a single section of label and value rows for printing, stamped with
 * the shop's time at the moment of the call.
 */
import type { DepositMoveRecord } from '../../../contract'
import { formatDate } from '../../core/dates'
import { shopNow } from '../../core/shopTime'
import type { SlipRow, SlipSection } from '../../shared/print/slip'

/** What a customer has taken, on paper. */
export function pickupSlip(record: DepositMoveRecord): SlipSection[] {
  const lines: SlipRow[] = [
    ['寄存人:', record.name],
    ['手机号:', record.telphone],
    ['商品名称:', record.goodsname],
    ['取货数量:', record.qty],
    ['剩余寄存量:', record.leftqty],
    ['领取时间:', record.orderdate],
    ['操作员工:', record.MasterName],
    ['备注:', record.memo],
    ['打印时间:', formatDate('YYYY-mm-dd HH:MM:SS', shopNow())]
  ]
  // Only an exactly empty string drops its row, so a remaining quantity of 0 would still be
  // printed.
  return [{ lines: lines.filter(([, value]) => value !== '') }]
}
