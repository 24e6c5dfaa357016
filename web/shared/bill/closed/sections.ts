/*
 * Builds the plain tables around the goods of a looked-up bill, each as a title with its columns
 * and rows. `section` gives a list of one table or of none, so the two exported functions join
 * their tables by spreading and keep the order in which they are written. Over the goods stand
 * income and payments, and for a room's bill also the moves between tables; under them stand its
 * time and what happened to it.
 */
import { place, type PlainColumn } from '../../list/columns'
import { fullName } from '../../room/placeName'
import { goodsMoveColumns } from '../goodsMoves'
import { incomeOf, type DetailRecord, type Income } from './detail'

/** A plain table under its heading; one without rows is left out unless it `stays`. */
interface Section {
  title: string
  /**
   * Typed only as `object`, so the compiler no longer checks that a column's field exists in
   * `rows`. Tables built through `section` are checked there.
   */
  columns: readonly PlainColumn<object>[]
  rows: readonly object[]
}

/**
 * `Row` ties the columns to the rows at each call. The cast then drops that type, because columns
 * for one kind of row don't fit columns for any object, and tables of different rows must share
 * one list.
 */
function section<Row extends object>(title: string, rows: readonly Row[], columns: PlainColumn<Row>[], stays = false) {
  return rows.length || stays ? [{ title, rows, columns } as unknown as Section] : []
}

const rateOf = ({ rate }: Income) => {
  // Has to come before the comparison: `Number(undefined)` is NaN, which equals neither 0 nor 1,
  // and the cell would get undefined instead of dashes. A null rate does count as 0, so it reads
  // as no discount, as does "1.00"; 0.85 is shown as it came.
  if (rate === undefined) return '--'
  return Number(rate) === 0 || Number(rate) === 1 ? '无折扣' : rate
}

/**
 * On a sale the table stays even without rows; on a room's bill an empty one goes, heading
 * included. An amount of 0 is still shown as money, since only a missing one becomes dashes.
 */
const income = (record: DetailRecord, isSale: boolean) =>
  section(
    '收入明细',
    incomeOf(record.currentBill, isSale),
    [
      { field: 'name', label: '名称' },
      { field: 'amount', label: '金额', form: 'money', value: ({ amount }) => amount ?? '--' },
      { field: 'off', label: '优惠', form: 'money' },
      { field: 'rate', label: '折扣', value: rateOf }
    ],
    isSale
  )

const payments = ({ pay }: DetailRecord) =>
  section('支付方式', pay, [
    { field: 'paytypename', label: '付款方式' },
    { field: 'orderdate', label: '时间', form: 'time' },
    { field: 'paymoney', label: '金额', form: 'money' },
    { field: 'MasterName', label: '操作人', whole: true },
    { field: 'memo', label: '备注' }
  ])

/** What stands over the goods: money, and what has moved between tables. */
export const overGoods = (record: DetailRecord, isSale: boolean): Section[] => [
  ...income(record, isSale),
  ...payments(record),
  ...(isSale
    ? []
    : [
        ...section('转台记录', record.translog, [
          { field: 'operdate', label: '时间', form: 'time' },
          { field: 'opuser', label: '操作员工', whole: true },
          { field: 'sourcename', label: '原桌台' },
          { field: 'destname', label: '新桌台' },
          { field: 'oldbillingname', label: '原计费规则' },
          { field: 'newbillingname', label: '新计费规则' }
        ]),
        ...section('商品转台记录', record.transBill, goodsMoveColumns)
      ])
]

/** What stands under the goods of a room's bill: its time, and what has happened to it. */
export const underGoods = (record: DetailRecord): Section[] => [
  ...section(
    '包间费清单',
    record.currentTime,
    [
      { field: 'roomname', label: '包间', value: fullName },
      { field: 'starttime', label: '入座时间', form: 'time' },
      { field: 'timespan', label: '入座时长', whole: true },
      { field: 'billingname', label: '计费规则' },
      { field: 'roomMoney', label: '包间费', form: 'money' },
      { field: 'serviceMoney', label: '服务费', form: 'money' }
    ],
    true
  ),
  ...section('反结账记录', record.reopenings, [
    { field: 'opdate', label: '时间', form: 'time' },
    { field: 'lastje', label: '上次结账总金额', form: 'money' },
    { field: 'MasterName', label: '员工', whole: true },
    { field: 'memo', label: '备注' }
  ]),
  ...section('寄存领取清单', record.despositlog, [
    { field: 'place', label: '序号', value: place },
    { field: 'goodsname', label: '商品名称' },
    { field: 'name', label: '寄存人', whole: true },
    { field: 'opertype', label: '类型' },
    { field: 'orderdate', label: '时间', form: 'time' },
    { field: 'qty', label: '数量', form: 'count' }
  ]),
  ...section('暂停计时记录', record.pauseTime, [
    { field: 'startdate', label: '暂停时间', form: 'time' },
    { field: 'enddate', label: '恢复时间', form: 'time' },
    { field: 'pauseusername', label: '暂停员工', whole: true },
    { field: 'resumeName', label: '恢复员工', whole: true, value: ({ resumeName }) => resumeName ?? '自动恢复' },
    { field: 'billingname', label: '计费规则' },
    { field: 'statename', label: '状态', whole: true }
  ])
]
