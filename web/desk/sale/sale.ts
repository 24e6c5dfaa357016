import type { SaleLine } from '../../../contract'
import { toFixedall } from '../../core/money'
import { root } from '../../core/root'
import { session } from '../../core/session'
import { dateFtt } from '../../core/dates'
import type { SelectedGoodsLine } from '../../shared/goods/basket'
import type { PayableBill } from '../../shared/payment/sums'
import { kindOf, slipTotal } from '../../shared/payment/toSave'
import type { Settling } from '../../shared/payment/useCheckout'
import type { ReceiptData } from '../../shared/print/receiptData'

/** Picked goods as lines of a bill that doesn't exist yet. */
export type SoldLine = ReturnType<typeof soldLine>
const soldLine = (line: SelectedGoodsLine) => ({
  ...line,
  goods_id: line.Id,
  quantity: Number(line.quantity),
  price: line.Price,
  discountprice: line.Price
})

export interface SaleBill extends PayableBill {
  lines: SoldLine[]
}

export const saleBill = (goods: readonly SelectedGoodsLine[]): SaleBill => ({
  phraseMoney: toFixedall(goods.reduce((sum, { total }) => sum + total, 0)),
  roomMoney: 0,
  serviceMoney: 0,
  lines: goods.map(soldLine)
})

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

/** The slip that is shown before the customer pays: the sale as it stands. */
export function saleSlip(
  { basis, bills, sums, entry, closing }: Omit<Settling<SaleBill>, 'ask'>,
  taker: number
): ReceiptData {
  const MasterName = root.stafflist.find(({ Id }) => Id === taker)?.MasterName ?? ''
  const now = dateFtt('YYYY-mm-dd HH:MM:SS', new Date())
  return {
    ShopName: session.get('ShopName'),
    ShopAddress: session.get('ShopAddress'),
    PrintMobile: session.get('CompTel') || session.get('LinkMobile'),
    isflonename: kindOf(closing),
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
      phraseMoney: sums.Checkout_TotalPay,
      roomMoney: 0,
      serviceMoney: 0,
      isfree: closing === 'free' ? 1 : closing === 'hung' ? 2 : 0,
      vipcard: basis.member?.vipcard ?? 0,
      CardID: basis.member?.CardID,
      Money: basis.member?.Money,
      discountpoint: entry.discountpoint,
      // the odd amount too, as on the receipt
      yhMoney: toFixedall(entry.yhmoney + sums.weisu),
      discountactivity: sums.discountactivity,
      paymoney: entry.coupon?.value ?? 0
    },
    roomtitle: '商品消费',
    currentBillDetail: bills[0]!.lines,
    soursemoney: sums.discountmoney,
    zonge: sums.Checkout_TotalPay,
    totalMoney: slipTotal(sums, entry, closing),
    jiezhang: {}
  }
}
