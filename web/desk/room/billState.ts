import type { ConsumptionBill } from '../../../contract'
import { readDate } from '../../core/dates'
import { isPaused } from '../../shared/bill/record'

/** Where the clock of a bill stands, as far as it decides what can be done. */
export function billState(bill: ConsumptionBill, now: Date) {
  const end = readDate(bill.yujiezhang_date)
  return {
    isPaused: isPaused(bill),
    /** Or let go on: what stands can always run again. */
    mayPause: isPaused(bill) || (Number(bill.istime) === 0 && !bill.isyujiezhang),
    /** Its time has been stopped for the checkout, or will be. */
    hasPreCheckout: bill.isyujiezhang,
    isStopped: bill.isyujiezhang && end <= now,
    awaitsStop: bill.isyujiezhang_date && end >= now
  }
}

export type BillState = ReturnType<typeof billState>
