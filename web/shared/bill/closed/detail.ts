import {
  HUNG,
  type BillDetail,
  type DetailedBill,
  type DetailedLine,
  type GoodsMove,
  type MergedPart,
  type PaymentRecord,
  type PickupRecord,
  type Reopening,
  type TableChange,
  type TimeSegment
} from '../../../../contract'
import { formatDate } from '../../../core/dates'
import { inForm, withNumbers } from '../../../core/inForm'
import { roundMoney, summed } from '../../../core/money'
import { withShort } from '../record'

/** Lines of the same goods at the same price. Its quantity is what was ordered: returned goods are no part of it. */
export interface GoodsGroup extends DetailedLine {
  lines: DetailedLine[]
}

/** A looked-up bill as it is shown: made anew from each answer as a whole, never patched. */
export interface DetailRecord {
  currentBill: DetailedBill
  title: string
  /** The heading over the other bills of a merge. */
  othersTitle: string
  fatherBill: MergedPart[]
  mergeBills: MergedPart[]
  goods: GoodsGroup[]
  /** Goods were taken back. */
  hasReturns: boolean
  currentTime: TimeSegment[]
  pauseTime: BillDetail['pauseTime']
  transBill: GoodsMove[]
  translog: TableChange[]
  reopenings: Reopening[]
  /** Without coupons, which are no payment. */
  pay: PaymentRecord[]
  despositlog: PickupRecord[]
  /** What all its bills lacked to their least consumption. */
  bill_min_phrase_money: number
  /** What was hung. */
  gdmoney: number
  /** What was received. */
  received: number
}

const full = (text: string) => (text ? formatDate('YYYY-mm-dd HH:MM:SS', text) : '')

const hungOn = (pay: readonly PaymentRecord[]) =>
  roundMoney(summed(...pay.filter(({ paytypeid }) => paytypeid === HUNG).map(({ paymoney }) => paymoney)))

function titleOf({ Id, roomid, catename, roomname, isfreename, statename, ishebing }: DetailedBill) {
  if (!(roomid > 0)) return '商品消费'
  const part = !ishebing ? '' : ishebing === Id ? '《主账单》' : '《子账单》'
  const place = [catename, roomname].join('\u00a0\u00a0-\u00a0\u00a0')
  return `${place}\u00a0\u00a0${isfreename || statename || ''}${part}`
}

/** The lines by goods and price, in the order in which these first come. */
function byGoods(lines: readonly DetailedLine[]): GoodsGroup[] {
  const groups = new Map<string, GoodsGroup>()
  for (const line of lines) {
    const key = `${line.goods_id} ${line.discountprice}`
    const group = groups.get(key) ?? { ...line, quantity: 0, lines: [] }
    group.quantity = roundMoney(group.quantity + Math.max(0, line.quantity))
    group.lines.push(line)
    groups.set(key, group)
  }
  return [...groups.values()]
}

const billForm: Partial<DetailedBill> = {
  Id: 0,
  roomid: 0,
  state: 0,
  isfree: 0,
  ishebing: 0,
  sharemoney: 0,
  realpaymoney: 0,
  realMoney: 0
}
const lineForm: Partial<DetailedLine> = { MeasureUnit: '', quantity: 0, discountprice: 0, state: 0, Ishare: false }

/** The record that an answer holds, or nothing when there is no such bill. */
export function readDetail(answer: BillDetail): DetailRecord | undefined {
  const [sent] = answer.bill ?? []
  if (!sent) return
  const bill = inForm(sent, billForm)
  const detail = withShort(answer.detail, 'orderdate').map(line => inForm(line, lineForm))
  const merged = answer.MergeBill ?? []
  const pay = (answer.pay ?? [])
    .map(payment => withNumbers(payment, ['paytypeid', 'paymoney']))
    .filter(({ paytypeid, paymoney }) => paytypeid !== 9 && paytypeid !== 4 && paymoney)
  return {
    currentBill: { ...bill, orderdate: full(bill.orderdate), checkoutdate: full(bill.checkoutdate) },
    title: titleOf(bill),
    othersTitle: bill.ishebing === bill.Id ? '子账单信息' : '主账单信息',
    fatherBill: answer.fatherBill ?? [],
    mergeBills: merged,
    goods: byGoods(detail),
    hasReturns: detail.some(({ state }) => state === 2),
    currentTime: withShort(answer.time, 'starttime'),
    pauseTime: withShort(answer.pauseTime, 'startdate', 'enddate'),
    transBill: withShort(answer.transBill, 'orderdate'),
    translog: withShort(answer.translog, 'operdate'),
    reopenings: answer.fjzbill ?? [],
    pay: withShort(pay, 'orderdate'),
    despositlog: answer.despositlog ?? [],
    bill_min_phrase_money: roundMoney(summed(...[bill, ...merged].map(each => each.bill_min_phrase_money))),
    gdmoney: hungOn(pay),
    received: Math.max(0, roundMoney(answer.summoneytable?.ds2?.[0]?.summoney ?? 0))
  }
}

export interface Income {
  name: string
  amount?: number
  off: number
  rate?: number | string
}

/** What the bill was made of, and what was taken off. A sale has no time to charge. */
export function incomeOf(bill: DetailedBill, isSale: boolean): Income[] {
  const charged: Income[] = [
    { name: '商品费', amount: bill.phraseMoney, off: bill.discount, rate: bill.discountpercentshow },
    { name: '包间费', amount: bill.roomMoney, off: bill.discountroom, rate: bill.roompercentshow },
    { name: '服务费', amount: bill.serviceMoney, off: bill.discountservice, rate: bill.servicepercentshow }
  ]
  const given: Income[] = [
    { name: '手动优惠', off: bill.yhMoney },
    { name: '积分抵现', off: bill.discountpoint },
    { name: '优惠券优惠', off: bill.paymoney },
    { name: '营销活动优惠', off: bill.discountactivity }
  ]
  return [
    ...charged.slice(0, isSale ? 1 : undefined).filter(({ amount }) => Number(amount)),
    ...given.filter(({ off }) => Number(off))
  ]
}

/** Merged into another bill, which has all of its money. */
export const isPart = ({ Id, ishebing }: DetailedBill) => ishebing > 0 && ishebing !== Id

/** Whether the checkout can be undone: nothing was returned since. */
export const canReopen = ({ currentBill, hasReturns }: DetailRecord) =>
  currentBill.state === 1 && currentBill.isfree !== 2 && !hasReturns && !isPart(currentBill)

/** Whether a hung bill can be settled: on a part of a merge nothing is due, and it would be settled for nothing. */
export const canWriteOff = (bill: DetailedBill) => bill.isfree === 2 && !isPart(bill)

/** Whether goods of this line can be taken back. What belongs to a supplier, only a sale gives back. */
export const canReturn = (line: DetailedLine, { isfree }: DetailedBill, isSale: boolean) =>
  line.state === 1 && Number(line.ispz) === 0 && isfree !== 1 && isfree !== 2 && (isSale || !line.Ishare)
