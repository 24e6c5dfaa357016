/*
 * Checks how a single value reads in its column's form, and what the line of totals shows for a
 * column. Both end in `textOf`, so a sum is rounded and written like the cells above it.
 */
import { expect, it } from 'vitest'
import { textOf, totalOf, type Codes, type Column } from './columns'

/**
 * One code is a number and one a text, as they are compared as strings: '0' finds 0, and 2 finds
 * '2'.
 */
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
  // Sums what `value` gives: 10.1 - 4 is 6.1, and 20.2 - 40 is held at 0.
  expect(total({ field: 'Money', form: 'money', total: true, value: row => Math.max(0, row.Money - row.back) })).toBe(
    '6.10'
  )
  // A function gets the rows themselves, so the '-' in the cells doesn't matter: 2 rows read 2.00
  // as money.
  expect(total({ field: 'Money', form: 'money', value: () => '-', total: rows => rows.length })).toBe('2.00')
  expect(total({ field: 'Mobile' })).toBe('')
})
