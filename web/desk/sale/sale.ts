/*
 * Puts a sale at the desk into the two forms that others need. saleLine maps one sold line to what
 * saveSale sends to the server, before any bill exists for it. saleSlip takes the running
 * checkout's sums, entry, closing and member and lays them over the shop's receipt data, with
 * zeros and empty texts where a room's bill would have values.
 */
import type { SaleLine } from '../../../contract'
import { roundMoney } from '../../core/money'
import { root } from '../../core/root'
import { shopNow } from '../../core/shopTime'
import { formatDate } from '../../core/dates'
import type { Entry } from '../../shared/payment/entry'
import type { GoodsBill, SoldLine } from '../../shared/payment/goodsBill'
import type { sumsOf } from '../../shared/payment/sums'
import { kindOf, slipTotal, type CheckoutMember, type Closing } from '../../shared/payment/toSave'
import { receiptShop, type ReceiptData } from '../../shared/print/receiptData'

/**
 * The gift mark survives only at price 0: a line with ispz 1 and price 5 is sent with ispz 0.
 */
export const saleLine = (line: SoldLine & { activitydiscount?: number }, opuser: number): SaleLine => ({
  bill_id: -1,
  goods_id: line.goods_id,
  quantity: line.quantity,
  DiscountPrice: line.discountprice,
  price: line.price,
  XPrice: line.XPrice,
  total: line.total,
  GoodsType: line.GoodsType,
  isKcjs: line.isKcjs,
  // some goods are marked as gifts and still have a price
  ispz: line.ispz === 1 && line.price === 0 ? 1 : 0,
  LabelNames: line.LabelNames,
  orderdate: '2021-03-01',
  memo: '',
  state: 0,
  activitydiscount: line.activitydiscount,
  opuser
})

interface SaleState {
  /**
   * Carries the bills beside the totals; saleSlip splits them off and hands the rest to slipTotal.
   */
  sums: ReturnType<typeof sumsOf<GoodsBill>>
  entry: Entry
  /**
   * Absent for an ordinary payment, which gives isfree 0; 'free' gives 1 and 'hung' 2.
   */
  closing?: Closing
  member?: CheckoutMember
}

/** The slip that is shown before the customer pays: the sale as it stands. */
export function saleSlip({ sums: { bills, ...sums }, entry, closing, member }: SaleState, taker: number): ReceiptData {
  // A taker who is not on the staff list leaves the name empty.
  const MasterName = root.stafflist.find(({ Id }) => Id === taker)?.MasterName ?? ''
  // Read once, so that order and checkout carry the same time.
  const now = formatDate('YYYY-mm-dd HH:MM:SS', shopNow())
  return {
    ...receiptShop(),
    kind: kindOf(closing),
    printType: true,
    currentBill: {
      Id: 0,
      billcode: '',
      roomid: 0,
      catename: '',
      roomname: '',
      MasterName,
      checkMasterName: MasterName,
      orderdate: now,
      checkoutdate: now,
      timespan: '',
      phraseMoney: sums.total,
      roomMoney: 0,
      serviceMoney: 0,
      isfree: closing === 'free' ? 1 : closing === 'hung' ? 2 : 0,
      vipcard: member?.vipcard ?? 0,
      CardID: member?.CardID,
      Money: member?.Money,
      discountpoint: entry.discountpoint,
      // the odd amount too, as on the receipt
      yhMoney: roundMoney(entry.yhmoney + sums.oddAmount),
      discountactivity: sums.discountactivity,
      paymoney: entry.coupon?.value ?? 0
    },
    title: '商品消费',
    currentBillDetail: bills[0]!.lines,
    memberDiscount: sums.goodsDiscount,
    receivable: sums.total,
    totalMoney: slipTotal(sums, entry, closing),
    jiezhang: {}
  }
}
