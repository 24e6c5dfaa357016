import type { PaymentEntry } from '../../../contract'
import { quietly } from '../../core/accepted'
import { roundMoney } from '../../core/money'
import { post } from '../../core/requests'
import { placeOf } from '../bill/place'

/** Whether these payments have settled the bill: another desk may have done so with others. */
export async function isSettledWith(id: number, payments: PaymentEntry[]) {
  const place = await placeOf(id)
  if (!place) return
  if ([0, 2, 9].includes(place.state)) return false
  const bill = await quietly(post('Tea/PrintBill_ById', { id }))
  return (
    bill &&
    payments.every(
      ({ paytype, realValue }) =>
        !realValue || bill.pay?.some(kept => kept.paytypeid === paytype && roundMoney(kept.paymoney) === realValue)
    )
  )
}
