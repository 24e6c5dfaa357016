import type { PaymentEntry } from '../../../contract'
import { quietly } from '../../core/accepted'
import { roundMoney } from '../../core/money'
import { post } from '../../core/requests'
import { placeOf } from '../bill/place'
import { ownSave, type Sent } from './sent'

/**
 * Whether these payments have settled the bill: another desk may have done so with others. Nothing where those look the
 * same, and nobody can tell.
 */
export async function isSettledWith(id: number, payments: PaymentEntry[], sent: Sent) {
  const place = await placeOf(id)
  if (!place) return
  if ([0, 2, 9].includes(place.state)) return false
  const record = await quietly(post('Tea/PrintBill_ById', { id }))
  if (!record) return
  const looksSame = payments.every(
    ({ paytype, realValue }) =>
      !realValue || record.pay?.some(kept => kept.paytypeid === paytype && roundMoney(kept.paymoney) === realValue)
  )
  if (!looksSame) return false
  const isOwn = await ownSave(sent, payments)
  return record.bill.some(({ checkMasterName, checkoutdate }) => isOwn(checkMasterName, checkoutdate)) || undefined
}
