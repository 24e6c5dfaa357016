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
import { dateFtt } from '../../core/dates'
import { jsonText } from '../../core/json'
import { toFixedall } from '../../core/money'
import { memberPrice, type DeskLine } from './prices'

export interface MergedBill extends ConsumptionBill {
  detail: DeskLine[]
  pay: PaymentRecord[]
  mergebilltime: MergedSegment[]
  haspay: number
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
  FjzList: Reopening[]
  pay: PaymentRecord[]
  billprePaid: number
  despositbill: DepositOnBill[]
  despositlog: PickupRecord[]
}

export const short = (text: string) => (text ? dateFtt('mm-dd HH:MM', text) : '')
const sum = <Row>(rows: Row[], of: (row: Row) => number) => rows.reduce((total, row) => total + Number(of(row) || 0), 0)

function deskLine(line: BillLine): DeskLine {
  return {
    ...line,
    baohangood: jsonText(line.baohangood, []),
    orderdate: short(line.orderdate),
    discountprice: line.price
  }
}

/** The record that an answer holds, or nothing when the room has no open bill. */
export function readRoomBill(answer: RoomBillAnswer): RoomBillRecord | undefined {
  const [currentBill] = answer.bill ?? []
  if (!currentBill) return
  const mergedLines = (answer.mergeBillDetail ?? []).map(deskLine)
  const mergeBills = (answer.MergeBill ?? []).map((bill): MergedBill => {
    const pay = (answer.mergebillPay ?? []).filter(payment => payment.bill_id === bill.Id)
    return {
      ...bill,
      detail: mergedLines.filter(line => line.bill_id === bill.Id),
      pay,
      mergebilltime: (answer.mergebilltime ?? [])
        .filter(segment => segment.mainid === bill.Id)
        .map(segment => ({ ...segment, starttime: short(segment.starttime) })),
      haspay: toFixedall(sum(pay, payment => payment.paymoney)),
      total: Number(bill.phraseMoney) + Number(bill.serviceMoney) + Number(bill.roomMoney)
    }
  })
  const pay = (answer.pay ?? []).map(payment => ({ ...payment, orderdate: short(payment.orderdate) }))
  const pauses = answer.pauseTime ?? []
  return {
    currentBill,
    currentBillDetail: (answer.detail ?? []).map(deskLine).map(line => {
      // a returned line counts against the bill
      const signed = line.state === 2 ? { ...line, quantity: -line.quantity, total: -line.total } : line
      return { ...signed, discountprice: memberPrice(signed, currentBill) }
    }),
    currentBillGoodsCount: toFixedall(sum(answer.detail ?? [], line => line.quantity)),
    currentTime: (answer.time ?? []).map(segment => ({
      ...segment,
      starttime: short(segment.starttime),
      edt: short(segment.endtime)
    })),
    pauseTime: pauses.map(pause => ({ ...pause, startdate: short(pause.startdate), enddate: short(pause.enddate) })),
    pausedUntil: pauses.findLast(pause => pause.state === 0)?.enddate ?? '',
    mergeBills,
    mergeBillsTotal: sum(mergeBills, bill => bill.total),
    transBill: (answer.transBill ?? []).map(move => ({ ...move, orderdate: short(move.orderdate) })),
    translog: (answer.translog ?? []).map(change => ({ ...change, operdate: short(change.operdate) })),
    FjzList: answer.fjzbill ?? [],
    pay,
    billprePaid: toFixedall(sum(pay, payment => payment.paymoney)),
    despositbill: answer.despositbill ?? [],
    despositlog: answer.despositlog ?? []
  }
}

/** Paused bills hide most of their operations. */
export const isPaused = (bill: ConsumptionBill) => Number(bill.pauseTiming_Minutes) > 0
export const hasMember = (bill: ConsumptionBill) => Number(bill.vipcard) > 0
