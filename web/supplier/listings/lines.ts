import type { Envelope, ListingsQuery, ListingTarget, MallListing, PageRows } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { inForm } from '../../core/inForm'
import { picturesIn } from '../../shared/goods/pictures/album'
import { post } from '../../core/requests'
import type { Codes, Column } from '../../shared/list/columns'
import { inRows } from '../../shared/list/inRows'

/** A listing has a line for each variant, and one without any has one as well: it could not be mended else. */
export interface ListingLine extends Pick<
  MallListing,
  'Id' | 'GoodsName' | 'CreateTime' | 'GoodClass' | 'CoverImage' | 'State'
> {
  /** Of all lines on all pages. */
  key: string
  listing: MallListing
  spec?: string
  Price?: number
  XPrice?: number
  StockNum?: number
  sold?: never
}

const linesOf = (listing: MallListing): ListingLine[] => {
  const { Id, GoodsName, CreateTime, GoodClass, CoverImage, State, Containgood } = listing
  const shared = { Id, GoodsName, CreateTime, GoodClass, CoverImage, State, listing }
  if (!Containgood?.length) return [{ ...shared, key: `${Id}-0` }]
  return Containgood.map(({ GoodsName: spec, Price, XPrice, StockNum }, index) => ({
    ...shared,
    key: `${Id}-${index}`,
    spec,
    Price,
    XPrice,
    StockNum
  }))
}

// the warehouse's goods are listed under the same name, by another body
export const askListings = (ask: ListingsQuery) =>
  inRows(post('WareGoodsList/WareGetList', ask) as Promise<Envelope<PageRows<MallListing>>>, listing =>
    inForm(listing, { Id: 0, State: 0 })
  )

/** A listing as its list holds it now, whatever it is called; nothing when it is gone. */
export async function listingNow(Id: number) {
  for (let page = 1, read = 0; ; page++) {
    const { rows, total } = await resultOf(askListings({ page, rows: 100, Field1: null, GoodsName: '' }))
    const found = rows?.find(listing => listing.Id === Id)
    read += rows?.length ?? 0
    if (found || !rows?.length || read >= total) return found
  }
}

/** A page of listings, line by line; `total` counts the listings. */
export const listingLines = (ask: ListingsQuery) => inRows(askListings(ask), linesOf)

const states: Codes<number> = [
  [0, '未上架', 'info'],
  [1, '已上架', 'ok'],
  [2, '已下架'],
  [3, '审核中', 'warn'],
  [4, '审核未通过', 'danger']
]
const shared = true

/** The columns that both lists have, from the cover on. `listing` draws what can be done with it. */
const common: Column<ListingLine>[] = [
  { field: 'CoverImage', label: '封面图片', width: 72, shared },
  { field: 'State', label: '状态', form: states, shared },
  { field: 'listing', label: '操作', width: 136, shared },
  { field: 'spec', label: '规格名称', width: 136 },
  { field: 'Price', label: '售价', form: 'count' },
  { field: 'XPrice', label: '成本价', form: 'cost' },
  { field: 'StockNum', label: '库存', form: 'count' }
]

export const listingColumns: Column<ListingLine>[] = [
  { field: 'GoodsName', label: '商品名称', width: 144, shared },
  { field: 'CreateTime', label: '上架时间', form: 'time' },
  { field: 'GoodClass', label: '商品类别', shared },
  ...common.slice(0, -1),
  { field: 'sold', label: '销量', form: 'count', value: () => 0 },
  ...common.slice(-1)
]

export const reviewColumns: Column<ListingLine>[] = [
  { field: 'GoodsName', label: '商品商品', width: 144, shared },
  { field: 'GoodClass', label: '类别', shared },
  ...common
]

/** Why these listings can't be handed in (3) or taken down (0); only those that are shown are known. */
export function moveFault(ids: readonly number[], listings: readonly MallListing[], target: ListingTarget) {
  const wanted = ids.flatMap(id => listings.find(({ Id }) => Id === id) ?? [])
  if (target === 0) return wanted.some(({ State }) => State === 0) ? '已下架商品不能重新下架' : undefined
  for (const { GoodsName, State, Containgood, ImagesList } of wanted) {
    if (State === 1) return '已上架商品不能重新上架'
    if (!Containgood?.length) return `${GoodsName}未设置规格`
    if (!picturesIn(ImagesList).length) return `${GoodsName}未设置图片`
  }
}
