import type { PeriodStock } from '../../../../contract'
import type { LineChart } from '../../../core/chartKinds'
import { toFixedall } from '../../../core/money'

/** A line of the overview: goods over the whole range, or, with `dtstr` alone, one period of them. */
export interface StockLine extends Partial<PeriodStock> {
  g_id: number
  /** Place in the list, from 1. */
  place?: number
  /** Of goods: their periods. */
  periods?: StockLine[]
}

/** The goods in the order in which they first come, each with its periods. */
export function goodsLines(rows: readonly PeriodStock[]): StockLine[] {
  const goods = new Map<number, StockLine & PeriodStock & { periods: StockLine[] }>()
  for (const row of rows) {
    const { g_id, dtstr, initqty, inqty, outqty, leftqty } = row
    let line = goods.get(g_id)
    if (!line) goods.set(g_id, (line = { ...row, inqty: 0, outqty: 0, place: goods.size + 1, periods: [] }))
    line.inqty = toFixedall(line.inqty + inqty)
    line.outqty = toFixedall(line.outqty + outqty)
    line.leftqty = leftqty
    line.periods.push({ g_id, dtstr, initqty, inqty, outqty, leftqty })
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
