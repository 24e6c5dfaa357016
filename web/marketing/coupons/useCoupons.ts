import type { Ask, CouponDefinition } from '../../../contract'
import type { Dialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { session } from '../../core/session'
import { useList } from '../../shared/list/useList'
import CouponDialog from './CouponDialog.vue'
import { deleteCoupon, pauseCoupon, resumeCoupon } from './operations'

/** The shop's definitions of coupons, and what can be done with them. `words` stand before a refusal to go on issuing. */
export function useCoupons(dialogs: Dialogs, words = '') {
  const list = useList({
    filters: { BillCode: '', type: '' as Ask<'Coupon/Table'>['type'] },
    load(filters, page, rows) {
      // every change ends here: what gives coupons asks anew for those that it can give
      session.set('couplist', '')
      return post('Coupon/Table', { ...filters, page, rows })
    },
    codes: ['CouponType', 'cPreNum', 'cIssuedNum', 'IsMaster', 'OnlineGetCoupType']
  })
  return {
    list,
    async edit(coupon?: CouponDefinition) {
      if (await dialogs.open(CouponDialog, { coupon })) await list.refresh()
    },
    async pause(coupon: CouponDefinition) {
      if (await pauseCoupon(coupon, list.reload)) await list.reload()
    },
    async resume(coupon: CouponDefinition) {
      if (await resumeCoupon(coupon, list.reload, words)) await list.reload()
    },
    async remove(coupon: CouponDefinition) {
      if (await deleteCoupon(coupon, list.reload)) await list.reload()
    }
  }
}
