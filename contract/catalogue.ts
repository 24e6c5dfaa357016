import type { ActionResult, Envelope, Imported, Json, PageRows } from './base'
import type { GoodsAsked, GoodsClass, GoodsTypeCode, MemberDiscountMode } from './goods'

/** The goods of a stockroom as their keeper sees them: the catalogue with its classes, labels and pictures. */

/** What was typed travels as its text; what nobody touched, as it came. */
type Typed = number | string

export interface GoodsRecord {
  Id: number
  /** The barcode on the goods, or a code that the server has made for them. */
  GoodsID: string
  GoodsName: string
  /** Initials of the name in pinyin. */
  NameCode: string
  /** Id of the class. */
  GoodsClass: number | ''
  GoodsType: GoodsTypeCode
  MeasureUnit: string
  Price: number
  /** What one unit costs the shop. */
  XPrice: number
  StockNum: number
  /** The stock is counted. */
  isKcjs: boolean
  /** The shop is warned when less than this is left. */
  bjKc: number
  IsDiscount: MemberDiscountMode
  /** Prices by member level: see `readLevelPrices`. */
  MemberZk: string | null
  /** Guests may order them from their table. */
  isZzdd: boolean
  /** They count towards a room's minimum charge. */
  isZdxf: boolean
  /** The gift balance may pay for them. */
  IsGiftMoney?: boolean
  /** They are given with other goods. */
  isPeiping: boolean
  /** They earn points. */
  isHyjf: boolean
  /** They can be had for points, for so many. */
  isJfdh: boolean
  Jfdh: number
  /** The places that print their tickets, joined by ",". */
  PrintModel?: string | null
  /** Ids of the labels, joined by ",". */
  Labels?: string | null
  /** Address of the picture that stands for them. */
  Images?: string | null
  /** They belong to a supplier until they are sold: to this one, who gets so much for each. */
  Ishare?: boolean
  WareShopName?: string
  ShareMoney?: number

  // no screen shows these
  IsPoint: number
  PointType: number
  MinDiscount: number
  IsGift: number
  isCashierDisplay: string
}

/** As they stand in lists, also in those that goods are picked from. */
export interface CatalogueGoods extends GoodsRecord {
  ClassName: string
}

type Numbers = 'GoodsType' | 'Price' | 'XPrice' | 'bjKc' | 'IsDiscount' | 'Jfdh'
/** A new record has no `Id` yet. */
export type GoodsToSave = Omit<GoodsRecord, 'Id' | 'StockNum' | Numbers> &
  Record<Numbers, Typed> &
  Partial<Pick<GoodsRecord, 'Id' | 'StockNum'>>

/** A component of a package (`GoodsType` 1), or what may be ordered with goods (2). */
export interface PackageRecord {
  GoodsId: number
  /** Barcode. */
  GoodsCode: string
  GoodsName: string
  GoodsPrice: number
  XPrice: number
  GoodsNum: number
  StockNum: number | null
  GoodsType: 1 | 2
}

/** 0 stands for all; what was chosen travels as it stands in the choice. */
export interface GoodsListQuery {
  goodsInfo: {
    IsGift: Typed
    /** Barcode, initials or a part of the name. */
    GoodsName: string
    GoodsClass: Typed
    GoodsType: Typed
    Price: 0
    MinDiscount: 0
    /** Staff id of whoever entered the goods. */
    MasterID: Typed
  }
  LogicPrice: -1
  LogicMinDiscount: -1
  FValue2: ''
  FValue3: ''
  Field1: null
  Field2: null
  Field3: null
  page: number
  rows: number
  sort: 'Id'
  order: 'desc'
  /** "1": only the goods of suppliers. */
  ishare?: '0' | '1'
}

interface Picking {
  ask: GoodsAsked & {
    GoodsType: 1 | 2
    /** The goods that they are picked for; 0 for none. */
    Id: number
  }
  answer: Envelope<PageRows<CatalogueGoods>>
}

export interface ClassRecord extends GoodsClass {
  /** As it was typed. */
  DisplayOrder: Typed
  /** Number of goods in it. */
  d3: number
  IsOnline: number
  ParentList: string
  /** Its prices may be changed when it is ordered. */
  isgaijia: boolean
  /** Guests may order its goods from their table. */
  iszzdd: boolean
  /** Goods that come in change what a unit costs the shop. */
  istbxsjg: boolean
  /** Discounts by member level. */
  MemberZk: string
}

export interface LabelRecord {
  Id: number
  Label_name: string
}

/** A picture that was stored for goods. Those of older programs may have no `response`. */
export interface StoredPicture {
  name: string
  url: string
  uid: number | string
  status: string
  /** What the store answered: `key` is the name of the file there. */
  response?: { key?: string }
}

export interface CatalogueEndpoints {
  'GoodsList/GetList': { ask: GoodsListQuery; answer: Envelope<PageRows<CatalogueGoods>> }
  'GoodsList/Delete': { ask: { ID: number }; answer: Envelope<ActionResult> }
  'GoodsList/getGoods': { ask: { gId: number }; answer: Envelope<GoodsRecord> }
  'GoodsList/GetGoodsDetail': { ask: { gId: number }; answer: Envelope<{ rows: PackageRecord[] }> }
  /** A new code for goods without a barcode, as bare text. */
  'GoodsList/GuidTo16String': { ask: Record<string, never>; answer: string }
  /** `t` is 1 for new goods, 2 for changed ones; `packageList` is written by `writePackage`. */
  'GoodsList/SaveEidt': {
    ask: { t: 1 | 2; packageList: string; models: GoodsToSave }
    answer: Envelope<ActionResult>
  }
  /** Goods for a package (type 1) or to go with others (type 2). */
  'GoodsList/GetGoodsListForType': Picking
  /** Goods that come in or go out by hand; the older pages ask the second one. */
  'GoodsList/GetGoodsListForKucun': Picking
  'GoodsList/GetGoodsListFor': Picking
  /** What the older list can be searched by: classes and staff. */
  'GoodsList/GetAdvanceSearchParam': {
    ask: Record<string, never>
    answer: Envelope<{ a: { id: number; name: string }[]; b: { id: number; text: string }[] }>
  }
  'GoodsList/ExportToExcel_Goods': { ask: void; answer: Envelope<Record<string, string | number | boolean | null>[]> }
  'UpLoad/ImportGoods': { ask: FormData; answer: Imported }

  /** The classes for a choice; the first stands for what is sold most. */
  'goodsclass/GetList': {
    ask: Record<string, never> | { page: number; rows: number }
    answer: Envelope<{ rows: GoodsClass[] }>
  }
  /** The classes with what they hold, for their keeper. */
  'goodsclass/GetGoodsList': { ask: Record<string, never>; answer: Envelope<ClassRecord[]> }
  'goodsclass/Add': { ask: { model: ClassRecord }; answer: Envelope<ActionResult> }
  'goodsclass/Update': { ask: { model: ClassRecord }; answer: Envelope<ActionResult> }
  'goodsclass/Delete': { ask: { ID: number }; answer: Envelope<ActionResult> }
  'Goods/GoodsLabel_getlist': { ask: Record<string, never>; answer: Envelope<LabelRecord[]> }
  'Goods/GoodsLabel_getlist_ids': { ask: { Ids: string }; answer: Envelope<LabelRecord[]> }

  /** Lets the page send one picture after the other straight to the store. */
  'GoodsList/getQiniuToken': { ask: Record<string, never>; answer: Envelope<string> }
  'GoodsList/GetImagesList': {
    ask: { Id: number }
    answer: Envelope<{ Images: string | null; ImagesList: Json<StoredPicture[]> | null }[]>
  }
  /** `keys` is the address of the picture that stands for the goods from now on; empty for none. */
  'GoodsList/UpdateImages': { ask: { Id: number; keys: string }; answer: Envelope<null> }
  /** A "1" says that the pictures of a mall listing were saved. */
  'GoodsList/UpdateImagesList': { ask: { Id: number; keys: Json<StoredPicture[]> }; answer: Envelope<string | null> }
  /** Deletes a file in the store. */
  'GoodsList/delQiniufile': { ask: { key: string }; answer: Envelope<null> }
}
