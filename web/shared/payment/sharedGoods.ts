import { notDone } from '../../core/accepted'
import { post } from '../../core/requests'

/**
 * Why this payment can't be taken, or nothing: the shop's balance has to hold what it leaves open of the goods that
 * suppliers have left here.
 */
export async function sharedRefusal(shared: number, total_amount: number, auth_code: string) {
  if (!(shared > total_amount)) return
  const answer = await post('Tea/GetShareGoodMoney', { total_amount, auth_code })
  if (notDone(answer, 'code 1') !== undefined) return '请充值共享金额'
  if (shared - total_amount > Number(answer.result)) return '共享金额不足,请先充值'
}
