import type { PeriodStock } from '../../../../contract'
import type { LineChart } from '../../../core/chartKinds'
import type { RangeKind } from '../../../core/dates'
import { roundMoney, summed } from '../../../core/money'
import { periodOf } from '../../report/periods'

/** Goods over the whole range or, with `dtstr` in place of their names, one period of them. */
export type StockLine = Omit<PeriodStock, 'g_name' | 'cl_name' | 'unit' | 'dtstr'> & Partial<PeriodStock>

/** Goes on with what comes after it: from the first stock of the one to the last of the other. */
function goOn<Row extends StockLine>(row: Row, { inqty, outqty, leftqty }: StockLine) {
  row.inqty = roundMoney(summed(row.inqty, inqty))
  row.outqty = roundMoney(summed(row.outqty, outqty))
  row.leftqty = leftqty
}

/** The days of each goods, those of one month or year together. */
export function inPeriods(days: readonly PeriodStock[], kind: RangeKind): PeriodStock[] {
  const periods = new Map<string, PeriodStock>()
  for (const day of days) {
    const dtstr = periodOf(day.dtstr, kind)
    const key = `${day.g_id} ${dtstr}`
    const found = periods.get(key)
    if (found) goOn(found, day)
    else periods.set(key, { ...day, dtstr })
  }
  return [...periods.values()]
}

/** The goods in the order in which they first come, each with its periods. */
export function goodsLines(rows: readonly PeriodStock[]) {
  const goods = new Map<number, { line: StockLine; parts: StockLine[] }>()
  for (const { g_name, cl_name, unit, ...part } of rows) {
    const { g_id, initqty, inqty, outqty, leftqty } = part
    const found = goods.get(g_id)
    if (found) goOn(found.line, part)
    else goods.set(g_id, { line: { g_id, g_name, cl_name, unit, initqty, inqty, outqty, leftqty }, parts: [] })
    goods.get(g_id)!.parts.push(part)
  }
  return [...goods.values()]
}

/** What was left of each goods at the end of each period. One that a period doesn't name had nothing then. */
export function courseOf(rows: readonly PeriodStock[]): Pick<LineChart, 'periods' | 'lines'> {
  const periods = [...new Set(rows.map(({ dtstr }) => dtstr))]
  const goods = new Map<number, { name: string; left: Map<string, number> }>()
  for (const { g_id, g_name, dtstr, leftqty } of rows) {
    if (!goods.has(g_id)) goods.set(g_id, { name: g_name, left: new Map() })
    goods.get(g_id)!.left.set(dtstr, leftqty)
  }
  const lines = [...goods.values()].map(({ name, left }) => ({
    name,
    values: periods.map(each => left.get(each) ?? 0)
  }))
  return { periods, lines }
}
