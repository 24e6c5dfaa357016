/*
 * Turns the data of a receipt into the strings and amounts to print, so that the local paper and
 * the cloud text say the same. The form, the shop's switches and whether the bill is a member's
 * decide which lines exist: undefined means left out, while an empty string means shown without a
 * value. The main bill and the merged ones go through the same inner function, and the main bill
 * then overrides a few fields. Sums are rounded before they are written or compared, so the
 * remains of double arithmetic neither print nor bring up a line.
 */
import type { PrintedBill, PrintedLine, PrintedPickup } from '../../../contract'
import { formatDate } from '../../core/dates'
import { roundMoney } from '../../core/money'
import { duplicate, goodsKey, roomTitle, type ReceiptData, type ReceiptKind } from './receiptData'

/** One bill on a receipt. What the receipt's form or the shop's switches leave out is undefined. */
export interface BillPart {
  billcode?: string
  room?: string
  opener: string
  /** What happened to the bill, as it stands before "员工". */
  closing: string
  closer: string
  opened?: string
  paused?: string
  closed: string
  timespan?: string
  goods: { name: string; count: string; amount: number }[]
  /** Whether a merged bill is listed with its goods and sums. */
  itemised: boolean
  /** There when any bill of the receipt has pick-ups. */
  pickups?: { name: string; way: string; quantity: string }[]
  phraseMoney: string
  roomMoney?: string
  serviceMoney?: string
}

/** Everything that a receipt says, for the paper of a local printer and for the text of a cloud printer. */
export interface ReceiptContent {
  shop: string
  kind: ReceiptKind
  bill: BillPart
  merged: BillPart[]
  /** Those that this bill can have; 0 for one that it has not. */
  discounts: { name: string; amount: number }[]
  receivable: string
  minimumGap?: string
  discountTotal?: string
  returned?: string
  totalName: string
  total: string
  payments?: { name: string; amount: string }[]
  card?: string
  balance?: string
  phone?: string
  address?: string
  printed: string
}

/**
 * Any other isfree, such as 0, reads as "结账".
 */
const closings: Record<number, string> = { 1: '免单', 2: '挂单', 3: '销账' }
const totalNames: Record<ReceiptKind, string> = { 主账单: '实付款', 免单: '免单金额', 挂单: '挂单金额' }

/**
 * The time is passed in, so the same data and time give the same content.
 */
export function receiptContent(data: ReceiptData & { currentBill: object }, now: Date): ReceiptContent {
  const { currentBill: bill, jiezhang: switches = {}, despositlog = [] } = data
  // A switch that is missing counts as off, and so does any value other than true.
  const on = (name: keyof typeof switches) => switches[name] === true
  const full = !data.printType
  // A missing card becomes NaN, which is not above 0, so the bill counts as a walk-in's.
  const member = Number(bill.vipcard) > 0

  // Its parameter hides the outer bill, so the fields come from the bill passed in. A pause under
  // one whole minute truncates to 0 and is left out. If the receipt has pick-ups at all, a bill
  // without its own gets an empty list rather than undefined.
  const part = (bill: PrintedBill, lines: PrintedLine[]): BillPart => ({
    billcode: bill.billcode,
    opener: bill.MasterName,
    closing: closings[bill.isfree] ?? '结账',
    closer: bill.checkMasterName,
    opened: bill.orderdate,
    paused: given(
      on('stoptime') && full && Math.trunc(number(bill.pauseTiming_Minutes)),
      shortest(bill.pauseTiming_Minutes)
    ),
    closed: bill.checkoutdate,
    timespan: given(on('ruzuotime') && full, bill.timespan),
    goods: lines.map(({ GoodsName, quantity, price }) => ({
      name: GoodsName,
      count: `${shortest(quantity)}x${shortest(price)}`,
      amount: roundMoney(number(price) * number(quantity))
    })),
    itemised: true,
    pickups: despositlog.length ? despositlog.filter(({ billid }) => billid === bill.Id).map(pickup) : undefined,
    phraseMoney: shortest(bill.phraseMoney),
    roomMoney: given(full, shortest(bill.roomMoney)),
    serviceMoney: given(full, shortest(bill.serviceMoney))
  })

  // This one comes from the prepared data, the other four from the main bill itself.
  const memberDiscount = number(data.memberDiscount)
  const points = roundMoney(number(bill.discountpoint))
  const manual = number(bill.yhMoney)
  const activity = number(bill.discountactivity)
  const coupon = number(bill.paymoney)
  const all = [memberDiscount, points, manual, activity, coupon]
  // Each amount is rounded before it is added, and the sum once more: 0.1 + 0.2 + 5 gives 5.3. The
  // coupon counts here even for a walk-in, whose list shows it as 0.
  const discountTotal = roundMoney(all.reduce((total, amount) => total + roundMoney(amount), 0))
  // Rounding comes before the test against 0, or a remainder far below a cent would bring up the
  // line.
  const gap = roundMoney(number(data.minimumGap))
  const returned = roundMoney(number(data.returned))

  // In the main bill, equal goods are joined first and the overrides must follow the spread to
  // take effect. The short form hides its code, room and opening time, but merged bills keep
  // theirs. With goodmoney off, a merged bill has no goods and is not itemised.
  return {
    shop: data.ShopName,
    kind: data.kind,
    bill: {
      ...part(bill, duplicate(data.currentBillDetail, goodsKey, 'quantity')),
      billcode: given(full, bill.billcode),
      room: given(on('zhuotai') && full, data.title),
      opened: given(full, bill.orderdate)
    },
    merged: (data.MergeBill ?? []).map(merged => ({
      ...part(merged, on('goodmoney') ? (data.mergeBillDetail ?? []).filter(line => line.bill_id === merged.Id) : []),
      room: given(on('zhuotai'), roomTitle(merged)),
      itemised: on('goodmoney')
    })),
    discounts: [
      ...(member
        ? [
            { name: '会员折扣', amount: memberDiscount },
            { name: '积分抵现', amount: points }
          ]
        : []),
      { name: '手动优惠', amount: manual },
      { name: '营销活动优惠', amount: activity },
      { name: '优惠卷抵扣', amount: member ? coupon : 0 }
    ],
    receivable: shortest(data.receivable),
    minimumGap: given(gap > 0, shortest(gap)),
    discountTotal: given(discountTotal, shortest(discountTotal)),
    returned: given(returned > 0, shortest(returned)),
    totalName: totalNames[data.kind],
    total: shortest(roundMoney(number(data.totalMoney))),
    payments: on('buytype')
      ? (data.pay ?? []).map(({ paytypename, paymoney }) => ({
          name: paytypename === '会员金额' ? '会员余额' : paytypename,
          amount: shortest(paymoney)
        }))
      : undefined,
    card: given(member, bill.CardID),
    balance: given(on('ye') && member, shortest(bill.Money)),
    phone: given(on('phone'), data.PrintMobile),
    address: given(on('address'), data.ShopAddress),
    printed: formatDate('YYYY-mm-dd HH:MM:SS', now)
  }
}

const pickup = ({ goodsname, opertype, qty }: PrintedPickup) => ({
  name: goodsname,
  way: opertype ?? '',
  quantity: shortest(qty)
})

/**
 * Null, undefined, empty and unreadable values all become 0, so one bad field can't turn a sum
 * into NaN.
 */
const number = (value: unknown) => Number(value) || 0

/** An amount in its shortest form, without what doubles leave of a sum. */
export const shortest = (value: unknown) => String(Number(number(value).toPrecision(12)))
/**
 * An undefined or empty amount passes through unchanged, so no unit stands alone; "0" is a
 * non-empty string and becomes "0元".
 */
export const yuan = (amount: string | undefined) => amount && `${amount}元`

/**
 * The condition goes by truthiness, so a count or total of 0 hides its line. A shown line whose
 * text is missing gets an empty string, which keeps it apart from one left out.
 */
const given = (shown: unknown, text: string | undefined) => (shown ? (text ?? '') : undefined)
