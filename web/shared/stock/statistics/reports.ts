import { ownRange } from '../../report/range'
import type { Like } from '../stockroom'

/** What a stockroom's statistics are read by. */
export interface StockReports {
  stock: Like<'Report/Get_GoodsStock_Rpt'>
  stockDetails: Like<'Report/Get_GoodsStock_Rpt_Detail'>
  in: Like<'Report/Get_Stock_Inprpt'>
  inDetails: Like<'Report/Get_Stock_Inprpt_Detail'>
  out: Like<'Report/Get_Stock_outprpt'>
  outDetails: Like<'Report/Get_Stock_outprpt_Detail'>
}

/** What the tabs have in common: each asks by a range and filters of its own, and only for what it shows. */
export const tabOfItsOwn = () => ({
  filters: { goodsname: '' },
  range: ownRange(),
  days: 'any' as const,
  size: 10,
  apart: true,
  lazy: true
})
