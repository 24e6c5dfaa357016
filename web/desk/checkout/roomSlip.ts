import { formatDate } from '../../core/dates'
import { root } from '../../core/root'
import { roundMoney } from '../../core/money'
import type { Entry } from '../../shared/payment/entry'
import type { Sums } from '../../shared/payment/sums'
import { kindOf, slipTotal, type Closing } from '../../shared/payment/toSave'
import { receiptShop, roomTitle, type ReceiptData } from '../../shared/print/receiptData'
import type { CheckoutBill, LoadedCheckout } from './loadCheckout'

/** The slip that is shown before a room pays: the checkout as it stands. `taker` is the order taker's staff id. */
export function roomSlip(
  { record, basis, despositlog }: LoadedCheckout,
  sums: Sums,
  entry: Entry,
  closing: Closing | undefined,
  taker: number
): ReceiptData {
  const checkMasterName = root.stafflist.find(staff => staff.Id === taker)?.MasterName ?? ''
  const printed = ({ bill }: CheckoutBill) => ({ checkoutdate: '', ...bill, checkMasterName })
  const [own, ...merged] = basis.bills
  return {
    ...receiptShop(),
    kind: kindOf(closing),
    printType: false,
    currentBill: {
      ...printed(own!),
      discountpoint: entry.discountpoint,
      yhMoney: roundMoney(entry.yhmoney + sums.oddAmount),
      discountactivity: sums.discountactivity,
      paymoney: entry.coupon?.value ?? 0
    },
    title: roomTitle(own!.bill),
    currentBillDetail: record.currentBillDetail,
    MergeBill: merged.map(one => ({
      ...printed(one),
      orderdate: formatDate('YYYY-mm-dd HH:MM:SS', one.bill.orderdate)
    })),
    mergeBillDetail: [],
    despositlog,
    pay: record.pay,
    memberDiscount: roundMoney(sums.goodsDiscount + sums.roomDiscount + sums.serviceDiscount),
    receivable: sums.total,
    minimumGap: sums.minimumGap,
    totalMoney: slipTotal(sums, entry, closing),
    // the merged bills with their sums and without their goods, so that the slip adds up
    jiezhang: { goodmoney: true }
  }
}
