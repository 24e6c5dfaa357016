import type { ConsumptionBill } from '../../../contract'
import { hasCome } from '../../core/shopTime'
import { isPaused } from '../../shared/bill/record'

/** Where the clock of a bill stands, as far as it decides what can be done. */
export function billState(bill: ConsumptionBill, now: Date) {
  const isOver = hasCome(bill.yujiezhang_date, now)
  return {
    isPaused: isPaused(bill),
    /** Or let go on: what stands can always run again. */
    mayPause: isPaused(bill) || (Number(bill.istime) === 0 && !bill.isyujiezhang),
    /** Its time has been stopped for the checkout, or will be. */
    hasPreCheckout: bill.isyujiezhang,
    isStopped: bill.isyujiezhang && isOver,
    awaitsStop: bill.isyujiezhang_date && !isOver
  }
}

export type BillState = ReturnType<typeof billState>
