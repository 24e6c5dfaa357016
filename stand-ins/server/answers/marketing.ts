import type { Ask, DiscountActivity, GiftActivity, MarketingEndpoints } from '../../../contract'
import { couponDefinitions } from '../books/coupons'
import { findGoods } from '../books/catalogue'
import { bestSellers } from '../books/goods'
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
import { done, Refusal, type Visit } from '../visit'
import type { Answers } from './index'
import { pageOf } from './paging'

const idsIn = (text: string) => text.split(',').filter(Boolean).map(Number)
const goodsIn = (shop: Shop, ids: string) => {
  const wanted = idsIn(ids)
  return stockroom(shop).goods.filter(({ Id }) => wanted.includes(Id))
}

/** Goods with what was sold of them. */
function sales({ value3, st, et }: Ask<'Activity/GetActivitySaleGoods'>, { shop }: Visit) {
  const ds2 = soldBetween(shop, idsIn(value3), st, et).filter(({ quantity }) => quantity)
  return done({ dt: goodsIn(shop, value3), ds: { ds: [{ Column1: ds2.length }], ds1: ds2.slice(0, 10), ds2 } })
}

/** Only the status tells whether it was deleted. */
function deleted(run: () => void) {
  try {
    run()
    return done({ status: 1 as const })
  } catch (problem) {
    if (!(problem instanceof Refusal)) throw problem
    return done({ status: 0 as const, msg: problem.message })
  }
}

const newestFirst = <Row>(rows: Row[]) => [...rows].reverse()

export const marketingAnswers: Answers<MarketingEndpoints> = {
  'Activity/GetActivityList': ({ State, ActType, ...ask }, { shop }) => {
    const found = activities(shop).filter(each => each.ActType === ActType && each.State === State)
    return done(pageOf(newestFirst(found as GiftActivity[]), ask))
  },
  'Activity/GetActivityListForGoods': ({ State, ...ask }, { shop, at }) => {
    const found = activities(shop).filter(each => each.ActType === 9 && statusOf(each, at) === State)
    return done(pageOf(newestFirst(found as DiscountActivity[]), ask))
  },
  'Activity/SaveActivity': (given, visit) => {
    saveActivity(visit, given)
    return done({ status: 1 as const })
  },
  'Activity/CancelActivity': ({ id }, { shop }) => done(cancelActivity(activities(shop), id)),
  'Activity/DelActivity': ({ id }, { shop, at }) => deleted(() => deleteActivity(activities(shop), id, at)),
  'Activity/GetActivityGoodsList': ({ id }, { shop }) => done({ data: goodsIn(shop, id) }),
  'Activity/GetActivitySaleGoods': sales,
  'Activity/GetActivityCoupon': ({ id }, { shop }) => {
    const ids = idsIn(id)
    return done({ data: couponDefinitions(shop).filter(({ Id }) => ids.includes(Id)) })
  },
  'MemLevel/GetMemberLevel': (_ask, { shop }) => done(levels(shop)),

  'Activitymall/GetActivityListForGoodsmall': ({ State, ...ask }, { shop, at }) =>
    done(pageOf(newestFirst(mallActivities(shop).filter(each => statusOf(each, at) === State)), ask)),
  'Activitymall/SaveActivitymall': (given, visit) => {
    saveMallActivity(visit, given)
    return done('')
  },
  'Activitymall/CancelActivitymall': ({ id }, { shop }) => done(cancelActivity(mallActivities(shop), id)),
  'Activitymall/DelActivitymall': ({ id }, { shop, at }) => deleted(() => deleteActivity(mallActivities(shop), id, at)),
  'Activitymall/GetActivityGoodsListmall': ({ id }, { shop }) => done(goodsIn(shop, id)),
  'Activitymall/GetActivitySaleGoodsmall': sales,

  'GoodsList/GetGoodsList': ({ CatelogId, searchKey, ...ask }, { shop }) => {
    const found = findGoods(shop, searchKey).filter(goods => CatelogId <= bestSellers.Id || goods.classId === CatelogId)
    if (CatelogId === bestSellers.Id) found.sort((one, other) => other.sold - one.sold)
    return done(pageOf(found, ask))
  }
}
