import type { Json, MallCartLine, MallGoods, MallOrderLine, MallSpec } from '../../../contract'
import { isYes } from '../../core/inForm'
import { textOf } from '../../shared/list/columns'

/** A variant that is to be bought, with what is typed about it. */
export interface Wanted {
  /** Tells the lines of one purchase apart. */
  key: number
  /** Listing and variant, as a purchase names them. */
  gid: number
  SGoodsId: number
  SName: string
  /** The name of the listing, and what stands under "规格". */
  name: string
  spec: string
  CoverImage: Json<string> | null
  GoodsType?: number
  shopprice: number
  /** What a unit costs. */
  price: number
  count: number
  /** None: nobody knows how many there are. With `most` the plus stops there. */
  stock?: number
  most?: number
  /** What of a unit is paid at first; none: it can't be prepaid. */
  prepay?: number
  /** What the supplier gets for a sold unit; none: it can't be had on shared terms. */
  share?: number
  memo: string
}

/** How it is bought: paid at once, paid in part, or left to the supplier until it is sold. */
export type Terms = 'full' | 'prepaid' | 'shared'

/** A price that the server leaves out is none at all: it is no 0, for which anybody could buy. */
const priceOf = (told: unknown) => parseFloat(String(told))

/** An amount of money; nothing behind its sign where no price is known. */
export const yuan = (amount: number) => `￥${textOf('count', amount)}`

/** A variant of a listing, so many times. */
export const wantedOf = (goods: MallGoods, spec: MallSpec, count = 1): Wanted => ({
  key: spec.Id,
  gid: goods.Id,
  SGoodsId: spec.DesId,
  SName: spec.GoodsNameCopy,
  name: goods.GoodsName,
  spec: spec.GoodsNameCopy,
  CoverImage: goods.CoverImage,
  GoodsType: goods.GoodsType,
  shopprice: Number(spec.Price),
  price: priceOf(spec.ActivityPrice),
  count,
  stock: Number(spec.StockNum),
  prepay: isYes(goods.Isyufu) ? Number(goods.Yufumoney) : undefined,
  share: isYes(spec.Ishare) ? Number(spec.ShareMoney) : undefined,
  memo: ''
})

export const wantedInCart = (line: MallCartLine): Wanted => ({
  key: line.Id,
  gid: line.WareGoodsId,
  SGoodsId: line.GoodId,
  SName: line.SpecificationsName,
  name: line.WareGoodsName,
  spec: line.GoodsName,
  CoverImage: line.CoverImage,
  GoodsType: line.GoodsType,
  shopprice: Number(line.Price),
  price: priceOf(line.ActivityPrice),
  count: Number(line.Num),
  prepay: isYes(line.Isyufu) ? Number(line.Yufumoney) : undefined,
  share: isYes(line.Ishare) ? Number(line.ShareMoney) : undefined,
  memo: ''
})

/** The whole number that a text begins with, and 1 at least. */
export const typedCount = (text: string | number) => Math.max(1, Number.parseInt(String(text), 10) || 1)

/** What lines cost and how many pieces they are; of a prepaid purchase also what is due now. Nothing is rounded. */
export function sumsOf(lines: readonly Pick<Wanted, 'count' | 'price' | 'prepay'>[]) {
  const sum = (of: (line: (typeof lines)[number]) => number) => lines.reduce((total, line) => total + of(line), 0)
  return {
    total: sum(({ count, price }) => count * price),
    pieces: sum(({ count }) => count),
    // goods may have become cheaper than their prepayment
    prepaid: sum(({ count, price, prepay = price }) => count * Math.min(price, prepay))
  }
}

/** The terms that lines can be bought on: shared ones are for all of them, a prepayment is for those that allow it. */
export const mayBe = (lines: readonly Pick<Wanted, 'prepay' | 'share'>[], terms: Terms) =>
  terms === 'full' ||
  (terms === 'shared'
    ? lines.length > 0 && lines.every(({ share }) => share !== undefined)
    : lines.some(({ prepay }) => prepay !== undefined))

export const orderLine = (line: Wanted, terms: Terms): MallOrderLine => ({
  discountprice: line.price,
  buycount: line.count,
  shopprice: line.shopprice,
  gid: line.gid,
  SName: line.SName,
  SGoodsId: line.SGoodsId,
  GoodsType: line.GoodsType,
  memo: line.memo.trim() || undefined,
  Isyufu: terms === 'prepaid' && line.prepay !== undefined ? 'true' : 'false',
  yufuprice: line.prepay ?? 0,
  Ishare: terms === 'shared',
  ShareMoney: terms === 'shared' ? (line.share ?? 0) : 0
})
