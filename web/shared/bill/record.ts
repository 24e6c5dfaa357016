import type {
  BillLine,
  ConsumptionBill,
  DepositOnBill,
  GoodsMove,
  MergedSegment,
  PauseRecord,
  PaymentRecord,
  PickupRecord,
  Reopening,
  RoomBillAnswer,
  TableChange,
  TimeSegment
} from '../../../contract'
import { formatDate } from '../../core/dates'
import { inForm, withNumbers } from '../../core/inForm'
import { jsonText } from '../../core/json'
import { roundMoney, summed } from '../../core/money'
import { memberPrice, type DeskLine } from './prices'

export interface MergedBill extends ConsumptionBill {
  detail: DeskLine[]
  pay: PaymentRecord[]
  mergebilltime: MergedSegment[]
  prepaid: number
  total: number
}

/** One room's open bill as the desk holds it: replaced as a whole by each load, never patched. */
export interface RoomBillRecord {
  currentBill: ConsumptionBill
  /** The bill's goods at the desk's prices. */
  currentBillDetail: DeskLine[]
  currentBillGoodsCount: number
  currentTime: (TimeSegment & { edt: string })[]
  pauseTime: PauseRecord[]
  /** When the running pause ends, in full; empty when none runs. */
  pausedUntil: string
  mergeBills: MergedBill[]
  mergeBillsTotal: number
  transBill: GoodsMove[]
  translog: TableChange[]
  reopenings: Reopening[]
  pay: PaymentRecord[]
  received: number
  despositbill: DepositOnBill[]
  despositlog: PickupRecord[]
}

const short = (text: string) => (text ? formatDate('mm-dd HH:MM', text) : '')

/** Rows with these of their times as "01-05 18:30". */
export const withShort = <Row extends object>(
  rows: readonly Row[] | null | undefined,
  ...times: (keyof Row)[]
): Row[] =>
  (rows ?? []).map(row => ({ ...row, ...Object.fromEntries(times.map(time => [time, short(row[time] as string)])) }))

/** What decides about a line is compared, and ordinary goods may carry none of it. */
const lineForm: Partial<BillLine> = {
  MeasureUnit: '',
  GoodsType: 1,
  price: 0,
  quantity: 0,
  total: 0,
  state: 0,
  ispz: 0,
  IsDiscount: 0,
  Ishare: false
}

function deskLine(sent: BillLine): DeskLine {
  const line = withNumbers(inForm(sent, lineForm), ['id', 'bill_id', 'goods_id', 'isPeiping'])
  return {
    ...line,
    baohangood: jsonText(line.baohangood, []),
    orderdate: short(line.orderdate),
    discountprice: line.price
  }
}

/** The record that an answer holds, or nothing when the room has no open bill. */
export function readRoomBill(answer: RoomBillAnswer): RoomBillRecord | undefined {
  const [bill] = answer.bill ?? []
  if (!bill) return
  const currentBill = withNumbers(bill, ['Id', 'roomid', 'billingtype', 'opuser'])
  const mergedLines = (answer.mergeBillDetail ?? []).map(deskLine)
  const mergeBills = (answer.MergeBill ?? []).map((sent): MergedBill => {
    const bill = withNumbers(sent, ['Id', 'roomid'])
    const pay = (answer.mergebillPay ?? []).filter(payment => Number(payment.bill_id) === bill.Id)
    return {
      ...bill,
      detail: mergedLines.filter(line => line.bill_id === bill.Id),
      pay,
      mergebilltime: withShort(answer.mergebilltime, 'starttime').filter(({ mainid }) => Number(mainid) === bill.Id),
      prepaid: roundMoney(summed(...pay.map(payment => payment.paymoney))),
      total: summed(bill.phraseMoney, bill.serviceMoney, bill.roomMoney)
    }
  })
  const pay = withShort(answer.pay, 'orderdate')
  const pauses = (answer.pauseTime ?? []).map(pause => withNumbers(pause, ['id', 'state']))
  return {
    currentBill,
    currentBillDetail: (answer.detail ?? []).map(deskLine).map(line => {
      // a returned line counts against the bill
      const signed = line.state === 2 ? { ...line, quantity: -line.quantity, total: -line.total } : line
      return { ...signed, discountprice: memberPrice(signed, currentBill) }
    }),
    currentBillGoodsCount: roundMoney(summed(...(answer.detail ?? []).map(line => line.quantity))),
    currentTime: (answer.time ?? []).map(segment => ({
      ...segment,
      starttime: short(segment.starttime),
      edt: short(segment.endtime)
    })),
    pauseTime: withShort(pauses, 'startdate', 'enddate'),
    pausedUntil: pauses.findLast(pause => pause.state === 0)?.enddate ?? '',
    mergeBills,
    mergeBillsTotal: summed(...mergeBills.map(bill => bill.total)),
    transBill: withShort(answer.transBill, 'orderdate'),
    translog: withShort(answer.translog, 'operdate'),
    reopenings: answer.fjzbill ?? [],
    pay,
    received: roundMoney(summed(...pay.map(payment => payment.paymoney))),
    despositbill: answer.despositbill ?? [],
    despositlog: answer.despositlog ?? []
  }
}

/** Paused bills hide most of their operations. */
export const isPaused = (bill: ConsumptionBill) => Number(bill.pauseTiming_Minutes) > 0
export const hasMember = (bill: ConsumptionBill) => Number(bill.vipcard) > 0
