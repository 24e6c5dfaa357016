import type { Envelope, Json, PageRows, PageRowsQuery } from './base'
import type { CatalogueEndpoints, StoredPicture } from './catalogue'
import type { MallShopProfile } from './mall'

/**
 * What a supplier does to its listings, and to the texts and the face of its shop in the mall. Listings are listed and
 * saved by endpoints of the warehouse.
 */

/** What a supplier offers to other shops: several of its goods under one name. */
export interface MallListing {
  Id: number
  GoodsName: string
  /** Category in the mall, and the kind within it. */
  Class: string
  GoodClass: string
  Brand: string
  /** 0 not offered yet, 1 on sale, 2 off sale, 3 under review, 4 refused. */
  State: 0 | 1 | 2 | 3 | 4
  CreateTime: string
  CoverImage: Json<string> | null
  ImagesList: Json<StoredPicture[]> | null
  Containgood: ListingSpec[] | null
}
/** Goods of the supplier in a listing. */
export interface ListingSpec {
  /** `Id` of the goods, like `DesId`. */
  Id: number
  /** Of the link between both; 0 while it isn't saved. */
  UnionId: number
  /** `Id` of the listing. */
  SouId: number
  DesId: number
  GoodsName: string
  /** What buyers read. */
  GoodsNameCopy: string
  Price: number
  XPrice: number
  StockNum: number
}
export interface ListingsQuery extends PageRowsQuery {
  /** Null asks for every state. */
  Field1: 'State' | null
  FValue1?: string | number
  GoodsName: string
}
type SpecToSave = Pick<ListingSpec, 'Id' | 'SouId' | 'DesId' | 'GoodsNameCopy'>
export interface ListingToSave extends Pick<MallListing, 'Id' | 'GoodsName' | 'Class' | 'GoodClass' | 'Brand'> {
  /** Commission, in per cent of the price. */
  Yongjin: number | string
  /** Buyers may pay a part at first: `Yufumoney` for each unit. */
  Isyufu: boolean
  Sort: number | string
  Yufumoney: number | string
  /** Links to delete, joined by ",", to add, and to give another name. */
  delId: string
  addId: SpecToSave[]
  upId: SpecToSave[]
}

/** What the list doesn't tell of a listing. */
export interface ListingDetail extends Pick<MallListing, 'Containgood' | 'ImagesList'> {
  Yongjin: number
  Isyufu: 'true' | 'false'
  Sort: number | string
  Yufumoney: number | string
}

/** Off sale leads to 2 for a listing that was on sale, else to 0. */
export type ListingTarget = 0 | 3

/** A text to begin a listing's own with. */
export interface ListingTemplate {
  Id: number
  TempName: string
  /** HTML, as it is or as JSON text. */
  html: string
}

/** A text of a listing with the template that it came from: the description, or the notes on ordering. */
interface ListingText {
  Templateid: number | ''
  Template: Json<string>
}
interface ListingNotes {
  Templateid_copy: number | ''
  Template_copy: Json<string>
}

/** A result above 0 says that it was done. */
type Counted = Envelope<number>

interface TemplateBook {
  all: { ask: void; answer: Envelope<ListingTemplate[]> }
  list: { ask: PageRowsQuery & { searchKey: string }; answer: Envelope<PageRows<ListingTemplate>> }
  /** An `Id` of 0 makes a new one. */
  save: { ask: Omit<ListingTemplate, 'html'> & { html: Json<string> }; answer: Counted }
  /** One that a listing uses stays. */
  remove: { ask: { Id: number }; answer: Counted }
}

export interface ListingsEndpoints {
  'WareGoodsList/GetWareGood': { ask: { gId: number }; answer: Envelope<ListingDetail> }
  /** `ID` holds the ids of listings, joined by ",". */
  'WareGoodsList/WarShangjia': { ask: { ID: string | number; state: ListingTarget }; answer: Counted }
  'WareGoodsList/DelWareGood': { ask: { gId: number }; answer: Counted }
  /** The supplier's goods that may become variants. */
  'GoodsList/GetGoodsListForMall': CatalogueEndpoints['GoodsList/GetGoodsListForType']
  /** `keys` is the address of the cover; an empty text for none. */
  'GoodsList/UpdateCoverImage': { ask: { Id: number; keys: Json<string> }; answer: Envelope<string> }

  /** `ispei` 1 asks for the notes. Empty where nothing was written yet. */
  'WareGoodsList/GetGoodTemplate': {
    ask: { ispei: 0 | 1; gId: number }
    answer: Envelope<Partial<ListingText & ListingNotes>[]>
  }
  'WareGoodsList/WareSaveEidtTemplate': { ask: { Id: number } & ListingText; answer: Counted }
  'WareGoodsList/WareSaveEidtTemplate_copy': { ask: { Id: number } & ListingNotes; answer: Counted }

  /** Templates for descriptions. */
  'WareTemplate/WareGetTemplate': TemplateBook['all']
  'WareTemplate/WareGetTemplateList': TemplateBook['list']
  'WareTemplate/WareSaveTemplate': TemplateBook['save']
  'WareTemplate/WareDelTemplate': TemplateBook['remove']
  /** Templates for notes on ordering and service. */
  'WareTemplateShouhuo/WareGetTemplate': TemplateBook['all']
  'WareTemplateShouhuo/WareGetTemplateList': TemplateBook['list']
  'WareTemplateShouhuo/WareSaveTemplate': TemplateBook['save']
  'WareTemplateShouhuo/WareDelTemplate': TemplateBook['remove']

  /** The list has one entry, or none where the supplier has said nothing of itself yet. */
  'Warehouse/GetCompList': { ask: void; answer: Envelope<MallShopProfile[]> }
  'Warehouse/SaveCompList': { ask: Omit<MallShopProfile, 'Logo'>; answer: Envelope<null> }
  'Warehouse/SaveCompListLogo': { ask: { Logo: Json<StoredPicture[]> }; answer: Envelope<null> }
  'WareGoodsList/getQiniuToken': CatalogueEndpoints['GoodsList/getQiniuToken']
  'WareGoodsList/delQiniufile': CatalogueEndpoints['GoodsList/delQiniufile']
}
