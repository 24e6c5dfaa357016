import type { DetailedBill, PaymentRecord } from '../../../../contract'
import { roundMoney } from '../../../core/money'
import type { DetailRecord } from '../../bill/closed/detail'
import { quietDetail } from '../../bill/closed/loadDetail'
import type { PayLine } from '../entry'
import { ownSave, type Sent } from '../sent'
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

/**
 * Whether these payments have settled the bills: another desk may have done so with others. Nothing where that can't be
 * told, since those look the same.
 */
export async function isWrittenOff(bills: readonly HungBill[], lines: readonly PayLine[], sent: Sent) {
  const now = await readAll(bills)
  if (!now) return
  if (!now.every(({ currentBill }) => currentBill.isfree === 3)) return false
  const isOn = (recorded: readonly PaymentRecord[]) =>
    lines.every(({ paytype, realValue }) => !realValue || sumOf(recorded, paytype) >= realValue)
  if (!isOn(now.flatMap(({ pay }) => pay))) return false
  const isOwn = await ownSave(sent, lines)
  const own = now.flatMap(({ pay, currentBill }) => pay.filter(paid => isOwn(paid.MasterName, currentBill.writeoff)))
  return isOn(own) || undefined
}

/** What another desk has done with a bill that doesn't hang any more. */
const fateOf = ({ isfree, state }: DetailedBill) =>
  isfree === 3 ? '已经在别处销账' : state === 0 ? '已经在别处反结账' : '已经在别处重新结账'

/** What is owed on these bills by now, and which of them don't hang any more; nothing where one can't be read. */
export async function hungNow(bills: readonly HungBill[]) {
  const now = await readAll(bills)
  if (!now) return
  const hangs = ({ currentBill: { isfree, state } }: DetailRecord) => isfree === 2 && state !== 0
  return {
    bills: now.filter(hangs).map(({ currentBill, gdmoney }): HungBill => ({ Id: currentBill.Id, amount: gdmoney })),
    settled: now
      .filter(record => !hangs(record))
      .map(({ currentBill }) => ({ Id: currentBill.Id, story: `${currentBill.billcode}${fateOf(currentBill)}` }))
  }
}
