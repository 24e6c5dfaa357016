import type { PeriodStock } from '../../../../contract'
import type { LineChart } from '../../../core/chartKinds'
import { toFixedall } from '../../../core/money'

/** Goods over the whole range or, with `dtstr` in place of their names, one period of them. */
export type StockLine = Omit<PeriodStock, 'g_name' | 'cl_name' | 'unit' | 'dtstr'> & Partial<PeriodStock>

/** The goods in the order in which they first come, each with its periods. */
export function goodsLines(rows: readonly PeriodStock[]) {
  const goods = new Map<number, { line: StockLine; parts: StockLine[] }>()
  for (const { g_name, cl_name, unit, ...part } of rows) {
    const { g_id, initqty, inqty, outqty, leftqty } = part
    const line = { g_id, g_name, cl_name, unit, initqty, inqty: 0, outqty: 0, leftqty }
    if (!goods.has(g_id)) goods.set(g_id, { line, parts: [] })
    const found = goods.get(g_id)!
    found.line.inqty = toFixedall(found.line.inqty + inqty)
    found.line.outqty = toFixedall(found.line.outqty + outqty)
    found.line.leftqty = leftqty
    found.parts.push(part)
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
