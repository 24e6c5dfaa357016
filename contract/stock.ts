import type { Envelope, PageIndexQuery, ReportAsk, ReportDays, ReportRows } from './base'

/** What the shop's stock does over a time. */

interface StockFigures {
  /** At the start. */
  initqty: number
  /** Taken in. */
  inqty: number
  /** Taken out. */
  outqty: number
  /** At the end. */
  leftqty: number
}
interface GoodsStock extends StockFigures {
  g_name: string
}
export interface PeriodStock extends StockFigures {
  g_id: number
  g_name: string
  /** Name of the class. */
  cl_name: string
  unit: string
  /** The period as text. */
  dtstr: string
}

/** Goods that came in (`inqty`, `intotal`) or went out (`outqty`, `outtotal`), with their quantity and value. */
export interface MovedGoods {
  /** Barcode. */
  g_code: string
  cl_name: string
  g_name: string
  unit: string
  /** Stock-in unit price. */
  price: number
  inqty?: number
  intotal?: number
  outqty?: number
  outtotal?: number
  /** Stock before and after. */
  initqty: number
  leftqty: number
}
export interface PeriodMovedGoods extends MovedGoods {
  g_id: number
  dtstr: string
}

interface Moved {
  ask: ReportAsk & { goodsname: string }
  answer: Envelope<{ realdata: MovedGoods[] }>
}
interface MovedDetails {
  ask: ReportAsk & PageIndexQuery & { goodsname: string }
  answer: Envelope<ReportRows<PeriodMovedGoods>>
}

export interface StockEndpoints {
  'Report/Get_GoodsStock_Rpt': {
    ask: ReportDays & { goodsname: string }
    answer: Envelope<{ realdata: GoodsStock[]; detaildata: PeriodStock[] }>
  }
  'Report/Get_GoodsStock_Rpt_Detail': {
    ask: ReportAsk & PageIndexQuery & { goodsname: string }
    answer: Envelope<ReportRows<PeriodStock>>
  }
  'Report/Get_Stock_Inprpt': Moved
  'Report/Get_Stock_Inprpt_Detail': MovedDetails
  'Report/Get_Stock_outprpt': Moved
  'Report/Get_Stock_outprpt_Detail': MovedDetails
}
