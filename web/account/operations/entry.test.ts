/*
 * Checks single facts that `detailOf` gives for entries of several types. The facts become a map
 * by label, so a label that isn't there reads undefined, as the amount does for a deleted member.
 */
import { expect, test } from 'vitest'
import type { OperationLogEntry, OperationLogType } from '../../../contract'
import { detailOf } from './entry'

const entry = (Type: OperationLogType, more: Partial<OperationLogEntry> = {}): OperationLogEntry => ({
  Type,
  OpCode: 7,
  CreateDate: '2027-01-04 10:00:00',
  Operator: '林晓',
  Device: 'pc',
  Memo: '备注',
  Total: 88,
  BillCode: 'B1',
  RoomName: '散座-A1',
  Mem: '王清和',
  Telphone: '139',
  OtherData: '',
  ...more
})
const goods = { classname: '绿茶', goodssname: '龙井', qty: 2, price: 44 }

// 退货单号：TH has 7 characters and is padded to 27; with the mark after it that makes the 28 that are
// cut off. A broken text and a "null" in OtherData both leave the goods empty, while the amount
// still comes from Total.
test.each<[OperationLogEntry, string, unknown]>([
  [entry('登录', { Device: 'ipad' }), '设备：', '平板'],
  [entry('登出', { Device: 'watch' as 'pc' }), '设备：', 'watch'],
  [entry('桌台维护'), '桌台：', '散座-A1'],
  [entry('薪资表调整', { BillCode: '2027-01' }), '月份：', '2027-01'],
  [entry('结账'), '消费单编号 ：', 'B1'],
  [entry('删除会员'), '会员卡号 ：', 'B1'],
  [entry('删除会员'), '金额 ：', undefined],
  [entry('退货', { Memo: `${'退货单号：TH'.padEnd(27, '0')}；茶凉了` }), '备注 ：', '茶凉了'],
  [entry('退货', { Memo: '很短' }), '备注 ：', ''],
  [entry('取消消费商品', { OtherData: JSON.stringify(goods) }), '商品名称', '龙井'],
  [entry('取消消费商品', { OtherData: '{' }), '商品名称', ''],
  [entry('取消消费商品', { OtherData: 'null' }), '取消金额', 88]
])('%o says %s %s', (given, label, value) => expect(new Map(detailOf(given).facts).get(label)).toBe(value))
