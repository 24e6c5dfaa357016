/*
 * Puts together the columns of two coupon lists from small shared groups. The groups are arrays,
 * so that they can be spread in at any place, and both lists hold the same column objects: a
 * change to a group shows in both. Where a field alone doesn't say enough, a column computes its
 * value from the whole row. Several columns share a field, such as cPreNum for total and
 * remainder, so a field doesn't identify a column.
 */
import type { CouponDefinition } from '../../../contract'
import { couponKinds, termText, valueText } from '../../shared/coupon/couponText'
import type { Column } from '../../shared/list/columns'

type Columns = Column<CouponDefinition>[]

/** A definition that doesn't say is issuing. */
export const isIssuing = ({ Status }: Pick<CouponDefinition, 'Status'>) => Status == null || Number(Status) === 1

/** The kinds that most lists are narrowed to. */
export const ticketKinds = [
  ['1', '代金券'],
  ['2', '折扣券']
] as const

/**
 * In couponColumns, total, remainder and state all ask this, so that they agree on what has no
 * limit.
 */
const isUnlimited = ({ cPreNum }: CouponDefinition) => cPreNum <= 0
const unlimited = '无限数量'

const name: Columns = [{ field: 'CouponName', label: '优惠券名称', width: 128 }]
const counts: Columns = [
  { field: 'cIssuedNum', label: '已发数量', form: 'count' },
  { field: 'cUsedNum', label: '已用数量', form: 'count' }
]
const worth: Columns = [
  { field: 'CouponType', label: '类型', form: couponKinds },
  { field: 'CouponValue', label: '券额', value: valueText, width: 176 },
  { field: 'DownMoney', label: '最低限额', form: 'money' }
]
const created: Columns = [{ field: 'CreateTime', label: '创建时间', form: 'time' }]

export const couponColumns: Columns = [
  ...name,
  {
    field: 'cPreNum',
    label: '总数量',
    form: 'count',
    value: row => (isUnlimited(row) ? unlimited : row.cPreNum),
    width: 88
  },
  ...counts,
  {
    field: 'cPreNum',
    label: '剩余数量',
    form: 'count',
    // 100 with 3 issued leaves 97. Without the check a coupon of 0 would show -3.
    value: row => (isUnlimited(row) ? unlimited : row.cPreNum - row.cIssuedNum),
    width: 88
  },
  {
    field: 'Status',
    label: '是否停发',
    value: isIssuing,
    form: [
      ['true', '正常', 'ok'],
      ['false', '已停', 'warn']
    ]
  },
  {
    field: 'cIssuedNum',
    label: '状态',
    // The limit has to be checked first: with a total of 0, any number issued would count as used
    // up. The forms below list the two outcomes as texts.
    value: row => !isUnlimited(row) && row.cIssuedNum >= row.cPreNum,
    form: [
      ['false', '正常', 'ok'],
      ['true', '已领完', 'info']
    ]
  },
  ...worth,
  ...created,
  { field: 'ValidityType', label: '有效期', value: row => termText(row), width: 192 },
  { field: 'actions', label: '操作', width: 160 }
]

/** Here 0 is a number like any other, and dates stand as the server writes them. */
export const overviewColumns: Columns = [
  ...name,
  {
    field: 'cPreNum',
    label: '总数量',
    form: 'count',
    // -1 has no limit, while 0 is shown as 0.
    value: row => (row.cPreNum < 0 ? unlimited : row.cPreNum),
    width: 88
  },
  ...counts,
  ...worth,
  { field: 'IsMaster', label: '是否本人使用', value: ({ IsMaster }) => (IsMaster === 0 ? '是' : '否') },
  {
    field: 'OnlineGetCoupType',
    label: '获取途径',
    // Whatever isn't 1 reads as 领取, a missing value too.
    value: ({ OnlineGetCoupType }) => (OnlineGetCoupType === 1 ? '购买' : '领取')
  },
  ...created,
  { field: 'ValidityType', label: '有效期', value: row => termText(row, date => date ?? ''), width: 192 },
  { field: 'ShopName', label: '限制使用店铺', value: ({ ShopName }) => ShopName || '全店通用', width: 128 },
  { field: 'actions', label: '操作', width: 296 }
]
