import { computed, ref, shallowRef, type ShallowRef } from 'vue'
import type { IssuedCoupon, PointsRules } from '../../../contract'
import { quietly, understood } from '../../core/accepted'
import { covered } from '../../core/covered'
import { post } from '../../core/requests'
import { readCoupon } from './coupons'

const askCoupons = (MemID: number) => post('Coupon/GetUserCouponListById', { MemID })
const askRules = (MemID: number) => post('SystemSetup/getUserCashSys', { MemID })
const couponsIn = ({ ds }: { ds?: IssuedCoupon[] | null }) => (ds ?? []).map(readCoupon)

/** The coupons and the points rules of the member who pays. Those of one member never serve another. */
export function useMemberRights() {
  /** Nothing as long as nobody knows: none would be told to the customer. */
  const coupons = shallowRef<IssuedCoupon[]>()
  const pointsRules = shallowRef<PointsRules>()
  const hasFailed = ref(false)
  let current = 0
  let loads = 0

  function load(MemID: number) {
    const mine = ++loads
    if (MemID !== current) {
      coupons.value = undefined
      pointsRules.value = undefined
    }
    current = MemID
    hasFailed.value = false
    if (!MemID) return
    // both fill in when they arrive; without an answer the member pays without them
    void quietly(askCoupons(MemID)).then(answer => {
      if (mine !== loads) return
      if (answer) coupons.value = couponsIn(answer)
      else hasFailed.value = true
    })
    void quietly(askRules(MemID)).then(answer => {
      if (mine === loads && answer) pointsRules.value = answer
    })
  }

  /** For the press that needs them: what did not come is asked for again, and it is said why it still doesn't. */
  const needed =
    <Value>(held: ShallowRef<Value | undefined>, ask: (MemID: number) => Promise<Value | undefined>) =>
    async () => {
      if (held.value) return held.value
      const mine = loads
      const found = await covered(() => ask(current))
      return mine === loads ? (held.value = found) : undefined
    }

  return {
    coupons,
    pointsRules,
    /** They were asked for and did not come. */
    lacksCoupons: computed(() => hasFailed.value && !coupons.value),
    load,
    neededCoupons: needed(coupons, MemID => understood(askCoupons(MemID), couponsIn)),
    neededRules: needed(pointsRules, MemID => understood(askRules(MemID), rules => rules))
  }
}
