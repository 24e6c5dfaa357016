import { quietly, understood } from '../../../core/accepted'
import { post } from '../../../core/requests'
import { say } from '../../../core/say'
import { isPart, readDetail, type DetailRecord } from './detail'

/** The bill as it is now; nothing when it can't be had, and then the operator knows why. */
export async function loadDetail(id: number): Promise<DetailRecord | undefined> {
  const found = await understood(post('Tea/GetRoom_Bill_ById', { id }), result => ({ record: readDetail(result) }))
  if (found && !found.record) say.error('没有找到这张账单')
  return found?.record
}

/** The same without a word, for whoever only wants to know how it stands. */
export async function quietDetail(id: number) {
  const answer = await quietly(post('Tea/GetRoom_Bill_ById', { id }))
  return answer && readDetail(answer)
}

/** What the shop still has of a bill's money; that of a merged one came in on its main bill. */
export const receivedOn = async ({ currentBill, received }: DetailRecord) =>
  isPart(currentBill) ? (await quietDetail(currentBill.ishebing))?.received : received
