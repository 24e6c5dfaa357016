/*
 * Serves the buyer's side of the mall: searching goods, reading a listing or a supplier, filling
 * the cart and keeping addresses. Searches start from forSale, narrow the listings and turn them
 * into cards; the detail page and the cart take their prices from the same offerNow, asked for the
 * moment of the visit. Address functions are shared by buyers and suppliers, as each works on the
 * shop that asks.
 */
import type { MallAddressToSave, MallEndpoints, MallGoodsCard, MallGoodsQuery, MallSpec } from '../../../contract'
import { addressesOf, deleteAddress, saveAddress, usualAddress } from '../books/mallAddresses'
import { cartOf, deleteFromCart, putInCart } from '../books/mallCart'
import { htmlText, isInCategory, listings, offerNow, onSale, profileOf, type Listing } from '../books/mallListings'
import { suppliers } from '../books/suppliers'
import { company, type Shop } from '../company'
import { needs } from '../rights'
import { done, refuse, type Visit } from '../visit'
import { pageOf } from './paging'
import type { Answers } from './types'

/** Some fields carry a yes or a no as text. */
export const flag = (isOn: boolean) => (isOn ? 'true' : 'false') as 'true' | 'false'

/**
 * Spreads what offerNow gives and adds the ids. It also carries sold and GoodsType, which callers
 * use for sums or headings and drop where the contract has no place for them.
 */
const specs = (listing: Listing, at: Date): (MallSpec & { sold: number; GoodsType: number })[] =>
  listing.offers.map(offer => ({
    ...offerNow(listing, offer, at),
    Id: offer.goods_id,
    DesId: offer.goods_id,
    SouId: listing.Id,
    GoodsNameCopy: offer.name,
    Ishare: offer.ShareMoney !== undefined,
    ShareMoney: offer.ShareMoney ?? 0
  }))

function card(listing: Listing, at: Date): MallGoodsCard {
  const all = specs(listing, at)
  // The first offer stands for the whole listing in price and sharing. The cast promises that
  // there is one, which holds because found passes only listings from forSale.
  const [{ DesId, Price, ActivityPrice, Ishare }] = all as [(typeof all)[number]]
  const { shop } = listing
  // A shop whose listings are for sale must have a profile, and an entry in suppliers as well;
  // without them this throws.
  const { province, city } = profileOf(shop)!
  return {
    Id: listing.Id,
    DesId,
    CompID: suppliers[shop.id]!.CompID,
    ShopID: shop.id,
    WareGoodsName: listing.GoodsName,
    CoverImage: listing.CoverImage,
    Price,
    ActivityPrice,
    SaleNum: all.reduce((sum, { sold }) => sum + sold, 0),
    Ishare,
    ShopName: shop.name,
    ShopProvince: province,
    ShopCity: city
  }
}

/**
 * A listing needs state 1 and at least one offer. Dropping the second condition would break card,
 * which reads the first offer.
 */
const forSale = (shop: Shop) => listings(shop).filter(({ State, offers }) => State === 1 && offers.length)

/** What buyers search, in the order that they ask for. */
function found(ask: MallGoodsQuery, { shop, at }: Visit) {
  // The defaults apply only to fields that are missing. The other criteria are skipped when empty,
  // so a bare request finds everything for sale.
  const { GoodsName = '', GoodClass, Class, Brand, ShopID, sort = 'Sort', order } = ask
  const wanted = forSale(shop)
    .filter(listing => isInCategory(listing, Class))
    .filter(listing => !GoodClass || listing.GoodClass === GoodClass)
    .filter(listing => !Brand || listing.Brand === Brand)
    .filter(listing => !ShopID || listing.shop.id === Number(ShopID))
    .filter(listing => listing.GoodsName.includes(GoodsName.trim()))
  // Sort is added to the card only so that rows can be ordered by it; it is taken off again at the
  // end.
  const sorted = wanted.map(listing => ({ ...card(listing, at), Sort: listing.Sort }))
  const way = order === 'desc' ? -1 : 1
  // Equal rows fall back to the lower Id in both directions, since way does not touch that part.
  // Two goods at price 30 with Ids 4 and 7 come as 4, 7 even under 'desc', which keeps pages
  // stable.
  return sorted
    .sort((one, other) => way * (one[sort] - other[sort]) || one.Id - other.Id)
    .map(({ Sort: _sort, ...row }) => row)
}

/**
 * Evens out what the forms send: '1' and 1 become 1, while '0', 0 or nothing become 0. A missing
 * zipcode turns into empty text.
 */
const given = ({ is_default, ...address }: MallAddressToSave) => ({
  ...address,
  zipcode: String(address.zipcode ?? ''),
  is_default: Number(is_default) ? (1 as const) : (0 as const)
})

/** Both sides keep their addresses in the same way. */
const addressBook = {
  addresslist: (_ask: void, visit: Visit) => done({ data: addressesOf(needs(visit, '库存').shop) }),
  save: (ask: MallAddressToSave, visit: Visit) => done(saveAddress(needs(visit, '库存').shop, given(ask))),
  Delete_address: ({ ID }: { ID: number }, visit: Visit) => done(deleteAddress(needs(visit, '库存').shop, ID))
}
/**
 * Id is set after the spread, so it overrides any id that was sent and the address is saved under
 * Id 0.
 */
const add = (ask: MallAddressToSave, visit: Visit) => addressBook.save({ ...ask, Id: 0 }, visit)

export const mallAnswers: Answers<MallEndpoints> = {
  'WareGoodsList/GetShopGoodList': (ask, visit) => done(pageOf(found(ask, needs(visit, '库存')), { page: ask.page })),
  'WareGoodsList/WareGetCompBrand': ({ tabclass }, visit) => {
    const { shop } = needs(visit, '库存')
    const brands = forSale(shop)
      .filter(listing => isInCategory(listing, tabclass))
      .map(({ Brand }) => Brand)
    // The Set keeps each brand once, in the order in which the listings first show it.
    return done([...new Set(brands)].map(Brand => ({ Brand })))
  },
  'WareGoodsList/WaregetGooddata': ({ gId }, visit) => {
    const { at } = needs(visit, '库存')
    // Looked up by id alone, without the asking shop; the profile below is that of the shop that
    // owns the listing.
    const listing = onSale(gId)
    const all = specs(listing, at)
    // The heading shows the first offer, so this relies on the listing having at least one. The
    // full set follows in Containgood.
    const [{ GoodsType, Price, ActivityPrice, StockNum }] = all as [(typeof all)[number]]
    const { province, city } = profileOf(listing.shop)!
    return done({
      Id: listing.Id,
      GoodsName: listing.GoodsName,
      GoodsType,
      Address: province + city,
      Price,
      ActivityPrice,
      StockNum,
      Isyufu: flag(listing.Yufumoney !== undefined),
      Yufumoney: listing.Yufumoney ?? 0,
      CoverImage: listing.CoverImage,
      ImagesList: listing.ImagesList,
      Template: htmlText(listing.text),
      Template_copy: htmlText(listing.notes),
      Containgood: all.map(({ sold: _sold, GoodsType: _type, ...spec }) => spec)
    })
  },
  'WareGoodsList/WareGetCompDetail': ({ gId }, visit) => {
    needs(visit, '库存')
    // gId is the CompID from the suppliers table, not a shop id. The table is keyed by shop id,
    // and shops without an entry are passed over.
    const shop = company.shops.find(({ id }) => suppliers[id]?.CompID === Number(gId)) ?? refuse('店铺不存在')
    // Province and city are taken out only to keep them from the answer. Logo and categories leave
    // the profile as lists and go out as JSON text.
    const { logo, categories, province: _province, city: _city, ...profile } = profileOf(shop)!
    return done([{ ...profile, Logo: JSON.stringify(logo), Classify: JSON.stringify(categories) }])
  },

  'WareGwc/GetWareGwcList': (_ask, visit) => {
    const { shop, at } = needs(visit, '库存')
    return done(
      cartOf(shop).map(({ Id, listing, offer, quantity }) => {
        // The cart supplies listing, offer and quantity; name and price are asked for anew, so a
        // cart can show another price than when it was filled.
        const { GoodsName, GoodsType, Price, ActivityPrice } = offerNow(listing, offer, at)
        return {
          Id,
          StoreShopID: listing.shop.id,
          ShopName: listing.shop.name,
          WareGoodsId: listing.Id,
          WareGoodsName: listing.GoodsName,
          SpecificationsName: offer.name,
          GoodsName,
          GoodId: offer.goods_id,
          CoverImage: listing.CoverImage,
          Price,
          ActivityPrice,
          Num: quantity,
          GoodsType,
          Isyufu: flag(listing.Yufumoney !== undefined),
          Yufumoney: listing.Yufumoney ?? 0,
          Ishare: offer.ShareMoney !== undefined,
          ShareMoney: offer.ShareMoney ?? 0
        }
      })
    )
  },
  'WareGwc/Add': ({ WareGoodsId, GoodId, Num }, visit) =>
    done(putInCart(needs(visit, '库存'), WareGoodsId, GoodId, Number(Num))),
  'WareGwc/Delete_Gwc': ({ ID }, visit) => done(deleteFromCart(needs(visit, '库存').shop, ID)),

  'WareAddress/addresslist': addressBook.addresslist,
  'WareAddress/Add': add,
  'WareAddress/Update': addressBook.save,
  'WareAddress/Delete_address': addressBook.Delete_address,
  'WareBusiAddress/addresslist': addressBook.addresslist,
  'WareBusiAddress/Add': add,
  'WareBusiAddress/Update': addressBook.save,
  'WareBusiAddress/Delete_address': addressBook.Delete_address,
  'WareBusiAddress/getaddress': ({ wareShopID }, visit) => {
    needs(visit, '库存')
    // Only shops with a warehouse qualify, so the id of an ordinary shop ends in the refusal
    // below.
    const shop = company.shops.find(({ id, warehouse }) => warehouse && id === Number(wareShopID))
    return done(usualAddress(shop ?? refuse('店铺不存在')))
  }
}
