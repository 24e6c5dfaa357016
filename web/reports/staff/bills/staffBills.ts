import type { StaffBillsOpenedRow, StaffCheckoutRow } from '../../../../contract'
import type { LineChart, PieChart } from '../../../core/chartKinds'
import { roundMoney, summed } from '../../../core/money'
import { grouped } from '../../../shared/list/groups'
import { periodOf, periodsOf, valuesAt, type Span } from '../../../shared/report/periods'
import { ranked } from '../../../shared/report/ranking'

/** Bills of one member of the staff in one period. Those that were opened have no discounts yet. */
export type BillsRow = StaffBillsOpenedRow &
  Partial<StaffCheckoutRow> & {
    /** 最低消费差, which the server doesn't know by staff. */
    zdxf?: 0
  }

const figures = [
  'billcount',
  'phraseMoney',
  'roomMoney',
  'serviceMoney',
  'realmoney',
  'discount',
  'jfdx',
  'djqyh',
  'yhmoney',
  'yxyh',
  'mdje',
  'gdje'
] as const

/** The first row of a group with the figures of them all. */
const addedUp = (rows: BillsRow[]): BillsRow => ({
  ...rows[0]!,
  ...Object.fromEntries(figures.map(figure => [figure, roundMoney(summed(...rows.map(row => row[figure])))]))
})

/** One line for each member of the staff, the one with the most money first. */
export const byStaff = (rows: readonly BillsRow[]) =>
  ranked([...grouped(rows, ({ staffid }) => staffid).values()].map(addedUp), 'realmoney')

/** One line for each period, and under it everybody who has a part in it. */
export const byPeriod = (rows: readonly BillsRow[], { kind }: Span) =>
  [...grouped(rows, ({ dts }) => periodOf(dts, kind))].map(([dts, parts]) => ({
    line: { ...addedUp(parts), dts, staffname: '' },
    parts: parts.map(part => ({ ...part, dts: '' }))
  }))

/** Bills opened are compared by name, as shares of all; checkouts by who it was, as money. */
export type Way = 'opened' | 'checkouts'

const people = (rows: readonly BillsRow[], way: Way) =>
  [...grouped(rows, row => (way === 'opened' ? row.staffname : row.staffid)).values()].map(own => ({
    name: own[0]!.staffname,
    own
  }))

/** Everybody's part in the money, with two decimals; no slices without any. */
export function slicesOf(rows: readonly BillsRow[], way: Way): PieChart['slices'] {
  const slices = people(rows, way)
    .map(({ name, own }) => ({ name, value: addedUp(own).realmoney }))
    // bills of earlier days that were opened again may come to more than the new ones: a ring can't show that
    .filter(({ value }) => value >= 0)
  const all = slices.reduce((sum, { value }) => sum + value, 0)
  if (!all) return []
  return slices.map(({ name, value }) => ({
    name,
    value: roundMoney(way === 'checkouts' ? value : (value / all) * 100).toFixed(2)
  }))
}

/** Everybody's money in each period. */
export function courseOf(rows: readonly BillsRow[], way: Way, span: Span): Pick<LineChart, 'periods' | 'lines'> {
  const moneyOf = (own: BillsRow[]) => byPeriod(own, span).map(({ line }) => [line.dts, line.realmoney] as const)
  const lines = people(rows, way).map(({ name, own }) => ({ name, values: valuesAt(span, moneyOf(own)) }))
  const periods = periodsOf(span)
  // a period that nobody asked for is named, without points
  const strays = way === 'opened' ? rows.map(({ dts }) => periodOf(dts, span.kind)) : []
  return { periods: [...new Set([...periods, ...strays])], lines }
}
