import type { GoodsListQuery } from '../../../../contract'

/** What a list of goods is searched by; an empty text stands for all. */
interface GoodsFilters {
  /** Barcode, short code or a part of the name. */
  GoodsName: string
  GoodsClass: number | ''
  GoodsType: string
  /** Staff id of whoever entered the goods. */
  MasterID: number | ''
  /** Gifts ("0") or all others ("1"). */
  IsGift: string
}

export const noFilters: GoodsFilters = { GoodsName: '', GoodsClass: '', GoodsType: '', MasterID: '', IsGift: '' }

/** Newest first. What no filter sets goes along as the server expects it. */
export const askedGoods = (
  { GoodsName, GoodsClass, GoodsType, MasterID, IsGift }: GoodsFilters,
  page: number,
  rows: number
): GoodsListQuery => ({
  goodsInfo: {
    IsGift: IsGift || 0,
    GoodsName,
    GoodsClass: GoodsClass || 0,
    GoodsType: GoodsType || 0,
    Price: 0,
    MinDiscount: 0,
    MasterID: MasterID || 0
  },
  LogicPrice: -1,
  LogicMinDiscount: -1,
  FValue2: '',
  FValue3: '',
  Field1: null,
  Field2: null,
  Field3: null,
  page,
  rows,
  sort: 'Id',
  order: 'desc'
})
