import type { BillState, ListedBill } from '../../../contract'
import { summed } from '../../core/money'
import { isUntaken, received } from '../../shared/bill/received'
import type { Column, Tone } from '../../shared/list/columns'
import { shortNumber } from '../../shared/bill/shortNumber'
import { fullName } from '../../shared/room/placeName'
import { memberAmount, netAmount } from './amounts'

/** A tab of the list: the same bills and columns but for this. */
export interface BillTab {
  state: BillState
  label: string
  /** What the bills came to, as it is called and reckoned here. */
  amount: [label: string, of: (bill: ListedBill) => number]
  /** What stands under "状态" on each of them, in place of their own kind or state. */
  mark?: string
  /** A bill that was checked out can be printed again. */
  prints?: boolean
  hasTotals?: boolean
}

const takenYet = (bill: ListedBill) => (isUntaken(bill) ? 0 : bill.realMoney)

export const tabs: readonly BillTab[] = [
  { state: -1, label: '全部', amount: ['消费金额', received], prints: true },
  { state: 0, label: '消费中', amount: ['实收金额', received] },
  { state: 9, label: '合并中', amount: ['实收金额', takenYet] },
  { state: 4, label: '挂单', amount: ['挂单金额', netAmount], mark: '挂单', prints: true, hasTotals: true },
  { state: 10, label: '免单', amount: ['免单金额', netAmount], mark: '免单', prints: true, hasTotals: true },
  { state: 2, label: '已取消', amount: ['消费金额', netAmount], hasTotals: true },
  { state: 1, label: '已结账', amount: ['实收金额', received], prints: true, hasTotals: true },
  { state: 5, label: '已销账', amount: ['销账金额', netAmount], mark: '销账', prints: true, hasTotals: true }
]

/** Among merged bills it is the merge that counts, whatever became of their main bill. */
const stateOf = ({ isfreename, statename }: ListedBill, shown: BillState) => (shown !== 9 && isfreename) || statename

const tones: Partial<Record<ListedBill['state'], Tone>> = { 0: 'accent', 2: 'info', 9: 'warn' }
/** What a bill is marked with: hung, free and merged ones are those that somebody has to look after. */
export const toneOf = ({ mark }: BillTab, { isfreename, state }: ListedBill): Tone =>
  mark === '销账' ? 'accent' : isfreename ? 'warn' : (tones[state] ?? 'ok')

export function columnsOf({ state, amount: [label, of], mark, prints, hasTotals }: BillTab): Column<ListedBill>[] {
  const money = { form: 'money', total: hasTotals || undefined, width: 82 } as const
  return [
    {
      field: 'billcode',
      label: '消费单编号',
      value: ({ billcode }) => (state === -1 ? shortNumber(billcode) : billcode),
      role: '查看消费单明细',
      width: 100
    },
    { field: 'orderdate', label: '开单时间', form: 'time' },
    { field: 'timespan', label: '消费时长' },
    { field: 'statename', label: '状态', value: bill => mark ?? stateOf(bill, state), width: 92 },
    { field: 'roomname', label: '房间名称', value: fullName, width: 120 },
    {
      field: 'buypaytype',
      label: '类型',
      value: ({ buypaytype }) => (buypaytype ? `${buypaytype}订单` : '正常账单'),
      width: 102
    },
    {
      field: 'roomMoney',
      label: '包间费',
      value: bill => summed(bill.roomMoney, bill.serviceMoney),
      ...money,
      width: 88
    },
    { field: 'phraseMoney', label: '商品费', ...money, width: 88 },
    { field: 'discount', label: '会员优惠', value: memberAmount, ...money },
    { field: 'yhMoney', label: '手动优惠', ...money },
    { field: 'discountactivity', label: '营销优惠', ...money },
    { field: 'realMoney', label, value: of, ...money, width: 96, kept: true },
    ...(prints ? ([{ field: 'actions', label: '操作', width: 64 }] as const) : [])
  ]
}
