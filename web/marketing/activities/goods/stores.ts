/*
 * Puts two sets of endpoints behind one interface, so that a page can work with either without
 * knowing the record's layout. Lists pass through reading, which turns stored records into Offers,
 * and sales through sold, which joins goods with their quantities. Listing, saving, cancelling and
 * removing hand on the whole envelope, so the caller has to look at its outcome; goods and sales
 * are unwrapped by resultOf and come as plain rows.
 */
import type { ActionResult, Ask, Envelope, GoodsItem, PageIndexRows } from '../../../../contract'
import { resultOf } from '../../../core/accepted'
import { post } from '../../../core/requests'
import { rowsOf } from '../../../shared/list/pageOf'
import { mallOffer, mallOfferToSave, shopOffer, shopOfferToSave, type Offer, type TypedOffer } from './offer'

export type SoldGoods = GoodsItem & { quantity: number }

/** The shop's activities or the mall's: the same page on other endpoints and another record. */
export interface OfferStore {
  /** The mall's can hold for all goods, and nobody chooses who takes part. */
  isMall: boolean
  list: (ask: Ask<'Activity/GetActivityListForGoods'>) => Promise<Envelope<PageIndexRows<Offer>>>
  save: (typed: TypedOffer, offer?: Offer) => Promise<Envelope<ActionResult | null>>
  cancel: (id: number) => Promise<Envelope<null>>
  remove: (id: number) => Promise<Envelope<ActionResult>>
  /** The goods of an activity, by their joined ids. */
  goods: (id: string) => Promise<GoodsItem[]>
  sales: (ask: Ask<'Activity/GetActivitySaleGoods'>) => Promise<SoldGoods[]>
}

/** The same page with its records read; a refusal as it came. */
async function reading<Stored>(request: Promise<Envelope<PageIndexRows<Stored>>>, read: (record: Stored) => Offer) {
  const answer = await request
  // The empty object keeps the destructuring from throwing where an answer has no result.
  const { data, recordcount } = (answer.result ?? {}) as PageIndexRows<Stored>
  // Records are translated just where there is a list of them, and the count goes along for
  // paging. Without a list the result is passed on untouched.
  const page = Array.isArray(data) ? { data: data.map(read), recordcount } : answer.result
  return { ...answer, result: page } as Envelope<PageIndexRows<Offer>>
}

async function sold(request: ReturnType<typeof post<'Activity/GetActivitySaleGoods'>>): Promise<SoldGoods[]> {
  const { dt, ds } = await resultOf(request)
  const sales = rowsOf(ds.ds2)
  // The goods lead: one without a row in ds2 gets quantity 0, and a sales row whose Id is not
  // among the goods is dropped. With several rows for an Id the first one counts.
  return rowsOf(dt).map(goods => ({ ...goods, quantity: sales.find(({ Id }) => Id === goods.Id)?.quantity ?? 0 }))
}

export const shopOffers: OfferStore = {
  isMall: false,
  list: ask => reading(post('Activity/GetActivityListForGoods', ask), shopOffer),
  save: (typed, offer) => post('Activity/SaveActivity', shopOfferToSave(typed, offer)),
  cancel: id => post('Activity/CancelActivity', { id }),
  remove: id => post('Activity/DelActivity', { id }),
  // The shop wraps its rows in data, while the mall's answer is the list itself; both end as the
  // same array.
  goods: async id => (await resultOf(post('Activity/GetActivityGoodsList', { id: String(id) }))).data,
  sales: ask => sold(post('Activity/GetActivitySaleGoods', ask))
}

export const mallOffers: OfferStore = {
  isMall: true,
  list: ask => reading(post('Activitymall/GetActivityListForGoodsmall', ask), mallOffer),
  save: (typed, offer) => post('Activitymall/SaveActivitymall', mallOfferToSave(typed, offer)),
  cancel: id => post('Activitymall/CancelActivitymall', { id }),
  remove: id => post('Activitymall/DelActivitymall', { id }),
  goods: id => resultOf(post('Activitymall/GetActivityGoodsListmall', { id: String(id) })),
  sales: ask => sold(post('Activitymall/GetActivitySaleGoodsmall', ask))
}
