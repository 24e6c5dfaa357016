import type { Envelope, InPeriod, PageIndexQuery, ReportAsk, ReportDays, ReportRows } from './base'

/** Goods sold and returned over a range of days, months or years, by class and one by one. All money is in yuan. */

/** Returns come with a quantity and an amount above 0. */
interface ReturnSums {
  /** Pieces, and what was charged for them. */
  salequantity: number
  saletotal: number
}
interface SaleSums extends ReturnSums {
  /** Pieces that were given with others. */
  pzquantity: number
  /** At the full price. */
  ysje: number
  /** What the goods had cost the shop. */
  costtotal: number
  profit: number
  /** Per cent of what was charged; nothing where that was nothing. */
  profitrate: number | null
}
interface OfClass {
  classname: string
}
interface OfGoods extends OfClass {
  goods_id: number
  GoodsName: string
}

type ClassReturns = OfClass & ReturnSums
export type ClassSales = OfClass & SaleSums
/** Returns have no more than their `ReturnSums`. */
export type ItemSales = OfGoods & ReturnSums & Partial<SaleSums>

/** 1 sales, -1 returns. */
interface Direction<Way extends 1 | -1 = 1 | -1> {
  dire: Way
}
/** Name of a class of goods, and a part of the goods' name; empty or missing for all. */
export interface ItemsAsked {
  classname?: string
  goodsname?: string
}
type ItemsAsk = Direction & ItemsAsked

export interface GoodsReportsEndpoints {
  'Report/Get_Goods_SaleRpt': { ask: ReportDays & Direction<1>; answer: Envelope<{ realdata: ClassSales[] }> }
  'Report/Get_Goods_SaleRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & Direction<1>
    answer: Envelope<ReportRows<ClassSales & InPeriod>>
  }
  'Report/Get_Goods_DelRpt': { ask: ReportDays & Direction<-1>; answer: Envelope<{ realdata: ClassReturns[] }> }
  'Report/Get_Goods_DelRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & Direction<-1>
    answer: Envelope<ReportRows<ClassReturns & InPeriod>>
  }
  'Report/Get_GoodsList_SaleRpt': { ask: ReportDays & ItemsAsk; answer: Envelope<{ realdata: ItemSales[] }> }
  'Report/Get_Goods_List_SaleRpt_Detail': {
    ask: ReportAsk & PageIndexQuery & ItemsAsk
    answer: Envelope<ReportRows<ItemSales & InPeriod>>
  }
}
