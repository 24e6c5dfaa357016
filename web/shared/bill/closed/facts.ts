/*
 * Turns a looked-up bill into the label and value pairs that stand at its top. `factsOf` picks one
 * of two lists, for a sale of goods or for a room's bill. Both end with the same member rows and
 * kind rows, spread in so that an empty list adds nothing.
 */
import type { DetailedBill } from '../../../../contract'
import { roundMoney } from '../../../core/money'

type Fact = readonly [label: string, value: string | number | null | undefined]

/**
 * The position is the bill's `isfree`, so the order matters. A value outside 0 to 3 falls back to
 * the first label, and state 2 overrules them all.
 */
const closers = ['结账员工：', '免单员工：', '挂单员工：', '销账员工：']
const closedBy = ({ state, isfree }: DetailedBill) => (state === 2 ? '取消员工：' : (closers[isfree] ?? closers[0]!))

const member = ({ vipcard, CardID, CardName }: DetailedBill): Fact[] =>
  Number(vipcard) > 0
    ? [
        ['会员卡号：', CardID],
        ['会员姓名：', CardName]
      ]
    : []

const kind = ({ isfree, memo, sharemoney }: DetailedBill): Fact[] => [
  ['是否免单：', isfree === 1 ? '是' : ''],
  ['是否挂单：', isfree === 2 ? '是' : ''],
  ['备注：', memo],
  ...(sharemoney > 0 ? ([['云仓回本：', `${roundMoney(sharemoney).toFixed(2)}元`]] as const) : [])
]

const roomFacts = (bill: DetailedBill): Fact[] => [
  ['订单编号：', bill.billcode],
  [closedBy(bill), bill.checkMasterName],
  ['开单时间：', bill.orderdate],
  ['结账时间：', bill.state === 0 ? '消费中' : bill.checkoutdate],
  ...(bill.isfree === 3 ? ([['销账时间：', bill.writeoff]] as const) : []),
  ['累计时长：', bill.timespan],
  ['顾客人数：', `${bill.peoples ?? 0}人`],
  ['开单员工：', bill.MasterName],
  ...member(bill),
  ...kind(bill)
]

/**
 * A sale without an opener names the one who closed it.
 */
const saleFacts = (bill: DetailedBill): Fact[] => [
  ['结账编号：', bill.billcode],
  ['结账员工：', bill.checkMasterName],
  ['开单时间：', bill.orderdate],
  ['开单员工：', bill.MasterName ?? bill.checkMasterName],
  ...member(bill),
  ...kind(bill)
]

/** What stands at the top of a looked-up bill. */
export const factsOf = (bill: DetailedBill, isSale: boolean) => (isSale ? saleFacts : roomFacts)(bill)
