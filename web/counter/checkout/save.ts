import { FREE, type CounterSave, type PaymentEntry } from '../../../contract'
import { roundMoney } from '../../core/money'
import { lineOf } from '../../shared/payment/entry'
import type { GoodsBill, SoldLine } from '../../shared/payment/goodsBill'
import { discountsOf, memberText } from '../../shared/payment/toSave'
import type { Settling } from '../../shared/payment/useCheckout'

/** 订单模式, with whom it is for. */
export interface Buyer {
  buyname: string
  buyphone: string
  buypaytype: '全款' | '定金'
  /** The names of its province, city and district. */
  region: string[]
  street: string
}

/** What the counter sends: as everywhere, but the total without the discounts, and who bought. */
export function counterSave(
  { ask, basis, sums, entry }: Pick<Settling<GoodsBill>, 'ask' | 'basis' | 'sums' | 'entry'>,
  { region, street, ...buyer }: Buyer,
  /** What stands in the search for members: where nobody was picked, the customer's name. */
  search: string
): CounterSave {
  const { memberye, log_no: _log_no, SongMoney: _SongMoney, ...common } = ask
  // the coupon itself is told beside them
  const payments = (JSON.parse(ask.paytypes) as PaymentEntry[])
    .filter(({ payValue, paytype }) => payValue || paytype === FREE)
    .map(({ paytype, payValue, realValue, barcode }) => ({ paytype, payValue, realValue, barcode }))
  return {
    ...common,
    memberye: lineOf(entry, 8)?.payValue ? memberye : undefined,
    memid: basis.member?.vipcard,
    CardName: memberText(basis.member, 'CardID') || search.trim(),
    paytypes: JSON.stringify(payments),
    totalmoney: roundMoney(sums.total - discountsOf(sums, entry)),
    ...buyer,
    buyaddress: `${region.join(',')} ${street.trim()}`
  }
}

/** A line of a basket that was never kept. */
export const basketLine = (line: SoldLine) => ({
  bill_id: -1 as const,
  goods_id: line.goods_id,
  quantity: line.quantity,
  DiscountPrice: line.discountprice,
  price: line.price,
  total: line.total,
  GoodsType: line.GoodsType,
  isKcjs: line.isKcjs,
  ispz: line.ispz,
  orderdate: '2021-03-01' as const,
  memo: '' as const,
  state: 0 as const,
  opuser: line.opuser ?? 0
})
