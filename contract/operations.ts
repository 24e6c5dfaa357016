import type { Envelope, Json, PageIndexQuery, PageRows } from './base'

/** The kinds of the log of operations, in the order of its filter. */
export const loginTypes = ['登录', '登出'] as const
export const operationTypes = [
  '反结账',
  '挂单',
  '免单',
  '取消消费商品',
  '删除会员',
  '合并账单',
  '暂停计时',
  '更换桌台',
  '修改消费单',
  '取消桌台',
  '商品转台',
  '桌台维护',
  '退货',
  '开台',
  '结账',
  '取消合并',
  '恢复计时',
  '预订',
  '结束维护',
  '薪资表调整'
] as const
export type OperationLogType = (typeof loginTypes | typeof operationTypes)[number]

export type DeviceCode = 'pc' | 'phone' | 'ipad'

export interface CancelledGoods {
  classname: string
  goodssname: string
  qty: number
  price: number
}

export interface OperationLogEntry {
  Type: OperationLogType
  OpCode: number | string
  CreateDate: string
  Operator: string
  /** Of a login or logout. */
  Device: DeviceCode | ''
  Memo: string
  Total: number
  /** The bill's number; for 删除会员 the card's, for 薪资表调整 the month. */
  BillCode: string
  /** The table; for 删除会员 the shop, for 薪资表调整 who gets the salary. */
  RoomName: string
  Mem: string
  Telphone: string
  /** Of 取消消费商品. */
  OtherData: Json<CancelledGoods>
}

export interface OperationsEndpoints {
  'Log/GetOperationLog': {
    ask: PageIndexQuery & {
      startdate: string
      /** The last day, which counts whole. */
      enddate: string
      opertype: OperationLogType | ''
      device: DeviceCode | ''
      /** A name, not an id. */
      LogUser: string
    }
    answer: Envelope<PageRows<OperationLogEntry>>
  }
}
