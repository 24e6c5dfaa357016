import type { ListedBill } from '../../../contract'
import { roundMoney, summed } from '../../core/money'

/** What a bill comes to after its discounts, whatever was paid. */
export const netAmount = (bill: ListedBill) =>
  roundMoney(
    summed(bill.roomMoney, bill.serviceMoney, bill.phraseMoney) -
      summed(bill.discountroom, bill.discountservice, bill.discount) -
      summed(bill.yhMoney, bill.djqmoney, bill.discountactivity, bill.discountpoint)
  )

/** What being a member took off. */
export const memberAmount = (bill: ListedBill) =>
  Number(bill.vipcard) > 0
    ? roundMoney(summed(bill.paymoney, bill.discount, bill.discountpoint, bill.discountroom, bill.discountservice))
    : 0
