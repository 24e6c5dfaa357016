import type { PaymentRecord } from '../../../../contract'
import { roundMoney } from '../../../core/money'
import { quietDetail } from '../../bill/closed/loadDetail'
import type { PayLine } from '../entry'
import type { HungBill } from './form'

/** The bills as they are now; nothing where one of them can't be read. */
async function readAll(bills: readonly HungBill[]) {
  const records = await Promise.all(bills.map(({ Id }) => quietDetail(Id)))
  return records.every(record => record !== undefined) ? records : undefined
}

/**
 * Why nobody may be charged for these bills now, or nothing. Another desk may have settled one; and where nobody can
 * tell, a customer would pay for nothing.
 */
export async function chargeRefusal(bills: readonly HungBill[]) {
  const now = await readAll(bills)
  if (!now) return '没有查到账单的状态，没有收款。请检查网络后再扫一次'
  const stillHang = now.every(
    ({ currentBill, gdmoney }, index) => currentBill.isfree === 2 && gdmoney === roundMoney(bills[index]!.amount)
  )
  if (!stillHang) return '账单已经销账或有变化，没有收款'
}

const sumOf = (payments: readonly PaymentRecord[], code: number) =>
  roundMoney(payments.reduce((sum, { paytypeid, paymoney }) => (paytypeid === code ? sum + paymoney : sum), 0))

/** Whether these payments have settled the bills: another desk may have done so with others. */
export async function isWrittenOff(bills: readonly HungBill[], lines: readonly PayLine[]) {
  const now = await readAll(bills)
  if (!now) return
  const payments = now.flatMap(({ pay }) => pay)
  return (
    now.every(({ currentBill }) => currentBill.isfree === 3) &&
    lines.every(({ paytype, realValue }) => !realValue || sumOf(payments, paytype) >= realValue)
  )
}

/** Which of these bills somebody has settled since; nothing where one of them can't be read. */
export async function settledSince(bills: readonly HungBill[]) {
  const now = await readAll(bills)
  return now?.map(({ currentBill }) => currentBill).filter(({ isfree }) => isfree !== 2)
}
