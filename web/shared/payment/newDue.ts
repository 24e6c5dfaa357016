import { tell } from '../../core/say'
import type { Sums } from './sums'

/** Whether a checkout that was refused still asks for what it should. */
export const isSameDue = (now: Sums, before: Sums) => now.total === before.total && now.toPay === before.toPay

/** Says what a checkout comes to that has begun again. */
export function tellNewDue(toPay: number) {
  const text = `账单、优惠或会员余额已经变化，现在应收${toPay.toFixed(2)}元，请核对后重新结账。已收到的扫码付款仍然有效。`
  void tell(text, '账单有变化', { button: '知道了' })
}
