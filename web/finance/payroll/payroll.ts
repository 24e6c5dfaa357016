/*
 * Works out the sums of a payroll and lays it out as a table for export. Amounts are added in
 * cents and become text only at the end. payrollTable takes its closing sums from payrollSums and
 * its column totals from columnTotal, which also decides which columns are shown.
 */
import type { PdfColumn, PdfRow } from '../pdf/table'
import { cents, deductCents, deductions, earnCents, earnings, formatCents, money, payCents, total } from '../sums'
import type { TypedRow } from './useWages'

/** The payroll of a shop: its sums, and the table that is exported. */

/** All pay together, and what that is for one person, to the cent. */
export function payrollSums(rows: readonly TypedRow[]) {
  const net = total(rows, payCents)
  // Net is in cents, so rounding here is rounding to the cent. Without rows, 0 / 0 would give NaN.
  const average = rows.length ? Math.round(net / rows.length) : 0
  return {
    earned: formatCents(total(rows, earnCents)),
    off: formatCents(total(rows, deductCents)),
    net: formatCents(net),
    average: (average / 100).toFixed(2)
  }
}

type Figure = 'Aday' | (typeof earnings)[number][0] | (typeof deductions)[number][0]
const group = (of: readonly (readonly [Figure, string])[], name: PdfColumn['group']) =>
  of.map(([field, title]) => ({ field, title, group: name }))
/**
 * The order here is the order of the exported columns. Dixin comes twice, as the standard in the
 * base group and again among the earnings.
 */
const candidates = [
  ...group(
    [
      ['Aday', '出勤'],
      ['Dixin', '标准底薪']
    ],
    'base'
  ),
  ...group(earnings, 'earn'),
  ...group(deductions, 'deduct')
]

export const columnTotal = (rows: readonly TypedRow[], field: Figure) =>
  formatCents(total(rows, row => cents(row[field])))

/** What is exported: columns that hold nothing are left out, unless they are wanted. */
export function payrollTable(rows: readonly TypedRow[], withEmpty: boolean): { columns: PdfColumn[]; rows: PdfRow[] } {
  // The comparison needs formatCents to write nothing as "0", without decimals. Heads, cells and
  // totals all run over this one list, so a column can't slip against its head.
  const shown = candidates.filter(({ field }) => withEmpty || columnTotal(rows, field) !== '0')
  const sums = payrollSums(rows)
  return {
    columns: [
      { title: '姓名', group: 'fixed' },
      { title: '角色', group: 'fixed' },
      ...shown,
      { title: '应领合计', group: 'tail' },
      { title: '应扣合计', group: 'tail' },
      { title: '实发薪资', group: 'tail' }
    ],
    rows: [
      ...rows.map(row => ({
        cells: [
          row.MasterName,
          row.RoleName,
          ...shown.map(({ field }) => money(row[field])),
          ...[earnCents, deductCents, payCents].map(of => formatCents(of(row)))
        ]
      })),
      {
        total: true,
        cells: ['总计', '', ...shown.map(({ field }) => columnTotal(rows, field)), sums.earned, sums.off, sums.net]
      }
    ]
  }
}
