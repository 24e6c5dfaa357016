/*
 * Carries out what can be done with coupon definitions and with coupons already given to members.
 * Creating goes through `madeOnce`, which gets a way to count coupons of the same name; the other
 * actions go through `carryOut`, with a `booking` whose `arrived` reads the server's lists to see
 * whether the change took place. Pausing, resuming and revoking ask first and send nothing when
 * the question is declined, while deleting hands its question to `carryOut`.
 */
import type { CouponDefinition, CouponToSave } from '../../../contract'
import { resultOf } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { post, RequestFailure } from '../../core/requests'
import { ask } from '../../core/say'
import { madeOnce } from '../../shared/form/madeOnce'
import { rowsOf } from '../../shared/list/pageOf'
import { everyRow } from '../everyRow'
import { isIssuing } from './columns'

const isSure = (question: string) => ask(question, '确认信息', { type: 'warning', button: '确认' })

/** All definitions, as they are by now. */
const readAll = () => everyRow((page, rows) => resultOf(post('Coupon/Table', { BillCode: '', type: '', page, rows })))

/**
 * Looks the coupon up by `Id` in a new reading of the whole list, as a row held by the caller may
 * be outdated. A definition that is gone ends in a `RequestFailure`, so a caller that goes on has
 * a current row.
 */
export async function freshCoupon({ Id }: CouponDefinition) {
  const found = (await readAll()).find(row => row.Id === Id)
  if (!found) throw new RequestFailure(200, { message: '优惠券已删除，请刷新列表' })
  return found
}

/** A second one of the same name would be given away as well. */
export const makeCoupon = (coupon: CouponToSave) =>
  madeOnce(
    {
      about: 'Coupon/Create',
      name: `优惠券“${coupon.CouponName}”`,
      shown: [coupon.CouponType, coupon.CouponValue],
      listedIn: '优惠券'
    },
    () => post('Coupon/Create', { coupon }),
    async () => {
      // A failed reading gives undefined and not 0, which keeps an unknown count apart from a name
      // that is not there yet.
      const all = await readAll().catch(() => undefined)
      return all?.filter(({ CouponName }) => CouponName === coupon.CouponName).length
    }
  )

/** Shows what turns out to be done when the answer was given up. */
type Late = () => unknown

/** When no answer comes, the definition itself tells whether it was done; nothing of it is there once it is deleted. */
const changing = (what: string, { Id, CouponName }: CouponDefinition, isDone: (now?: CouponDefinition) => boolean) => ({
  about: `${what}优惠券 ${Id}`,
  name: `${what}优惠券“${CouponName}”`,
  isOnly: true,
  // `isDone` gets undefined when no row has this `Id`. Pausing and resuming then count as not
  // done, deleting as done.
  arrived: async () => isDone((await readAll()).find(row => row.Id === Id))
})

/**
 * A declined question returns undefined, on which `useCoupons` does not reload the list.
 */
export async function pauseCoupon(coupon: CouponDefinition, late: Late) {
  if (!(await isSure(`你确定要暂停发送优惠券吗？ “${coupon.CouponName}”`))) return
  return carryOut({
    send: () => post('Coupon/Stop', { id: coupon.Id }),
    doneBy: 'result 1',
    lead: '暂停失败，失败原因：',
    success: '暂停成功',
    late,
    booking: changing('暂停', coupon, now => now !== undefined && !isIssuing(now))
  })
}

export async function resumeCoupon(coupon: CouponDefinition, late: Late, words: string) {
  if (!(await isSure(`你确定要恢复发送优惠券吗？ “${coupon.CouponName}”`))) return
  return carryOut({
    send: () => post('Coupon/Start', { id: coupon.Id }),
    doneBy: 'result 1',
    lead: words,
    success: '恢复成功',
    late,
    booking: changing('恢复', coupon, now => now !== undefined && isIssuing(now))
  })
}

export const deleteCoupon = (coupon: CouponDefinition, late: Late) =>
  carryOut({
    question: `确定删除优惠券吗? “${coupon.CouponName}”`,
    send: () => post('Coupon/Delete', { ID: coupon.Id }),
    doneBy: 'result 1',
    otherwise: '已发送部分，不能删除！',
    success: '删除成功',
    late,
    booking: changing('删除', coupon, now => !now)
  })

/** Takes a coupon back from its member. */
export async function revokeCoupon(id: number, code: string, holder: string, late: Late, words = '') {
  if (!(await isSure(`你确定要撤销给该会员发送的优惠券吗？ “${holder} ${code}”`))) return
  return carryOut({
    send: () => post('Coupon/CancelSendCoupForMember', { id }),
    doneBy: 'result 1',
    lead: words,
    success: '撤销成功',
    late,
    booking: {
      about: `Coupon/CancelSendCoupForMember ${id}`,
      name: `撤销优惠券${code}`,
      isOnly: true,
      // State 4 is what the records show as 已撤销. The code narrows the search, but the `Id`
      // decides, so another record that the search also finds does not count as this one.
      async arrived() {
        const asked = { Key: '', CouponName: code, CouponType: '', StateType: 4, PageIndex: 1, PageSize: 100 } as const
        const revoked = await resultOf(post('Coupon/Receivingrecord', asked))
        return rowsOf(revoked).some(({ Id }) => Id === id)
      }
    }
  })
}
