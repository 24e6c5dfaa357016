import type { BillMember, SaleSave, SavedPayment } from '../../../contract'
import { roundMoney } from '../../core/money'
import { dueOf, lineOf, toSend, usedCoupon, type Entry } from './entry'
import { isMoney } from './payTypes'
import { givenDiscounts, type Sums } from './sums'

/** The member who pays, as the bill carries them. */
export interface CheckoutMember extends BillMember {
  vipcard: number
}

/** How a bill is closed without the whole money. */
export type Closing = 'free' | 'hung'
type BillKind = '主账单' | '免单' | '挂单'
export const kindOf = (closing: Closing | undefined): BillKind =>
  closing === 'free' ? '免单' : closing === 'hung' ? '挂单' : '主账单'

/** What the saves of a room's bill and of a sale have in common. */
export type CheckoutSave = Omit<SaleSave, 'str' | 'memid'>

/** A member as the search names the one who was picked; the counter knows a card by its number. */
export const memberText = (
  member: Pick<BillMember, 'CardName' | 'Mobile' | 'CardID'> | undefined,
  by: 'Mobile' | 'CardID' = 'Mobile'
) => (member?.CardName ? `${member.CardName}(${member[by]})` : '')

/** Everything off the total: for the receipt. */
export const discountsOf = (sums: Sums, entry: Entry) =>
  roundMoney(givenDiscounts(sums) + entry.discountpoint + entry.yhmoney + (entry.coupon?.value ?? 0))

export function saveFields(
  sums: Sums,
  entry: Entry,
  given: { member?: CheckoutMember; closing?: Closing; memo: string; staffid: number }
): CheckoutSave {
  const { member, closing, memo, staffid } = given
  const { lines, SongMoney } = toSend(sums.toPay, sums.total, entry, closing)
  const coupon = usedCoupon(entry)
  return {
    memberye: member ? roundMoney(member.Money - (lineOf(entry, 8)?.realValue ?? 0)) : 0,
    CardName: memberText(member),
    paytypes: JSON.stringify(lines),
    djqid: coupon?.id ?? '',
    djqtype: 0,
    couponId: coupon?.couponId ?? 0,
    discountMTmoney: coupon?.value ?? 0,
    discountactivity: sums.discountactivity,
    yhmoney: roundMoney(entry.yhmoney + sums.oddAmount),
    discountpoint: entry.discountpoint,
    RefPoint: entry.points,
    staffid,
    memo: memo.trim(),
    paybarcode: '',
    totalmoney: sums.total,
    log_no: entry.lines
      .map(line => line.scanned)
      .filter(Boolean)
      .join(','),
    SongMoney
  }
}

/** The money that the success dialog names. A save whose answer was lost lists no payments: then the entry tells. */
export function takenMoney(entry: Entry, payments: SavedPayment[] | undefined) {
  const amounts = payments
    ? payments.filter(({ paytypename }) => isMoney(paytypename)).map(({ payvalue }) => Number(payvalue))
    : entry.lines.filter(({ paytype }) => isMoney(paytype)).map(({ realValue }) => realValue)
  return roundMoney(amounts.reduce((sum, amount) => sum + amount, 0))
}

/** What is left for the server to write off on a free or hung bill. */
export const openRest = (sums: Sums, entry: Entry) => dueOf(sums.toPay, entry)

/** The large sum of a slip: what is owed or given free, otherwise the whole after all discounts. */
export const slipTotal = (sums: Sums, entry: Entry, closing: Closing | undefined) =>
  closing ? openRest(sums, entry) : roundMoney(sums.total - discountsOf(sums, entry) - sums.oddAmount)
