import type { PayTypeCode } from '../../../contract'
import { ask } from '../../core/say'
import { isConfirmed, lineOf, type Entry, type PayLine } from './entry'
import { payName } from './payTypes'
import { kindOf, type Closing } from './toSave'

/*
 * What a cashier may not have meant. Every form that takes money asks about it in the same way: before a code is scanned,
 * otherwise before anything is sent.
 */

/** Goes on where there is no doubt, or the cashier has meant it. */
export const isMeant = async (doubt: string | undefined) => !doubt || ask(doubt, '提示', { type: 'warning' })

export interface Payment {
  paytype: PayTypeCode
  amount: number
}

/** Payments as they are named to a person: "现金100.00元、微信50.00元". Those of 0 are none. */
export const paymentsText = (payments: readonly Payment[]) =>
  payments
    .filter(({ amount }) => amount > 0)
    .map(({ paytype, amount }) => `${payName(paytype)}${amount.toFixed(2)}元`)
    .join('、')

/** What each line pays. */
export const paidBy = (lines: readonly PayLine[]): Payment[] =>
  lines.map(({ paytype, realValue }) => ({ paytype, amount: realValue }))

/** Cash of which the bill keeps nothing, since something else has paid it. */
export function unusedCash(entry: Entry) {
  const cash = lineOf(entry, 0)
  if (!cash?.payValue || cash.realValue) return
  const others = paymentsText(paidBy(entry.lines))
  const paid = others && `已由${others}付清，`
  return `这次收款${paid}输入的现金${cash.payValue.toFixed(2)}元不会入账，要全部找还给客户。是否继续?`
}

/** Several kinds of money for one recharge: the second may have been meant in place of the first. */
export function severalKinds(payments: readonly Payment[]) {
  const paid = payments.filter(({ amount }) => amount > 0)
  if (paid.length < 2) return
  const sum = paid.reduce((total, { amount }) => total + amount, 0)
  return `这次充值包含${paymentsText(paid)}，一共${sum.toFixed(2)}元。是否继续?`
}

/** What a cashier has entered on a checkout, by name. Money that was taken by phone is nothing that can be lost. */
export function enteredText({ lines, coupon, yhmoney, points }: Entry, closing?: Closing) {
  const typed = lines.filter(line => !isConfirmed(line)).map(({ paytype, payValue }) => ({ paytype, amount: payValue }))
  return [
    paymentsText(typed),
    yhmoney > 0 && `手动优惠${yhmoney.toFixed(2)}元`,
    coupon && '优惠券',
    points > 0 && '积分抵现',
    closing && kindOf(closing)
  ]
    .filter(Boolean)
    .join('、')
}

/** A checkout is to begin again without what is `lost`. A `question` of its own is asked in any case. */
export function clearing(lost: readonly (string | undefined)[], question = '') {
  const named = lost.filter(Boolean).join('、')
  return named ? `重新计算会清除：${named}。${question || '是否继续?'}` : question
}
