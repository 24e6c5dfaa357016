/*
 * Describes the tables of received, used and revoked coupons as data: the state that each covers,
 * the hint for its search and its columns in order. Column groups used by several tables are small
 * arrays spread into place, so a change to one reaches each table that spreads it.
 */
import type { CouponRecord } from '../../../contract'
import { couponKinds, valueText } from '../../shared/coupon/couponText'
import type { Codes, Column } from '../../shared/list/columns'

type Columns = Column<CouponRecord>[]

/** How a coupon reached its member, in the order of the choice. */
export const giveTypes: Codes<'0' | '1' | '2' | '3'> = [
  ['1', '手动赠送'],
  ['2', '充值赠送'],
  ['0', '消费赠送'],
  ['3', '注册赠送']
]
/**
 * The codes are strings while a record holds a number, so without `String` no type would be found.
 */
const isKnown = (type: number) => giveTypes.some(([code]) => code === String(type))

const name: Columns = [
  { field: 'CouponName', label: '优惠券名称', width: 112 },
  { field: 'CouponType', label: '优惠券类型', form: couponKinds }
]
const code: Columns = [{ field: 'BatchCode', label: '优惠券号', width: 96 }]
const worth: Columns = [{ field: 'CouponValue', label: '优惠券金额', value: valueText, width: 160 }]
/**
 * The same two fields name the receiver, the consumer or the one whose coupon was revoked, so the
 * table passes the label.
 */
const holder = (label: string): Columns => [
  { field: 'CardName', label },
  { field: 'Mobile', label: '手机号', width: 112 }
]

/** The three lists of what became of coupons. The received ones can be taken back. */
export const records = {
  received: {
    state: undefined,
    placeholder: '优惠券名称/券号',
    columns: [
      { field: 'ShopName', label: '领取门店', width: 152 },
      ...name,
      ...code,
      ...holder('领取对象'),
      {
        field: 'StateType',
        label: '使用状态',
        form: [
          [2, '未使用', 'info'],
          [3, '已使用', 'accent'],
          [4, '已撤销', 'danger']
        ]
      },
      {
        field: 'GiveType',
        label: '领取方式',
        form: giveTypes,
        // A type that `giveTypes` does not list is shown as 3, 注册赠送. 0 is listed and stays 0,
        // whereas 7 would become 3.
        value: ({ GiveType }) => (isKnown(GiveType) ? GiveType : 3)
      },
      { field: 'cSendTime', label: '领取时间', form: 'time' },
      { field: 'ListEndTime', label: '结束时间', value: ({ ListEndTime }) => ListEndTime || '无期限', width: 112 },
      { field: 'actions', label: '操作', width: 80 }
    ]
  },
  used: {
    state: 3,
    placeholder: '优惠券名称/券号',
    columns: [
      { field: 'billcode', label: '消费单号', width: 168 },
      ...name,
      ...code,
      ...holder('消费对象'),
      ...worth,
      { field: 'ShopName', label: '核销门店', width: 152 },
      { field: 'cUseTime', label: '核销时间', form: 'time' }
    ]
  },
  revoked: {
    state: 4,
    placeholder: '优惠劵名称/券号',
    columns: [
      ...code,
      ...name,
      ...holder('撤销对象'),
      ...worth,
      { field: 'cSendTime', label: '发送时间', form: 'time' },
      { field: 'CancelTime', label: '撤销时间', form: 'time' }
    ]
  }
} satisfies Record<string, { state?: 3 | 4; placeholder: string; columns: Columns }>
