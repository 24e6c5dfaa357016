import { post } from '../../../core/requests'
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

/** Those of the shop. */
export const shopReports: StockReports = {
  stock: ask => post('Report/Get_GoodsStock_Rpt', ask),
  stockDetails: ask => post('Report/Get_GoodsStock_Rpt_Detail', ask),
  in: ask => post('Report/Get_Stock_Inprpt', ask),
  inDetails: ask => post('Report/Get_Stock_Inprpt_Detail', ask),
  out: ask => post('Report/Get_Stock_outprpt', ask),
  outDetails: ask => post('Report/Get_Stock_outprpt_Detail', ask)
}

/** A tab of the statistics asks by a range and filters of its own, and only for what it shows. */
export const tabOfItsOwn = () => ({
  asks: { filters: { goodsname: '' }, range: ownRange(), days: 'any' as const, size: 10, apart: true, lazy: true },
  look: { links: '...', enter: 'nowhere' } as const
})

/** A page among the reports shares their range, and asks for all of it at once. */
export const pageOfItsOwn = () => ({ asks: { filters: { goodsname: '' }, days: { back: 7 } }, look: {} })
