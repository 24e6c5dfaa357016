/*
 * Pays off bills that were left hanging as debts, several at once with one set of payments. All
 * checks run before anything is written; then the payments are split over the bills, the member's
 * card is charged, and each bill has its debt entries replaced by the real payments. A bill moves
 * from settled kind 2 to 3, after which it owes nothing and can't be written off again.
 */
import { BALANCE, HUNG } from '../../../contract'
import { staffName } from '../company'
import { refuse, type Deed } from '../visit'
import { billById, ledger, type Bill } from './bills'
import { payByCard } from './cards'
import { differs, type Terms } from './checkout'
import { cents } from './fees'
import { memberOf } from './members'
import { paidBy, pay, standing, takeBack } from './payments'
import { sum } from './sums'

/** What a hung bill still owes. */
export const owed = (bill: Bill) => (bill.settled?.kind === 2 ? paidBy(bill, HUNG) : 0)

/** Settles hung bills with one sum, bill by bill. */
export function writeOff(
  deed: Deed,
  ids: number[],
  { payments, memberId = 0, by = deed.operator.Id }: { payments: Terms['payments']; memberId?: number; by?: number }
) {
  const { shop, at } = deed
  // A bill named twice must count once, or its debt would be added twice to the sum that the
  // payments have to match.
  const bills = [...new Set(ids)].map(id => billById(shop, id))
  if (!bills.length || bills.some(bill => bill.settled?.kind !== 2 || bill.mergedInto)) refuse('账单已销账，请刷新')
  // Written as a negation so that NaN is refused along with negative sums.
  if (
    // a debt that is hung again is still one
    payments.some(({ type, money }) => type === HUNG || !(money >= 0)) ||
    differs(sum(payments.map(({ money }) => money)), sum(bills.map(owed)))
  )
    refuse('付款金额与挂单金额不符')
  const balance = sum(payments.filter(({ type }) => type === BALANCE).map(({ money }) => money))
  const member = memberOf(shop, memberId)
  if (balance && !member) refuse('会员不存在')
  if (member && balance > member.Money) refuse('会员余额不足')

  // Copies, because the split below counts each payment down and the caller's objects must stay as
  // they are.
  const left = payments.map(payment => ({ ...payment }))
  // Each bill in turn takes what it can from what is left. Debts of 30 and 50 paid with 40 cash
  // and 40 by card: the first takes 30 cash, the second 10 cash and 40 by card.
  const parts = bills.flatMap(bill => {
    let due = owed(bill)
    return left.map(payment => {
      const money = cents(Math.min(due, payment.money))
      due = cents(due - money)
      payment.money = cents(payment.money - money)
      return { bill, type: payment.type, money }
    })
  })
  // the card comes first: it may refuse
  for (const { bill, type, money } of parts)
    if (type === BALANCE) payByCard(deed, member!, { money, gift: 0, points: 0 }, bill.Id)
  for (const bill of bills) {
    // The split also yields parts of 0, which must not be booked as payments.
    const own = parts.filter(part => part.bill === bill && part.money)
    const money = sum(own.map(part => part.money))
    for (const debt of standing(bill).filter(({ type }) => type === HUNG)) takeBack(deed, debt, 'writeoff')
    for (const part of own) pay(deed, bill, { type: part.type, money: part.money, why: 'writeoff', by: staffName(by) })
    // Merged bills change state with their main bill but carry 0, so the money is counted once.
    for (const each of [bill, ...bill.merged])
      Object.assign(each.settled!, { kind: 3, writtenOff: { at, by, money: each === bill ? money : 0 } })
    ledger(shop).writeOffs.push({ at, bill, settlement: bill.settled!, sign: 1 })
  }
}
