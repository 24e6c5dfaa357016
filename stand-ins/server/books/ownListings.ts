import type { Json, ListingTarget, ListingToSave, StoredPicture } from '../../../contract'
import { company, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { inStock, listings, type Listing } from './mallListings'
import { goodsOf } from './stock'

/** What suppliers do to their own listings, and what the mall decides about them. */

export const ownListings = (shop: Shop) => listings(shop).filter(listing => listing.shop === shop)

const ownListing = (shop: Shop, id: number | string) =>
  ownListings(shop).find(({ Id }) => Id === Number(id)) ?? refuse('商品不存在，请刷新')

/** Pictures of goods and of listings are kept by the same call; one number never stands for both. */
export const isListing = (id: number) => listings(company.shops[0]!).some(({ Id }) => Id === Number(id))

/** One that can be changed: neither on sale nor with those who review it. */
function atRest(shop: Shop, id: number | string) {
  const listing = ownListing(shop, id)
  return listing.State === 0 || listing.State === 2 ? listing : refuse(`${listing.GoodsName}需要先下架`)
}

const fresh = ({ shop, at }: Deed): Listing => ({
  Id: nextId(),
  shop,
  created: at,
  GoodsName: '',
  Class: '',
  GoodClass: '',
  Brand: '',
  State: 0,
  Sort: 0,
  Yongjin: 0,
  CoverImage: null,
  ImagesList: null,
  text: '',
  notes: '',
  from: {},
  offers: []
})

/** Makes a listing or changes it; false where goods that are new in it have run out. */
export function saveListing(deed: Deed, given: ListingToSave): boolean {
  const { shop } = deed
  const before = given.Id ? atRest(shop, given.Id) : undefined
  const GoodsName = given.GoodsName.trim()
  const [Sort, Yongjin, Yufumoney] = [given.Sort, given.Yongjin, given.Yufumoney].map(Number) as [
    number,
    number,
    number
  ]
  if (!GoodsName) refuse('请填写商品名称')
  if (!Number.isFinite(Sort)) refuse('排序必须是数字')
  if (!(Number.isInteger(Yongjin) && Yongjin >= 0 && Yongjin <= 100)) refuse('佣金比例不正确')
  if (!(Yufumoney >= 0)) refuse('预付款金额不正确')

  const gone = given.delId.split(',').filter(Boolean).map(Number)
  const kept = (before?.offers ?? []).filter(({ Id }) => !gone.includes(Id))
  const added = given.addId.map(({ DesId, GoodsNameCopy }) => ({
    Id: nextId(),
    goods_id: goodsOf(shop, DesId).Id,
    name: GoodsNameCopy.trim()
  }))
  const offers = [...kept, ...added]
  if (!offers.length) refuse('请添加规格参数')
  const names = offers.map(({ Id, name }) => given.upId.find(each => each.Id === Id)?.GoodsNameCopy.trim() ?? name)
  if (new Set(names).size < offers.length) refuse('规格名称不能相同')
  if (new Set(offers.map(({ goods_id }) => goods_id)).size < offers.length) refuse('已存在此商品')
  if (added.some(({ goods_id }) => inStock(shop, goods_id) < 1)) return false

  const { Class, GoodClass, Brand, Isyufu } = given
  const saved = { GoodsName, Class, GoodClass, Brand, Sort, Yongjin, Yufumoney: Isyufu ? Yufumoney : undefined, offers }
  // those that stay are the same ones: they may lie in carts
  for (const [place, offer] of offers.entries()) offer.name = names[place]!
  if (before) Object.assign(before, saved)
  else listings(shop).push({ ...fresh(deed), ...saved })
  return true
}

/** Hands listings in for review, or takes them off sale or out of the review: all of them, or none. */
export function moveListings(shop: Shop, ids: readonly string[], target: ListingTarget) {
  const moved = ids.map(id => ownListing(shop, id))
  for (const { GoodsName, State, offers, ImagesList } of target === 3 ? moved : []) {
    if (State === 1) refuse('已上架商品不能重新上架')
    if (!offers.length) refuse(`${GoodsName}未设置规格`)
    if (!(JSON.parse(ImagesList || '[]') as unknown[]).length) refuse(`${GoodsName}未设置图片`)
  }
  const offSale = ({ State }: Listing) => (State === 1 || State === 2 ? 2 : 0)
  for (const listing of moved) listing.State = target === 3 ? 3 : offSale(listing)
}

/** What the mall says to all that wait for it. */
export function decideListings(shop: Shop, isAccepted: boolean) {
  for (const listing of ownListings(shop)) if (listing.State === 3) listing.State = isAccepted ? 1 : 4
}

export function deleteListing(shop: Shop, id: number) {
  const all = listings(shop)
  all.splice(all.indexOf(atRest(shop, id)), 1)
}

export const keepListingPictures = (shop: Shop, id: number, list: Json<StoredPicture[]>) =>
  void (atRest(shop, id).ImagesList = list)

export const setListingCover = (shop: Shop, id: number, cover: Json<string>) =>
  void (atRest(shop, id).CoverImage = cover || null)

/** The description of a listing, or its notes on ordering. */
export type TextKind = 'text' | 'notes'

export const listingText = (shop: Shop, id: number, kind: TextKind) => {
  const { from, [kind]: html } = ownListing(shop, id)
  return { html, template: from[kind] }
}

export function saveListingText(shop: Shop, id: number, kind: TextKind, html: string, template: number | '') {
  const listing = atRest(shop, id)
  listing[kind] = html
  listing.from = { ...listing.from, [kind]: Number(template) || undefined }
}
