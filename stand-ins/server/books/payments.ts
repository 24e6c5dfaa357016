import type { PayTypeCode } from '../../../contract'
import { refuse, type Deed } from '../visit'
import { ledger, openBill, type Bill, type Payment } from './bills'
import { cents } from './fees'
import { total } from './sums'

/** The only way to another payment: it stands on its bill and in the shop's day. */
export function pay(deed: Deed, bill: Bill, paid: Pick<Payment, 'type' | 'money' | 'why'> & Partial<Payment>) {
  const payment: Payment = { at: deed.at, by: deed.operator.MasterName, memo: '', bill, isVoid: false, ...paid }
  ;(bill.payments as Payment[]).push(payment)
  ledger(deed.shop).payments.push(payment)
  return payment
}

/** Takes a payment back as a whole. */
export function takeBack(deed: Deed, payment: Payment, why = payment.why) {
  const { bill, type, money } = payment
  ;(payment as { isVoid: boolean }).isVoid = true
  pay(deed, bill, { type, money: -money, why, isVoid: true })
}

/** What was prepaid on merged bills stands on their main bill from its checkout on, with all else that was paid. */
export function bringTogether(bill: Bill) {
  for (const part of bill.merged)
    for (const payment of (part.payments as Payment[]).splice(0)) {
      ;(payment as { bill: Bill }).bill = bill
      ;(bill.payments as Payment[]).push(payment)
    }
}

const sum = (payments: Payment[]) => total(payments, ({ money }) => money)

/** The payments that a bill shows. */
export const standing = (bill: Bill) => bill.payments.filter(({ isVoid }) => !isVoid)
export const paidBy = (bill: Bill, type: PayTypeCode) => sum(standing(bill).filter(payment => payment.type === type))
/** What was prepaid on a bill that is in use. */
export const prepaidOf = (bill: Bill) => (bill.settled ? 0 : sum(standing(bill)))

/** Takes money before the checkout, or gives it back with an amount below 0. */
export function prepay(deed: Deed, billId: number, type: PayTypeCode, amount: number, memo: string) {
  const bill = openBill(deed.shop, billId)
  const money = cents(amount)
  if (!money) refuse('请输入付款金额')
  const held = total([bill, ...bill.merged], prepaidOf)
  if (money < 0 && -money > held) refuse('退回金额不能超过已经预付的金额')
  pay(deed, bill, { type, money, why: 'prepaid', memo })
  return bill
}
