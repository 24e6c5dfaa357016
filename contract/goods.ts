import type { Envelope, Json, PageRows, PageRowsQuery } from './base'

/** Goods as the desk picks them. */

/** 1 plain, 2 add-on, 3 timed, 4 counted, 9 package. */
export type GoodsTypeCode = 1 | 2 | 3 | 4 | 9

/** How members pay less: 1 by their rate, 2 a price by their level, any other value not at all. */
export type MemberDiscountMode = number

export interface GoodsClass {
  Id: number
  ClassName: string
}

export interface GoodsItem {
  Id: number
  ClassName: string
  GoodsName: string
  GoodsType: GoodsTypeCode
  Price: number
  MeasureUnit: string
  /** 1: the stock is counted. */
  isKcjs: 0 | 1
  StockNum: number
  IsDiscount: MemberDiscountMode
  /** Prices by level: "level:price,level:price". */
  MemberZk: string
  /** Stock-in unit price. */
  XPrice: number
  ispz: 0 | 1
  Ishare: boolean | 0 | 1
  ShareMoney: number
  /** 0: the gift balance may not pay for it. */
  IsGiftMoney: 0 | 1
  /** Ids of the labels that may be chosen. */
  Labels: string | null
  HavePeiPing: boolean | 0 | 1
}

/** As lists offer them in which goods are found by their code, too. */
export interface CodedGoods extends GoodsItem {
  /** Barcode. */
  GoodsID: string
}

/** What a package holds. */
export interface PackageItem {
  GoodsName: string
  GoodsPrice: number
  MeasureUnit: string
  TotalMoney: number
  /** Number in one package. */
  GoodsNum: number
  quantity: number
  Ishare?: boolean | 0 | 1
  ShareMoney?: number
}

export interface SideItem extends GoodsItem {
  /** Number for each unit of the goods that it goes with. */
  GoodsNum: number
}

export interface GoodsLabel {
  Id: number | null
  Label_name: string
  p_Label_name: string
  ParentId: number
}

/** A goods-discount activity. */
export interface GoodsActivity {
  /** 0: `value1` tenths of the price; otherwise `value1` off. */
  Sendway: number
  ActInfo: Json<{ value1: number | string; value2?: string; value3: string }[]>
}

/** What every list is asked that goods are picked from by class and name. */
export interface GoodsAsked<Sort = ''> extends PageRowsQuery {
  sort: Sort
  order: ''
  /** Id of the class; 0 for all. */
  CatelogId: number
  searchKey: string
}

export interface GoodsEndpoints {
  'goodsclass/GetListNoZero': { ask: Record<string, never>; answer: Envelope<{ rows: GoodsClass[] }> }
  'GoodsList/GetGoodsListNoZero': { ask: GoodsAsked; answer: Envelope<PageRows<GoodsItem>> }
  'Tea/GetTaocanGoods': { ask: { id: number }; answer: Envelope<PackageItem[]> }
  'GoodsList/getPeiping': { ask: { gId: number; ispei: 1 }; answer: Envelope<SideItem[]> }
  'Goods/GoodsLabel_getlist_ids2': { ask: { Ids: string }; answer: Envelope<GoodsLabel[]> }
  /** 0 for a member's bill, 1 for a walk-in's. */
  'Activity/GetActivityListGoods': { ask: { type: 0 | 1 }; answer: Envelope<GoodsActivity[]> }
}
