/*
 * Manages a shop's promotions, for its own desk and for the mall. The two kinds live in separate
 * lists with the same shape of work, so cancelling and deleting are built by functions that take
 * the list as an argument, and the sales figures use one function for both. Lists are filtered,
 * turned newest first and then cut into pages.
 */
import type { Ask, DiscountActivity, GiftActivity, MarketingEndpoints } from '../../../contract'
import { couponDefinitions } from '../books/coupons'
import { findGoods, ofClass } from '../books/catalogue'
import { levels } from '../books/levels'
import {
  activities,
  cancelActivity,
  deleteActivity,
  mallActivities,
  saveActivity,
  saveMallActivity,
  soldBetween,
  statusOf
} from '../books/marketing'
import { stockroom } from '../books/stock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { done, nested, type Visit } from '../visit'
import type { Answers } from './types'
import { pageOf } from './paging'

/**
 * Empty pieces are dropped before the conversion, since Number would turn them into 0: '3,,7'
 * gives 3 and 7.
 */
export const idsIn = (text: string) => text.split(',').filter(Boolean).map(Number)
const goodsIn = (shop: Shop, ids: string) => {
  const wanted = idsIn(ids)
  // The goods come in the order of the stockroom, not of the ids, and ids without goods there are
  // left out.
  return stockroom(shop).goods.filter(({ Id }) => wanted.includes(Id))
}

/** Goods with what was sold of them. */
function sales({ value3, st, et }: Ask<'Activity/GetActivitySaleGoods'>, visit: Visit) {
  const { shop } = needs(visit, '活动管理')
  // Goods with a quantity of 0 are dropped here, yet they still appear in dt, which lists all the
  // goods asked for.
  const ds2 = soldBetween(shop, idsIn(value3), st, et).filter(({ quantity }) => quantity)
  // With 12 goods sold, Column1 is 12, ds1 holds the first 10 and ds2 all 12.
  return done({ dt: goodsIn(shop, value3), ds: { ds: [{ Column1: ds2.length }], ds1: ds2.slice(0, 10), ds2 } })
}

type List = typeof activities | typeof mallActivities

/**
 * Takes the function that fetches a list, not the list itself, because the shop is known only once
 * a visit comes.
 */
const cancelled =
  (list: List) =>
  ({ id }: { id: number }, visit: Visit) => {
    needs(visit, '取消活动')
    return done(cancelActivity(list(visit.shop), id))
  }

const deleted =
  (list: List) =>
  ({ id }: { id: number }, visit: Visit) => {
    // Deleting asks for the same right as editing.
    needs(visit, '编辑活动')
    // The deletion is handed over as a function, so it runs inside nested and not before it.
    return nested(() => deleteActivity(list(visit.shop), id, visit.at))
  }

/**
 * Copies before reversing, because reverse would otherwise turn round the array it was given.
 */
const newestFirst = <Row>(rows: Row[]) => [...rows].reverse()

export const marketingAnswers: Answers<MarketingEndpoints> = {
  'Activity/GetActivityList': ({ State, ActType, ...ask }, visit) => {
    const { shop } = needs(visit, '活动管理')
    // Compares the State stored with the activity, unlike the discount list below, which works it
    // out from the time of the visit.
    const found = activities(shop).filter(each => each.ActType === ActType && each.State === State)
    return done(pageOf(newestFirst(found as GiftActivity[]), ask))
  },
  'Activity/GetActivityListForGoods': ({ State, ...ask }, visit) => {
    const { shop, at } = needs(visit, '商品优惠活动')
    // Only activities with ActType 9 belong here. An activity can thus move to another State as
    // time passes, without being saved.
    const found = activities(shop).filter(each => each.ActType === 9 && statusOf(each, at) === State)
    return done(pageOf(newestFirst(found as DiscountActivity[]), ask))
  },
  'Activity/SaveActivity': (given, visit) => {
    // The right follows the Id: filled for an edit, empty for a new activity.
    needs(visit, given.Id ? '编辑活动' : '新增活动')
    saveActivity(visit, given)
    return done({ status: 1 as const })
  },
  'Activity/CancelActivity': cancelled(activities),
  'Activity/DelActivity': deleted(activities),
  'Activity/GetActivityGoodsList': ({ id }, visit) => {
    const { shop } = needs(visit, '活动管理')
    return done({ data: goodsIn(shop, id) })
  },
  'Activity/GetActivitySaleGoods': sales,
  'Activity/GetActivityCoupon': ({ id }, visit) => {
    const { shop } = needs(visit, '活动管理')
    const ids = idsIn(id)
    return done({ data: couponDefinitions(shop).filter(({ Id }) => ids.includes(Id)) })
  },
  'MemLevel/GetMemberLevel': (_ask, visit) => {
    const { shop } = needs(visit, '活动管理')
    return done(levels(shop))
  },

  'Activitymall/GetActivityListForGoodsmall': ({ State, ...ask }, visit) => {
    const { shop, at } = needs(visit, '商品优惠活动')
    // No ActType is tested, as this list holds mall activities alone.
    return done(pageOf(newestFirst(mallActivities(shop).filter(each => statusOf(each, at) === State)), ask))
  },
  'Activitymall/SaveActivitymall': (given, visit) => {
    needs(visit, given.Id ? '编辑活动' : '新增活动')
    saveMallActivity(visit, given)
    return done(null)
  },
  'Activitymall/CancelActivitymall': cancelled(mallActivities),
  'Activitymall/DelActivitymall': deleted(mallActivities),
  'Activitymall/GetActivityGoodsListmall': ({ id }, visit) => {
    const { shop } = needs(visit, '商品优惠活动')
    return done(goodsIn(shop, id))
  },
  'Activitymall/GetActivitySaleGoodsmall': sales,

  'GoodsList/GetGoodsList': ({ CatelogId, searchKey, ...ask }, visit) => {
    const { shop } = needs(visit, '营业', '库存', '查看库存统计', '营销')
    // Search comes first, then the class, and paging last, so the pages count only goods that
    // match both.
    return done(pageOf(ofClass(findGoods(shop, searchKey), CatelogId), ask))
  }
}
