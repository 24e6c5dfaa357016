import { expect, it } from 'vitest'
import {
  leastWidth,
  textOf,
  tightnessFor,
  tightWidth,
  totalOf,
  wholeWidths,
  withCodes,
  type Codes,
  type Column
} from './columns'

const states: Codes = [
  [0, '正常'],
  ['2', '挂失', 'danger']
]
it.each([
  ['money', 12.5, '12.50'],
  ['money', 12.345, '12.35'],
  ['money', '30', '30.00'],
  ['money', '-', '-'],
  ['money', 0, '0.00'],
  ['money', null, ''],
  ['money', NaN, ''],
  ['count', 0.1 + 0.2, '0.3'],
  ['cost', 18.125, '18.125'],
  ['cost', 3 * 0.1, '0.3'],
  ['time', 20260304050607, '2026-03-04 05:06:07'],
  ['time', '2026-03-04T05:06:07.123', '2026-03-04 05:06:07'],
  ['minute', '2026-03-04 05:06:07', '2026-03-04 05:06'],
  ['day', 20260304, '2026-03-04'],
  ['day', 0, ''],
  [states, '0', '正常'],
  [states, 2, '挂失'],
  [states, 7, ''],
  [undefined, 13900000001, '13900000001']
] as const)('as %s, %s reads "%s"', (form, value, text) => expect(textOf(form, value)).toBe(text))

it('adds up what a column shows, and nothing that was not asked for', () => {
  const rows = [
    { Money: 10.1, back: 4, Mobile: '13900000001' },
    { Money: 20.2, back: 40, Mobile: '13900000002' }
  ]
  const total = (column: Omit<Column<(typeof rows)[0]>, 'label'>) => totalOf({ label: '', ...column }, rows)
  expect(total({ field: 'Money', form: 'money', total: true })).toBe('30.30')
  expect(total({ field: 'Money', form: 'money', total: true, value: row => Math.max(0, row.Money - row.back) })).toBe(
    '6.10'
  )
  expect(total({ field: 'Money', form: 'money', value: () => '-', total: rows => rows.length })).toBe('2.00')
  expect(total({ field: 'Mobile' })).toBe('')
})

it('gives way to a narrow window step by step: first the space between the columns, then the times', () => {
  const columns: Column<{ at: string; money: number; name: string }>[] = [
    { field: 'name', label: '姓名', width: 100 },
    { field: 'at', label: '时间', form: 'time' },
    { field: 'money', label: '金额', form: 'money' }
  ]
  const drawn = (room: number) => columns.map(column => tightWidth(column, tightnessFor(columns, room)))
  expect(drawn(356)).toEqual([100, 160, 96])
  expect(drawn(355)).toEqual([92, 152, 88])
  expect(drawn(331)).toEqual([92, 96, 88])
})

it.each([
  ['all fit', 500, [100, 80, 80, 80, 100]],
  ['two of three stand whole and share what is left', 415, [100, 107, 108, 80, 100]],
  ['one stands whole', 300, [100, 100, 80, 80, 100]],
  ['none does', 270, [100, 80, 80, 80, 100]]
])('between columns that stay, %s', (_, room, widths) => {
  const columns = [100, 80, 80, 80, 100].map((width, index) => ({ width, stays: index % 4 === 0 }))
  expect(wholeWidths(columns, room)).toEqual(widths)
})

it('a column is wide enough for the longest code or amount that it shows, and no wider for words', () => {
  const rows = [
    { code: '6900000000014', name: '明前龙井，三年陈的那一种', money: 999999.5 },
    { code: '5A00000000158380', name: '冰糖', money: 1 }
  ]
  const columns: Column<(typeof rows)[0]>[] = [
    { field: 'code', label: '商品条码', width: 120 },
    { field: 'name', label: '商品名称' },
    { field: 'money', label: '金额', form: 'money', width: 80, total: true }
  ]
  const name = leastWidth(columns[1]!)
  // the sum has one digit more than its parts
  expect(withCodes(columns, rows).map(leastWidth)).toEqual([154, name, 100])
  expect(withCodes(columns, []).map(leastWidth)).toEqual([120, name, 80])
})
