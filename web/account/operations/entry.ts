/*
 * Turns an entry of the operation log into labelled facts. `detailOf` chooses them by the entry's
 * Type, and the same fields mean different things there: BillCode is a month, a card number or a
 * bill, RoomName a table, an employee or a shop. The goods of a cancelled line are read from JSON
 * in OtherData.
 */
import type { CancelledGoods, OperationLogEntry } from '../../../contract'
import { jsonText } from '../../core/json'

type Fact = readonly [label: string, value: string | number]

/** What an entry of the log says in full, under its title. The goods of a cancelled line stand under their heads. */
interface Detail {
  title?: string
  facts: Fact[]
  underHeads?: boolean
}

export const devices: [code: string, name: string][] = [
  ['pc', '电脑'],
  ['phone', '手机'],
  ['ipad', '平板']
]
/**
 * An unknown code is shown as it is, a missing one as an empty text.
 */
const deviceName = (code?: string) => devices.find(([each]) => each === code)?.[1] ?? code ?? ''

/** The number of a return and what stands around it, which is always as long. */
const RETURN_NUMBER = 28

export function detailOf(entry: OperationLogEntry): Detail {
  const { Type, Operator, CreateDate, OpCode, BillCode, RoomName, Total, Memo } = entry
  // Not used by the default case, whose labels have a blank before the colon.
  const first: Fact[] = [
    ['操作类型：', Type],
    ['操作人：', Operator],
    ['操作时间：', CreateDate]
  ]
  switch (Type) {
    case '取消消费商品': {
      // Two guards: the fallback is for a text that can't be read, `?? {}` for one that reads as
      // null.
      const goods = jsonText<Partial<CancelledGoods> | null>(entry.OtherData, {}) ?? {}
      const { classname = '', goodssname = '', qty = '', price = '' } = goods
      const facts: Fact[] = [
        ['商品分类', classname],
        ['商品名称', goodssname],
        ['取消数量', qty],
        ['单价', price],
        ['取消金额', Total]
      ]
      return { title: '日志内容', facts, underHeads: true }
    }
    case '桌台维护':
      return { title: '日志内容', facts: [...first, ['编号：', OpCode], ['桌台：', RoomName], ['备注：', Memo]] }
    case '薪资表调整':
      return {
        facts: [...first, ['月份：', BillCode], ['员工：', RoomName], ['调整后实发：', Total], ['调整内容：', Memo]]
      }
    case '登录':
    case '登出':
      return { facts: [...first, ['编号：', OpCode], ['设备：', deviceName(entry.Device)], ['操作内容：', Memo]] }
    default: {
      // For a deleted member an empty pair takes the place of the amount, so the number of facts
      // stays the same.
      const isMember = Type === '删除会员'
      return {
        facts: [
          ['操作类型 ：', Type],
          ['操作人 ：', Operator],
          ['操作时间 ：', CreateDate],
          ['编号 ：', OpCode],
          [isMember ? '会员卡号 ：' : '消费单编号 ：', BillCode],
          [isMember ? '门店 ：' : '桌台 ：', RoomName],
          ['会员 ：', entry.Mem],
          ['会员手机 ：', entry.Telphone],
          isMember ? ['', ''] : ['金额 ：', Total],
          ['备注 ：', Type === '退货' ? (Memo ?? '').slice(RETURN_NUMBER) : Memo]
        ]
      }
    }
  }
}
