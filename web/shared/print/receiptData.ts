import { COUPON, FREE, HUNG, type PrintableBill, type PrintedMainBill, type ReceiptSwitches } from '../../../contract'
import { formatDate, readDate } from '../../core/dates'
import { roundMoney, summed } from '../../core/money'
import { session } from '../../core/session'

export type ReceiptKind = '主账单' | '免单' | '挂单'

/** What a receipt is laid out from. */
export interface ReceiptData {
  ShopName: string
  ShopAddress: string
  PrintMobile: string
  kind: ReceiptKind
  /** The short form, for a bill without a room. */
  printType?: boolean
  currentBill?: PrintedMainBill
  title: string
  currentBillDetail: NonNullable<PrintableBill['detail']>
  MergeBill?: PrintableBill['MergeBill']
  mergeBillDetail?: PrintableBill['mergeBillDetail']
  despositlog?: PrintableBill['despositlog']
  pay?: { paytypename: string; paymoney: number }[]
  /** The member discount. */
  memberDiscount: number
  /** The amount receivable. */
  receivable: number
  /** What the minimum charges have added to it. */
  minimumGap?: number
  /** What was given back for returned goods. */
  returned?: number
  totalMoney: number
  jiezhang?: ReceiptSwitches
}

/** What every receipt says of the shop. */
export const receiptShop = (): Pick<ReceiptData, 'ShopName' | 'ShopAddress' | 'PrintMobile'> => ({
  ShopName: session.get('ShopName'),
  ShopAddress: session.get('ShopAddress'),
  PrintMobile: session.get('CompTel') || session.get('LinkMobile')
})

/** What the caller of a print knows of the bill. */
export interface ReceiptRequest {
  kind: ReceiptKind
  printType: boolean
  /** The total of a hung bill. */
  totalMoney?: number | string
  shop: ReturnType<typeof receiptShop>
  switches: ReceiptSwitches
}

export function receiptData(printable: PrintableBill, request: ReceiptRequest): ReceiptData {
  const { pauseTime, summoneytable } = printable
  const [bill] = printable.bill
  const merged = printable.MergeBill ?? []
  const pay = printable.pay ?? []
  const paidBy = (counts: (type: number) => boolean) =>
    roundMoney(summed(...pay.map(({ paytypeid, paymoney }) => (counts(Number(paytypeid)) ? paymoney : 0))))
  const sum = (table: 'ds3' | 'ds4') => Number(summoneytable?.[table]?.[0]?.summoney) || 0
  const receivable = sum('ds3')
  const paid = paidBy(type => ![FREE, HUNG, COUPON].includes(type))
  // the payments stay as they were made, and what the shop has kept of them is less; a missing sum is no return
  const kept = Number(summoneytable?.ds?.[0]?.summoney ?? paid) || 0
  const totals = {
    主账单: kept,
    免单: paidBy(type => type === FREE) || receivable,
    挂单: Number(request.totalMoney ?? receivable) || 0
  }
  return {
    ...request.shop,
    kind: request.kind,
    printType: request.printType,
    currentBill: {
      ...withTimes(bill),
      pauseTiming_Minutes: pauseTime ? pausedMinutes(pauseTime) : bill.pauseTiming_Minutes
    },
    title: bill.roomid > 0 ? roomTitle(bill) : '商品消费',
    currentBillDetail: duplicate(printable.detail ?? [], goodsKey, 'quantity').map(line =>
      Number(line.ispz) === 1 ? { ...line, GoodsName: `${line.GoodsName}(赠)` } : line
    ),
    MergeBill: merged.map(withTimes),
    mergeBillDetail: printable.mergeBillDetail,
    despositlog: printable.despositlog ?? [],
    pay: pay.filter(payment => Number(payment.paytypeid) !== COUPON),
    memberDiscount: sum('ds4'),
    receivable,
    minimumGap: summed(...[bill, ...merged].map(each => each.bill_min_phrase_money)),
    returned: paid - kept,
    totalMoney: totals[request.kind],
    jiezhang: request.switches
  }
}

/** Merges the entries of a list whose keys are equal: the first one stays and takes the sum of the field. */
export function duplicate<Row extends object>(list: readonly Row[], key: (row: Row) => unknown, field: keyof Row) {
  const merged = new Map<unknown, Row>()
  for (const row of list) {
    const first = merged.get(key(row))
    merged.set(key(row), first ? { ...first, [field]: Number(first[field]) + Number(row[field]) } : row)
  }
  return [...merged.values()]
}

/** A gift is another line than the same goods paid for, and so are those of another price. */
export const goodsKey = (line: { goods_id: number; ispz: number; price: number }) =>
  `${line.goods_id}|${line.ispz}|${Number(line.price)}`

export const roomTitle = ({ catename, roomname }: { catename: string; roomname: string }) =>
  `${catename}\u00a0\u00a0-\u00a0\u00a0${roomname}`

const withTimes = <Bill extends { orderdate: string; checkoutdate: string }>(bill: Bill) => ({
  ...bill,
  orderdate: timeText(bill.orderdate),
  checkoutdate: timeText(bill.checkoutdate)
})

const timeText = (time: string) => (isNaN(readDate(time).getTime()) ? '' : formatDate('YYYY-mm-dd HH:MM:SS', time))

function pausedMinutes(pauses: { startdate: string; enddate: string }[]) {
  const length = ({ startdate, enddate }: (typeof pauses)[number]) =>
    readDate(enddate).getTime() - readDate(startdate).getTime()
  return Math.trunc(pauses.reduce((total, pause) => total + (length(pause) || 0), 0) / 60_000)
}
