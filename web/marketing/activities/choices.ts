import type { GivableCoupon } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { jsonText } from '../../core/json'
import { post, RequestFailure } from '../../core/requests'
import { session } from '../../core/session'

/** The coupons that activities can give. They are asked for once in a login, or until there are some. */
export async function couponChoices(): Promise<GivableCoupon[]> {
  const kept = jsonText<GivableCoupon[]>(session.get('couplist'), [])
  if (kept.length) return kept
  const { data } = await resultOf(post('BusinessAdjust/CouponSelectList'))
  if (!Array.isArray(data)) throw new RequestFailure(200, { message: '优惠券没有加载出来' })
  session.set('couplist', JSON.stringify(data))
  return data
}
