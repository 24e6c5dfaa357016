import type { HandoverGoodsRow, ShiftHandoverRecord, ShiftPayments } from '../../../contract'
import { inForm } from '../../core/inForm'
import { jsonText } from '../../core/json'
import { roundMoney } from '../../core/money'
import { shiftTypes, startingWith } from '../payment/payTypes'

/** What was taken in a shift with one kind of payment: for bills, and onto members' cards. */
interface ShiftPaymentLine {
  paytypename: string
  /** 营业 */
  Column1: number
  /** 充值 */
  Column2: number
  total: number
}

/** A shift that was handed over, with everything that its detail and its slip show. */
export interface Shift {
  record: ShiftHandoverRecord
  payments: ShiftPaymentLine[]
  entries: ShiftPayments['ds3']
  settled: HandoverGoodsRow[]
  open: HandoverGoodsRow[]
}

/** 微信, 支付宝, POS刷卡, 现金, 会员金额, 其它: always all of them. */
const lines = startingWith([2, 3, 1, 0, 8], shiftTypes)

export function paymentLines({ ds, ds2 }: Partial<ShiftPayments>): ShiftPaymentLine[] {
  const recharged = ds2?.[0] as Record<string, number> | undefined
  return lines.map(({ paytypename, ...type }) => {
    const Column1 = Number(ds?.find(row => row.paytypename === paytypename)?.Column1) || 0
    const Column2 = Math.max(0, ('recharge' in type && Number(recharged?.[type.recharge])) || 0)
    return { paytypename, Column1, Column2, total: roundMoney(Column1 + Column2) }
  })
}

/** Goods that can't be read are none. */
const goods = (text: ShiftHandoverRecord['Yjgoods']) => {
  const read: unknown = jsonText(text, [])
  return Array.isArray(read) ? (read as HandoverGoodsRow[]) : []
}

/** Amounts that a shift has not are sent as nothing, or not at all. */
const amounts = {
  TotalMoney: 0,
  Yyss: 0,
  FreeMoney: 0,
  DestoryMoney: 0,
  GuadanMoney: 0,
  Mdsr: 0,
  Mdzc: 0,
  ShangjiaoMoney: 0,
  LiucunMoney: 0,
  tkje: 0,
  Backgood: 0,
  thje: 0,
  sharemoney: 0,
  PhareMoney: 0,
  RoomMoney: 0,
  ServiceMoney: 0,
  YhMoney: 0,
  YudingMoney: 0,
  YdMoney: 0,
  SaleMoney: 0,
  discountroom: 0,
  discountservice: 0,
  discount: 0,
  discountpoint: 0,
  discountdjq: 0,
  discountactivity: 0
} satisfies Partial<ShiftHandoverRecord>

export const shiftOf = (record: ShiftHandoverRecord, paid: Partial<ShiftPayments>): Shift => ({
  record: inForm(record, amounts),
  payments: paymentLines(paid),
  entries: (paid.ds3 ?? []).map(entry => inForm(entry, { Money: 0 })),
  settled: goods(record.Yjgoods),
  open: goods(record.Wjgoods)
})
