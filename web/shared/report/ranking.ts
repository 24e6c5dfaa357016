import type { BarChart } from '../../core/chartKinds'
import { roundMoney, totalText } from '../../core/money'
import { largestFirst } from '../../core/text'
import type { Column } from '../list/columns'

/** Largest first; equal ones stay in the order in which they came. No list stands for an empty one. */
export const ranked = <Row extends object>(rows: readonly Row[] | null | undefined, field: keyof Row): Row[] =>
  [...(rows ?? [])].sort((one, other) => (Number(other[field]) || 0) - (Number(one[field]) || 0))

/** Rows of one group stand together, and the group with the largest sum comes first. */
export function rankedGroups<Row extends object>(rows: readonly Row[], group: keyof Row, field: keyof Row): Row[] {
  const sums = new Map<unknown, number>()
  for (const row of rows) sums.set(row[group], (sums.get(row[group]) ?? 0) + (Number(row[field]) || 0))
  const order = [...sums].sort(([, one], [, other]) => other - one)
  return order.flatMap(([key]) => rows.filter(row => row[group] === key))
}

/** For the line of totals: counts are whole there. */
export const wholeSum =
  <Row extends object>(field: keyof Row) =>
  (rows: readonly Row[]) =>
    Math.trunc(Number(totalText(rows, field)))

/** An amount that the line of totals adds up. */
export const money = <Row extends object>(
  field: keyof Row & string,
  label: string,
  more: Partial<Column<Row>> = {}
): Column<Row> => ({ field, label, form: 'money', width: 88, total: true, ...more })

/**
 * The bars of a ranking whose rows may belong together: the first 15 that they belong to, each with the sum of its rows,
 * then largest first. A bar has the name of its first row.
 */
export function summedBars<Row extends object>(
  rows: readonly Row[],
  { key, name = key }: { key: keyof Row; name?: keyof Row },
  valueOf: (row: Row) => number
): BarChart['bars'] {
  const bars = new Map<unknown, [name: string, value: number]>()
  for (const row of rows) {
    const bar = bars.get(row[key])
    const value = Number(valueOf(row)) || 0
    if (bar) bar[1] = roundMoney(bar[1] + value)
    else bars.set(row[key], [String(row[name] ?? ''), value])
  }
  return largestFirst([...bars.values()].slice(0, 15))
}

/** The bars of a long list: its first 15 rows as they came, then largest first. */
export const topBars = <Row extends object>(
  rows: readonly Row[],
  name: keyof Row,
  value: keyof Row
): BarChart['bars'] =>
  largestFirst(rows.slice(0, 15).map(row => [String(row[name] ?? ''), Number(row[value]) || 0] as const))
