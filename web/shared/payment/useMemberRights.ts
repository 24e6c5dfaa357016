import { shallowRef } from 'vue'
import type { IssuedCoupon, PointsRules } from '../../../contract'
import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'
import { readCoupon } from './coupons'

/** The coupons and the points rules of the member who pays. Those of one member never serve another. */
export function useMemberRights() {
  /** Nothing as long as nobody knows: none would be told to the customer. */
  const coupons = shallowRef<IssuedCoupon[]>()
  const pointsRules = shallowRef<PointsRules>()
  let current = 0
  let loads = 0

  function load(MemID: number) {
    const mine = ++loads
    if (MemID !== current) {
      coupons.value = undefined
      pointsRules.value = undefined
    }
    current = MemID
    if (!MemID) return
    // both fill in when they arrive; without an answer the member pays without them
    void quietly(post('Coupon/GetUserCouponListById', { MemID })).then(answer => {
      if (mine === loads && answer) coupons.value = (answer.ds ?? []).map(readCoupon)
    })
    void quietly(post('SystemSetup/getUserCashSys', { MemID })).then(answer => {
      if (mine === loads && answer) pointsRules.value = answer
    })
  }

  return { coupons, pointsRules, load }
}
