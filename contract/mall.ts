import type { Envelope, Json, PageRows } from './base'
import type { StoredPicture } from './catalogue'

/** What suppliers offer to other shops, as buyers see it, with the cart and the addresses of both sides. */

interface MallCategory {
  name: string
  /** Suppliers may know it by another name. */
  alias?: string
  kinds: readonly string[]
}

/** The categories of the mall in the order of its bar, each with its kinds. */
export const mallCategories: readonly MallCategory[] = [
  {
    name: '茶类',
    kinds: ['茶叶', '红茶', '绿茶', '花茶', '普洱茶', '乌龙茶', '白茶', '黑茶', '袋泡茶', '冷泡茶', '茶叶礼盒']
  },
  { name: '茶具', kinds: ['茶壶', '茶杯', '茶盘', '茶台', '开水壶', '小炮球茶具', '茶碗', '茶罐'] },
  {
    name: '机麻',
    alias: '麻将机',
    kinds: ['机麻套装', '机麻单品', '净化灯', '机芯', '机麻外框', '机麻台布', '机麻座椅']
  },
  { name: '百货', kinds: ['日用品', '小商品', '酒水', '饮料'] },
  { name: '设备', kinds: ['电器', '收银设备', '智能设备'] },
  { name: '服务', kinds: ['茶艺培训', '员工培训', '营销培训', '人员招聘', '经营托管'] },
  { name: '家具', kinds: ['椅子', '沙发', '桌子'] },
  { name: '装修', kinds: ['新风', '设计', '施工'] }
]

/** A category by any of its names; none for one that the mall doesn't know. */
export const mallCategory = (named: string) =>
  mallCategories.find(({ name, alias }) => named === name || named === alias)

/** A listing on its card, with its first variant. */
export interface MallGoodsCard {
  Id: number
  /** Goods id of the variant. */
  DesId: number
  /** Company and shop of the supplier. */
  CompID: number
  ShopID: number
  WareGoodsName: string
  CoverImage: Json<string> | null
  Price: number
  /** What a buyer pays; `Price` where no activity runs. */
  ActivityPrice: number
  SaleNum: number
  /** Can be had on shared terms: it stays the supplier's until it is sold. */
  Ishare: boolean
  ShopName: string
  ShopProvince: string
  ShopCity: string
}

/** The server's pages have 20 cards. Empty texts ask for everything. */
export interface MallGoodsQuery {
  GoodsName: string
  GoodClass: string
  Class: string
  Brand?: string
  page: number
  /** "Sort" is the order that the suppliers give their listings. */
  sort?: 'Sort' | 'SaleNum' | 'Price'
  order?: 'asc' | 'desc'
  /** Of this supplier's shop only. */
  ShopID?: number
}

/** A variant: goods of the supplier under a name for buyers. */
export interface MallSpec {
  /** Both are the id of the goods. */
  Id: number
  DesId: number
  /** `Id` of the listing. */
  SouId: number
  GoodsName: string
  GoodsNameCopy: string
  Price: number
  ActivityPrice: number
  ActivityName: string
  StockNum: number
  Ishare: boolean
  ShareMoney: number
}

/** A listing with all that its page shows. */
export interface MallGoods {
  Id: number
  GoodsName: string
  GoodsType: number
  /** Where it is sent from. */
  Address: string
  Price: number
  ActivityPrice: number
  StockNum: number
  /** Whether a part may be paid at first, and how much of each unit that is. */
  Isyufu: 'true' | 'false'
  Yufumoney: number
  CoverImage: Json<string> | null
  ImagesList: Json<StoredPicture[]> | null
  /** The description and the notes on ordering, as HTML. */
  Template: Json<string> | null
  Template_copy: Json<string> | null
  Containgood: MallSpec[] | null
}

/** A supplier's shop in the mall. */
export interface MallShopProfile {
  CompName: string
  Title: string
  Introduction: string
  /** HTML. */
  Detailed: string
  /** One picture at most. */
  Logo: Json<StoredPicture[]> | null
}
export interface MallSupplier extends MallShopProfile {
  /** The names of its categories. */
  Classify: Json<string[]> | null
  Brand: string
  Ascription: string
}

export interface MallCartLine {
  Id: number
  StoreShopID: number
  ShopName: string
  /** `Id` of the listing. */
  WareGoodsId: number
  WareGoodsName: string
  SpecificationsName: string
  GoodsName: string
  /** `DesId` of the variant. */
  GoodId: number
  CoverImage: Json<string> | null
  Price: number
  ActivityPrice: number
  Num: number
  GoodsType: number
  Isyufu: 'true' | 'false'
  Yufumoney: number
  Ishare: boolean
  ShareMoney: number
}

/** Where a shop's orders go to, or where a supplier's goods come back to. */
export interface MallAddress {
  Id: number
  name: string
  tel: string
  /** Province, city and district, joined by "-". */
  address: string
  /** The rest of the address. */
  address_xq: string
  /** Leading zeros count. */
  zipcode: string
  is_default: 0 | 1
}
export type MallAddressToSave = Omit<MallAddress, 'is_default'> & { is_default: '0' | '1' }

interface AddressBook {
  addresslist: { ask: void; answer: Envelope<{ data: MallAddress[] }> }
  save: { ask: MallAddressToSave; answer: Envelope<null> }
  Delete_address: { ask: { ID: number }; answer: Envelope<null> }
}

export interface MallEndpoints {
  'WareGoodsList/GetShopGoodList': { ask: MallGoodsQuery; answer: Envelope<PageRows<MallGoodsCard>> }
  'WareGoodsList/WareGetCompBrand': { ask: { tabclass: string }; answer: Envelope<{ Brand: string }[]> }
  'WareGoodsList/WaregetGooddata': { ask: { gId: number }; answer: Envelope<MallGoods> }
  /** `gId` is the supplier's company. The list has one entry. */
  'WareGoodsList/WareGetCompDetail': { ask: { gId: number }; answer: Envelope<MallSupplier[]> }

  'WareGwc/GetWareGwcList': { ask: void; answer: Envelope<MallCartLine[]> }
  /** `GoodId` is the `DesId` of the variant. */
  'WareGwc/Add': {
    ask: { WareGoodsId: number; SpecificationsName: string; GoodId: number; Num: number }
    answer: Envelope<null>
  }
  'WareGwc/Delete_Gwc': { ask: { ID: number }; answer: Envelope<null> }

  /** Where a shop's orders go to. */
  'WareAddress/addresslist': AddressBook['addresslist']
  'WareAddress/Add': AddressBook['save']
  'WareAddress/Update': AddressBook['save']
  'WareAddress/Delete_address': AddressBook['Delete_address']
  /** Where a supplier's goods come back to. */
  'WareBusiAddress/addresslist': AddressBook['addresslist']
  'WareBusiAddress/Add': AddressBook['save']
  'WareBusiAddress/Update': AddressBook['save']
  'WareBusiAddress/Delete_address': AddressBook['Delete_address']
  /** The one that a buyer sends goods back to. */
  'WareBusiAddress/getaddress': { ask: { wareShopID: number }; answer: Envelope<MallAddress> }
}
