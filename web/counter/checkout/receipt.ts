/*
 * Turns a settled sale into the sections of a printed slip: who and when, goods, sums, discounts,
 * and what was paid or waived. The amounts are derived here from the same sums and entry that the
 * sale was settled with. Values nobody knows travel as undefined until the row filter drops them.
 */
import { formatDate } from '../../core/dates'
import { roundMoney } from '../../core/money'
import type { GoodsBill } from '../../shared/payment/goodsBill'
import { discountsOf, openRest } from '../../shared/payment/toSave'
import type { Settling } from '../../shared/payment/useCheckout'
import type { SlipSection } from '../../shared/print/slip'

/** What is known of a sale beside what is settled; a fresh basket has no number and no beginning. */
export interface SaleFacts {
  billcode?: string
  StaffName?: string
  orderdate?: string
  roomMoney?: number
  serviceMoney?: number
}

type Line = [label: string, value: string | number | undefined]
/**
 * Drops undefined and empty text but keeps a plain 0, which is a known value.
 */
const known = (lines: Line[]) => lines.filter((line): line is [string, string | number] => !!line[1] || line[1] === 0)
/**
 * Passes undefined on instead of making a text of it, so that the row can still be dropped. An
 * amount of 0 becomes “0元” and is printed.
 */
const yuan = (amount: number | undefined) => (amount === undefined ? undefined : `${amount}元`)

/** The customer's receipt. Rows without a value are left out. */
export function counterReceipt(
  facts: SaleFacts,
  { basis, bills, sums, entry, closing }: Omit<Settling<GoodsBill>, 'ask'>,
  at: Date
): SlipSection[] {
  const now = formatDate('YYYY-mm-dd HH:MM:SS', at)
  const discounts = discountsOf(sums, entry)
  // What is still unpaid after discounts. With a total of 100, discounts of 10 and 40 paid it is
  // 50, so the slip shows 100 - 10 - 50 = 40 as paid; a closed sale shows the rest itself as
  // waived.
  const rest = openRest(sums, entry)
  // Only the first bill is printed, so there has to be one.
  const [bill] = bills
  return [
    {
      lines: known([
        ['消费单号:', facts.billcode],
        ['开单员工:', facts.StaffName],
        ['结账员工:', facts.StaffName],
        ['开单时间:', facts.orderdate && formatDate('YYYY-mm-dd HH:MM:SS', facts.orderdate)],
        ['结账时间:', now]
      ])
    },
    {
      columns: [
        ['名称', '数量*单价'],
        // their discounts are listed below
        ...bill!.lines.map(line => [line.GoodsName, `${line.quantity}*${line.price}`])
      ]
    },
    {
      lines: known([
        ['商品总额:', yuan(bill!.phraseMoney)],
        ['包间费:', yuan(facts.roomMoney)],
        ['服务费:', yuan(facts.serviceMoney)]
      ])
    },
    {
      title: `优惠金额:${discounts.toFixed(2)}元`,
      lines: known([
        ['商品优惠:', yuan(sums.goodsDiscount)],
        ['积分抵现:', yuan(entry.discountpoint)],
        ['手动优惠:', yuan(entry.yhmoney)],
        ['房间优惠:', yuan(0)],
        ['服务优惠:', yuan(0)],
        ['优惠券优惠:', yuan(entry.coupon?.value ?? 0)],
        ['活动优惠:', yuan(sums.discountactivity)]
      ])
    },
    {
      title: closing ? `免单金额:${rest}元` : `实付款:${roundMoney(sums.total - discounts - rest)}元`,
      lines: known([
        ['会员卡号:', basis.member?.CardID],
        ['打印时间:', now]
      ])
    }
  ]
}
