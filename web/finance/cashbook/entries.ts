import type { CashbookEntry, CashbookTypeRow, CashKind } from '../../../contract'
import { formatDate } from '../../core/dates'
import { post } from '../../core/requests'
import { operator } from '../../core/session'
import { shopNow } from '../../core/shopTime'
import { shortNumber } from '../../shared/bill/shortNumber'
import type { Codes, Column } from '../../shared/list/columns'
import { staffById } from '../../shared/list/staffCodes'

/** All entries of some days, whoever wrote them. */
export function entriesOf(kind: CashKind, ...times: string[]) {
  const [sdt = '', edt = sdt] = times.map(time => time.slice(0, 10)).sort()
  return post('Cashbook/GetCashbookList', { page: 1, rows: 1000, sdt, edt, CType: kind, Type: -1, MasterID: -1 })
}

export const payWays = ['扫码付款', '现金', '支付宝', '微信', '刷卡', '其它']

/** Expenses and incomes are the same list; incomes also say how they came in. */
export const columnsOf = (kind: CashKind): Column<CashbookEntry>[] => [
  { field: 'BillCode', label: '记账单编号', value: ({ BillCode }) => shortNumber(BillCode), width: 112 },
  { field: 'Name', label: '类型' },
  { field: 'Money', label: kind ? '收款金额' : '支出金额', form: 'money' },
  ...(kind ? [{ field: 'PayWay', label: '收款方式', width: 120 } as const] : []),
  { field: 'MasterName', label: '记账员工' },
  { field: 'CreateTime', label: '创建日期', form: 'time' },
  { field: 'Memo', label: '备注', width: 160 },
  { field: 'actions', label: '操作', width: 112 }
]

/** Reads the types of expenses and of incomes. */
export type CashTypes = () => Promise<{ ds: CashbookTypeRow[]; ds1: CashbookTypeRow[] }>

/** The types that a new entry can have, and the one that this entry has, though it may be offered no more. */
export function typesFor(types: readonly CashbookTypeRow[], entry?: CashbookEntry): Codes<number> {
  const offered = types.filter(({ Isable }) => Isable === 'true').map(({ Id, Name }) => [Id, Name] as const)
  if (!entry || offered.some(([id]) => id === Number(entry.Type))) return offered
  return [...offered, [Number(entry.Type), entry.Name]]
}

/** What is typed into the form. */
export interface TypedEntry {
  Money: number | ''
  Type: number | ''
  CreateTime: string | null
  MasterID: number | ''
  /** In the order in which they were ticked. */
  ways: string[]
  Memo: string
}

export const newEntry = (): TypedEntry => ({
  Money: '',
  Type: '',
  CreateTime: formatDate('YYYY-mm-dd HH:MM:SS', shopNow()),
  MasterID: operator().staffId,
  ways: [],
  Memo: ''
})

export const typedEntry = (kind: CashKind, entry: CashbookEntry): TypedEntry => ({
  Money: Number(entry.Money),
  Type: Number(entry.Type),
  CreateTime: formatDate('YYYY-mm-dd HH:MM:SS', entry.CreateTime),
  MasterID: Number(entry.MasterID),
  // a way that is offered no more stays ticked
  ways: kind ? (entry.PayWay ?? '').split(',').filter(Boolean) : [],
  Memo: entry.Memo ?? ''
})

export function entryFault(kind: CashKind, { Money, Type, CreateTime, ways }: TypedEntry) {
  if (!Money) return { box: kind ? '收入金额' : '支出金额', text: '金额不能为空！' }
  if (!Type) return { box: '选择类型', text: '记账类型不能为空！' }
  if (!CreateTime) return { box: '记账日期', text: '时间不能为空！' }
  return kind && !ways.length ? { box: '收入方式', text: '收入方式不能为空！' } : undefined
}

/** What somebody else has put into a field of the entry. */
export function toldEntry(kind: CashKind, field: string, now: unknown, types: Codes<number>) {
  const way = kind ? '收入' : '支出'
  const told: Record<string, () => string | undefined> = {
    Money: () => `${way}金额${String(now)}元`,
    Type: () => `类型“${types.find(([id]) => id === now)?.[1] ?? ''}”`,
    CreateTime: () => `记账日期${String(now)}`,
    MasterID: () => `记账员工${staffById().find(([id]) => id === now)?.[1] ?? ''}`,
    ways: () => `收入方式“${(now as string[]).join('，')}”`,
    Memo: () => `备注“${String(now)}”`
  }
  return told[field]?.()
}
