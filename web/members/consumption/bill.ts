import type { ConsumedBill } from '../../../contract'
import { summed, toFixedall } from '../../core/money'

/** What was received for a bill in the end; a free one and a hung one have brought nothing. */
export function paidFor({ isfree, realMoney, Expr1 }: Pick<ConsumedBill, 'isfree' | 'realMoney' | 'Expr1'>) {
  return isfree === 1 || isfree === 2 ? 0 : Math.max(0, toFixedall(realMoney - Expr1))
}

/** What the member's level took off. */
export const memberDiscount = (bill: Pick<ConsumedBill, 'discount' | 'discountroom' | 'discountservice'>) =>
  toFixedall(summed(bill.discountroom, bill.discountservice, bill.discount))
