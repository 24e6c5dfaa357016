import type { DepositOnBill, PickupRecord } from '../../../contract'
import { operator } from '../../core/session'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import type { RoomVisit } from '../visit'
import PickupDialog from './PickupDialog.vue'

/** Hands out goods that a customer has left with the shop: those of one deposit, or of whoever is chosen. */
export const pickUp = (visit: RoomVisit, deposit?: DepositOnBill) =>
  visit.desk.dialogs.open<void>(PickupDialog, { visit, deposit }, visit.room.roomid)

/** Takes handed-out goods back into the deposit. */
export async function cancelPickup(visit: RoomVisit, record: PickupRecord) {
  async function submitdelorder(password: string) {
    const answer = await post('deposit/delorder', {
      password,
      billid: visit.bill.Id,
      orderid: record.orderid,
      id: record.Id,
      num: -record.qty,
      staffid: operator().staffId,
      memo: ''
    }).catch((error: unknown) => say.failure(error))
    if (answer === undefined) return false
    // bare text: "1" done, "0" the wrong password, anything else the reason
    if (answer !== '1') {
      say.error(answer === '0' ? '授权密码错误' : answer)
      return false
    }
    say.success('取消成功')
    await visit.reload()
    return true
  }
  const question = {
    title: '取消',
    label: '授权密码：',
    placeholder: '请输入授权密码',
    note: '（如未设置，请到“设置”->“其它设置”->“授权密码”进行设置）',
    send: submitdelorder
  }
  await visit.desk.dialogs.open(SecretDialog, question, visit.room.roomid)
}
