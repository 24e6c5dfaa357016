import type { Field } from '../../kit/FieldTable.vue'
import { fullName } from '../../room/placeName'
import { incomeOf, type DetailRecord, type Income } from './detail'

/** A plain table under its heading; one without rows is left out unless it `stays`. */
interface Section {
  title: string
  fields: readonly Field<object>[]
  rows: readonly object[]
}

function section<Row extends object>(title: string, rows: readonly Row[], fields: Field<Row>[], stays = false) {
  return rows.length || stays ? [{ title, rows, fields } as unknown as Section] : []
}

const rateOf = ({ rate }: Income) => {
  if (rate === undefined) return '--'
  return Number(rate) === 0 || Number(rate) === 1 ? '无折扣' : rate
}

const income = (record: DetailRecord, isSale: boolean) =>
  section(
    '收入明细',
    incomeOf(record.currentBill, isSale),
    [
      { name: 'name', label: '名称' },
      { name: 'amount', label: '金额', figure: 'money', show: ({ amount }) => amount ?? '--' },
      { name: 'off', label: '优惠', figure: 'money' },
      { name: 'rate', label: '折扣', show: rateOf }
    ],
    isSale
  )

const payments = ({ pay }: DetailRecord) =>
  section('支付方式', pay, [
    { name: 'paytypename', label: '付款方式' },
    { name: 'orderdate', label: '时间', whole: true },
    { name: 'paymoney', label: '金额', figure: 'money' },
    { name: 'MasterName', label: '操作人', whole: true },
    { name: 'memo', label: '备注' }
  ])

/** What stands over the goods: money, and what has moved between tables. */
export const overGoods = (record: DetailRecord, isSale: boolean): Section[] => [
  ...income(record, isSale),
  ...payments(record),
  ...(isSale
    ? []
    : [
        ...section('转台记录', record.translog, [
          { name: 'operdate', label: '时间', whole: true },
          { name: 'opuser', label: '操作员工', whole: true },
          { name: 'sourcename', label: '原桌台' },
          { name: 'destname', label: '新桌台' },
          { name: 'oldbillingname', label: '原计费规则' },
          { name: 'newbillingname', label: '新计费规则' }
        ]),
        ...section('商品转台记录', record.transBill, [
          { name: 'orderdate', label: '转台时间', whole: true },
          { name: 'goodsname', label: '商品名称' },
          { name: 'qty', label: '转台数量', figure: true },
          { name: 'MasterName', label: '操作员工', whole: true },
          { name: 'sourceroom', label: '原桌台' },
          { name: 'destroom', label: '新桌台' }
        ])
      ])
]

/** What stands under the goods of a room's bill: its time, and what has happened to it. */
export const underGoods = (record: DetailRecord): Section[] => [
  ...section(
    '包间费清单',
    record.currentTime,
    [
      { name: 'roomname', label: '包间', show: fullName },
      { name: 'starttime', label: '入座时间', whole: true },
      { name: 'timespan', label: '入座时长' },
      { name: 'billingname', label: '计费规则' },
      { name: 'roomMoney', label: '包间费', figure: 'money' },
      { name: 'serviceMoney', label: '服务费', figure: 'money' }
    ],
    true
  ),
  ...section('反结账记录', record.FjzList, [
    { name: 'opdate', label: '时间', whole: true },
    { name: 'lastje', label: '上次结账总金额', figure: 'money' },
    { name: 'MasterName', label: '员工', whole: true },
    { name: 'memo', label: '备注' }
  ]),
  ...section('寄存领取清单', record.despositlog, [
    { name: 'place', label: '序号', show: (_row, index) => index + 1 },
    { name: 'goodsname', label: '商品名称' },
    { name: 'name', label: '寄存人', whole: true },
    { name: 'opertype', label: '类型' },
    { name: 'orderdate', label: '时间', whole: true },
    { name: 'qty', label: '数量', figure: true }
  ]),
  ...section('暂停计时记录', record.pauseTime, [
    { name: 'startdate', label: '暂停时间', whole: true },
    { name: 'enddate', label: '恢复时间', whole: true },
    { name: 'pauseusername', label: '暂停员工', whole: true },
    { name: 'resumeName', label: '恢复员工', whole: true, show: ({ resumeName }) => resumeName ?? '自动恢复' },
    { name: 'billingname', label: '计费规则' },
    { name: 'statename', label: '状态', whole: true }
  ])
]
