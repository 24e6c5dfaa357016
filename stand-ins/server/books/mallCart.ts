import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { offerNow, offerOf, onSale, type Listing, type Offer } from './mallListings'

/** What a shop means to buy in the mall, oldest first. */
export const cartOf = kept(() => [] as { Id: number; listing: Listing; offer: Offer; quantity: number }[])

/** The same goods come to the line that they have already. */
export function putInCart({ shop, at }: Deed, listingId: number, goodsId: number, quantity: number) {
  const listing = onSale(listingId)
  const offer = offerOf(listing, goodsId)
  const cart = cartOf(shop)
  const known = cart.find(line => line.listing === listing && line.offer === offer)
  const total = (known?.quantity ?? 0) + quantity
  if (!Number.isInteger(quantity) || quantity < 1) refuse('商品数量不正确')
  if (total > offerNow(listing, offer, at).StockNum) refuse('库存不足')
  if (known) known.quantity = total
  else cart.push({ Id: nextId(), listing, offer, quantity })
}

export function deleteFromCart(shop: Shop, id: number) {
  const cart = cartOf(shop)
  cart.splice(0, cart.length, ...cart.filter(({ Id }) => Id !== Number(id)))
}

/** What was bought is wanted no more. */
export function dropFromCart(shop: Shop, listing: Listing, goodsId: number) {
  const line = cartOf(shop).find(line => line.listing === listing && line.offer.goods_id === goodsId)
  if (line) deleteFromCart(shop, line.Id)
}
