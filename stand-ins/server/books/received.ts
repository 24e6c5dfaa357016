import type { Shop } from '../company'
import { ledger, type Bill } from './bills'
import { cents } from './fees'
import { standing } from './payments'
import { total } from './sums'

/** What was paid on a bill; free orders, coupons and what is still owed are no payment. */
export const takenOn = (bill: Bill) =>
  total(standing(bill), ({ type, money }) => ([6, 7, 9].includes(type) ? 0 : money))

/** What was given back for returned goods: like its payments it stands on the main bill of a merge. */
export const refundedOn = (shop: Shop, bill: Bill) =>
  total(ledger(shop).refunds, refund => ((refund.bill.mergedInto ?? refund.bill) === bill ? refund.money : 0))

/** What the shop has kept of it: detail, receipt and today's takings tell the same. */
export const receivedOn = (shop: Shop, bill: Bill) => cents(takenOn(bill) - refundedOn(shop, bill))
