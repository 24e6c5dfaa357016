import { kept, nextId } from '../company'
import type { Deed } from '../visit'
import { writeOf } from './messages'

/** The log of operations, in the words that its lists filter by. */
export type Operation =
  | '登录'
  | '登出'
  | '开台'
  | '修改消费单'
  | '更换桌台'
  | '合并账单'
  | '取消合并'
  | '暂停计时'
  | '恢复计时'
  | '取消桌台'
  | '取消消费商品'
  | '商品转台'
  | '结账'
  | '挂单'
  | '免单'
  | '反结账'
  | '退货'
  | '预订'
  | '桌台维护'
  | '结束维护'
  // what is done to a member's card
  | '新增会员'
  | '修改会员'
  | '删除会员'
  | '会员状态变更'
  | '会员密码变更'
  | '退款'
  | '手动赠送积分'
  | '手动扣除积分'
  | '赠送优惠卷'

export interface LogEntry {
  OpCode: number
  at: Date
  Type: Operation
  /** Staff name. */
  Operator: string
  Device: 'pc' | 'phone' | 'ipad'
  /** What was done, in a sentence. */
  Memo: string
  Total: number
  BillCode: string
  RoomName: string
  Mem: string
  Telphone: string
  CardID: string
  /** JSON text: the goods of a cancelled line. */
  OtherData: string
}

export const operations = kept((): LogEntry[] => [])

/** Writes down what was done. */
export function log(deed: Deed, Type: Operation, about: Partial<LogEntry> = {}) {
  const { shop, operator, at } = deed
  const entry: LogEntry = {
    OpCode: nextId(),
    at,
    Type,
    Operator: operator.MasterName,
    Device: 'pc',
    Memo: '',
    Total: 0,
    BillCode: '',
    RoomName: '',
    Mem: '',
    Telphone: '',
    CardID: '',
    OtherData: '',
    ...about
  }
  operations(shop).push(entry)
  writeOf(deed, entry)
}
