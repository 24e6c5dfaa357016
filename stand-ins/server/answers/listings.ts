/*
 * Serves a supplier's own side of the mall: its listings, their texts, its templates and its shop
 * profile. Requests pass through sellerOf, which yields the supplier's shop, and then work on the
 * books of that shop alone. Rich text travels as JSON text inside the request and the answer, so
 * it is parsed on the way in and encoded on the way out. A few paths reuse the catalogue's answers
 * unchanged.
 */
import type {
  Ask,
  ListingsEndpoints,
  ListingsQuery,
  ListingSpec,
  MallListing,
  PageRowsQuery,
  StoredPicture
} from '../../../contract'
import { offerNow, profileOf, type Listing } from '../books/mallListings'
import { deleteTemplate, saveTemplate, templates } from '../books/mallTemplates'
import {
  deleteListing,
  listingText,
  moveListings,
  ownListings,
  saveListingText,
  setListingCover,
  type TextKind
} from '../books/ownListings'
import { goodsOf } from '../books/stock'
import { timeText } from '../clock'
import { needs } from '../rights'
import { done, refuse, type Visit } from '../visit'
import { catalogueAnswers } from './catalogue'
import { flag } from './mall'
import { pageOf } from './paging'
import type { Answers } from './types'

/** The supplier that asks. */
function sellerOf(visit: Visit) {
  const { shop } = needs(visit, '库存')
  // The stock right alone is not enough: a shop without a warehouse is refused too. Handlers that
  // take their shop from here therefore need no check of their own.
  return shop.warehouse ? shop : refuse('没有权限')
}

/**
 * One row for each offer of a listing. Id and DesId both carry the goods id, while the offer's own
 * id is in UnionId; mixing them up would address the wrong record.
 */
const specs = (listing: Listing, at: Date): ListingSpec[] =>
  listing.offers.map(offer => {
    // Name, price and stock are worked out for the moment of the visit, whereas GoodsNameCopy
    // keeps the name stored with the offer.
    const { GoodsName, Price, StockNum } = offerNow(listing, offer, at)
    return {
      Id: offer.goods_id,
      UnionId: offer.Id,
      SouId: listing.Id,
      DesId: offer.goods_id,
      GoodsName,
      GoodsNameCopy: offer.name,
      Price,
      XPrice: goodsOf(listing.shop, offer.goods_id).XPrice,
      StockNum
    }
  })

/** The supplier's listings that its pages ask for, the newest first. */
export function askedListings({ Field1, FValue1, GoodsName }: ListingsQuery, visit: Visit): MallListing[] {
  // The state counts only when Field1 is 'State': then FValue1 '1' keeps listings of state 1, and
  // with another Field1 all states pass. A blank name matches everything.
  const found = ownListings(sellerOf(visit))
    .filter(({ State }) => Field1 !== 'State' || State === Number(FValue1))
    .filter(listing => listing.GoodsName.includes(GoodsName.trim()))
  // Sorting in place is harmless to the book here, because the filters above have already made a
  // new array.
  return found
    .sort((one, other) => other.Id - one.Id)
    .map(listing => ({
      Id: listing.Id,
      GoodsName: listing.GoodsName,
      Class: listing.Class,
      GoodClass: listing.GoodClass,
      Brand: listing.Brand,
      State: listing.State,
      CreateTime: timeText(listing.created),
      CoverImage: listing.CoverImage,
      ImagesList: listing.ImagesList,
      Containgood: specs(listing, visit.at)
    }))
}

/** HTML that came as JSON text. */
function sentHtml(text: string) {
  try {
    // Parsing alone does not suffice: 12 is valid JSON but no string, so it falls through to the
    // refusal, as does text that fails to parse. Only a quoted JSON string comes back as HTML.
    const html: unknown = JSON.parse(text)
    if (typeof html === 'string') return html
  } catch {
    // refused below
  }
  // Stands outside the try, so that the catch above cannot swallow the refusal.
  return refuse('内容格式不正确')
}

/** Both kinds of templates are kept in the same way. */
const templateBook = (kind: TextKind) => ({
  all: (_ask: void, visit: Visit) => done(templates(sellerOf(visit))[kind]),
  list: ({ searchKey, ...ask }: PageRowsQuery & { searchKey: string }, visit: Visit) => {
    // Searches by a part of the name, with the blanks around the search text cut off.
    const found = templates(sellerOf(visit))[kind].filter(({ TempName }) => TempName.includes(searchKey.trim()))
    // Reversed before paging, so the first page shows the templates at the end of the book.
    // toReversed works on a copy.
    return done(pageOf(found.toReversed(), ask))
  },
  save: (ask: Ask<'WareTemplate/WareSaveTemplate'>, visit: Visit) => {
    // The sent html is replaced by its parsed form; malformed text is refused before saveTemplate
    // is called.
    saveTemplate(sellerOf(visit), kind, { ...ask, html: sentHtml(ask.html) })
    return done(1)
  },
  remove: ({ Id }: { Id: number }, visit: Visit) => done(deleteTemplate(sellerOf(visit), kind, Id) ? 1 : 0)
})
/**
 * The two books differ only in the kind bound here, and the endpoints below pick their functions
 * from them.
 */
const [texts, notes] = [templateBook('text'), templateBook('notes')]

const ownProfile = (visit: Visit) => profileOf(sellerOf(visit)) ?? refuse('店铺不存在')

export const listingsAnswers: Answers<ListingsEndpoints> = {
  'WareGoodsList/GetWareGood': ({ gId }, visit) => {
    const listing = ownListings(sellerOf(visit)).find(({ Id }) => Id === Number(gId)) ?? refuse('商品不存在，请刷新')
    return done({
      Yongjin: listing.Yongjin,
      Isyufu: flag(listing.Yufumoney !== undefined),
      Sort: listing.Sort,
      Yufumoney: listing.Yufumoney ?? 0,
      Containgood: specs(listing, visit.at),
      ImagesList: listing.ImagesList
    })
  },
  'WareGoodsList/WarShangjia': ({ ID, state }, visit) => {
    // ID may be one number or several joined by commas: 12 becomes ['12'] and '12,15' becomes
    // ['12', '15']. The ids go on as text.
    moveListings(sellerOf(visit), String(ID).split(','), state)
    return done(1)
  },
  'WareGoodsList/DelWareGood': ({ gId }, visit) => {
    deleteListing(sellerOf(visit), gId)
    return done(1)
  },
  'GoodsList/GetGoodsListForMall': catalogueAnswers['GoodsList/GetGoodsListForType'],
  'GoodsList/UpdateCoverImage': ({ Id, keys }, visit) => {
    setListingCover(sellerOf(visit), Id, keys)
    return done('1')
  },

  'WareGoodsList/GetGoodTemplate': ({ ispei, gId }, visit) => {
    const { html, template } = listingText(sellerOf(visit), gId, ispei ? 'notes' : 'text')
    // A listing without such a text answers with an empty list instead of a row with empty fields.
    if (!html) return done([])
    // Text written without a template gets an empty id. The html is encoded as JSON, the form that
    // sentHtml expects when it is saved again.
    const [id, text] = [template ?? ('' as const), JSON.stringify(html)]
    return done([ispei ? { Templateid_copy: id, Template_copy: text } : { Templateid: id, Template: text }])
  },
  'WareGoodsList/WareSaveEidtTemplate': ({ Id, Templateid, Template }, visit) => {
    saveListingText(sellerOf(visit), Id, 'text', sentHtml(Template), Templateid)
    return done(1)
  },
  'WareGoodsList/WareSaveEidtTemplate_copy': ({ Id, Templateid_copy, Template_copy }, visit) => {
    saveListingText(sellerOf(visit), Id, 'notes', sentHtml(Template_copy), Templateid_copy)
    return done(1)
  },

  'WareTemplate/WareGetTemplate': texts.all,
  'WareTemplate/WareGetTemplateList': texts.list,
  'WareTemplate/WareSaveTemplate': texts.save,
  'WareTemplate/WareDelTemplate': texts.remove,
  'WareTemplateShouhuo/WareGetTemplate': notes.all,
  'WareTemplateShouhuo/WareGetTemplateList': notes.list,
  'WareTemplateShouhuo/WareSaveTemplate': notes.save,
  'WareTemplateShouhuo/WareDelTemplate': notes.remove,

  'Warehouse/GetCompList': (_ask, visit) => {
    const { CompName, Title, Introduction, Detailed, logo } = ownProfile(visit)
    // The logo pictures go out as JSON text, the form in which SaveCompListLogo takes them; no
    // pictures give null, not an empty list.
    return done([{ CompName, Title, Introduction, Detailed, Logo: logo.length ? JSON.stringify(logo) : null }])
  },
  'Warehouse/SaveCompList': ({ CompName, Title, Introduction, Detailed }, visit) =>
    done(void Object.assign(ownProfile(visit), { CompName, Title, Introduction, Detailed })),
  'Warehouse/SaveCompListLogo': ({ Logo }, visit) =>
    done(void (ownProfile(visit).logo = JSON.parse(Logo) as StoredPicture[])),
  'WareGoodsList/getQiniuToken': catalogueAnswers['GoodsList/getQiniuToken'],
  'WareGoodsList/delQiniufile': catalogueAnswers['GoodsList/delQiniufile']
}
