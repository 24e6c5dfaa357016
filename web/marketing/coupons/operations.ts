import type { CouponDefinition } from '../../../contract'
import { resultOf, type Answered } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { post, RequestFailure } from '../../core/requests'
import { ask } from '../../core/say'
import { unlessOne } from '../../shared/member/outcome'

const isSure = (question: string) => ask(question, '确认信息', { type: 'warning', button: '确认' })

/** For `carryOut()`: the server's reason behind some words of the page's own. */
const failed = (words: string) => (answer: Answered) => {
  const reason = unlessOne('')(answer)
  return reason === undefined ? undefined : words + reason
}

/** Definitions are found by their name only. */
export const namedCoupons = (BillCode: string) =>
  resultOf(post('Coupon/Table', { BillCode, type: '', page: 1, rows: 1000 }))

/** The definition as it is by now. */
export async function freshCoupon({ Id, CouponName }: CouponDefinition) {
  const { rows } = await namedCoupons(CouponName)
  const found = rows.find(row => row.Id === Id)
  if (!found) throw new RequestFailure(200, { message: '优惠券已改名或删除，请刷新列表' })
  return found
}

export async function pauseCoupon({ Id: id }: CouponDefinition) {
  if (!(await isSure('你确定要暂停发送优惠券吗？'))) return
  const refused = failed('暂停失败，失败原因：')
  return carryOut({ send: () => post('Coupon/Stop', { id }), refused, success: '暂停成功' })
}

export async function resumeCoupon({ Id: id }: CouponDefinition, words: string) {
  if (!(await isSure('你确定要恢复发送优惠券吗？'))) return
  return carryOut({ send: () => post('Coupon/Start', { id }), refused: failed(words), success: '恢复成功' })
}

export const deleteCoupon = ({ Id: ID }: CouponDefinition) =>
  carryOut({
    question: '确定删除优惠券吗?',
    send: () => post('Coupon/Delete', { ID }),
    refused: unlessOne('已发送部分，不能删除！'),
    success: '删除成功'
  })

/** Takes a coupon back from its member. */
export async function revokeCoupon(id: number, code: string, words = '') {
  if (!(await isSure('你确定要撤销给该会员发送的优惠券吗？'))) return
  return carryOut({
    send: () => post('Coupon/CancelSendCoupForMember', { id }),
    refused: failed(words),
    success: '撤销成功',
    booking: {
      about: `Coupon/CancelSendCoupForMember ${id}`,
      name: `撤销优惠券${code}`,
      isOnly: true,
      async arrived() {
        const asked = { Key: '', CouponName: code, CouponType: '', StateType: 4, PageIndex: 1, PageSize: 100 } as const
        const { rows } = await resultOf(post('Coupon/Receivingrecord', asked))
        return rows.some(({ Id }) => Id === id)
      }
    }
  })
}
