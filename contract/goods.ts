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
  /** 1: given free. */
  ispz: 0 | 1
  /** They belong to a supplier until they are sold, who gets so many yuan for each. */
  Ishare: boolean | 0 | 1
  ShareMoney: number
  /** 0: the gift balance may not pay for it. */
  IsGiftMoney: 0 | 1
  /** Ids of the categories whose tags may be chosen, joined by ",". */
  Labels: string | null
  /** Add-ons go with them: see `SideItem`. */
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

/** An add-on (配品): with the goods that it goes with it costs nothing. */
export interface SideItem extends GoodsItem {
  /** Number for each unit of the goods that it goes with. */
  GoodsNum: number
}

/** A tag for an ordered line, with its category. */
export interface GoodsLabel {
  Id: number | null
  Label_name: string
  p_Label_name: string
  ParentId: number
}

/** A goods-discount activity. */
export interface GoodsActivity {
  /** 0: `value1` tenths of the price; otherwise `value1` yuan off. */
  Sendway: number
  /** The goods stand in `value2` by name and in `value3` by id, joined by ",". */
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
