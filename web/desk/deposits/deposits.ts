import type { DepositOnBill, PickupRecord } from '../../../contract'
import { carryOut } from '../../core/carryOut'
import { post } from '../../core/requests'
import { operator } from '../../core/session'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import type { RoomVisit } from '../visit'
import PickupDialog from './PickupDialog.vue'

/** Hands out goods that a customer has left with the shop: those of one deposit, or of whoever is chosen. */
export const pickUp = (visit: RoomVisit, deposit?: DepositOnBill) =>
  visit.desk.dialogs.open(PickupDialog, { visit, deposit }, visit.room.roomid)

/** Takes handed-out goods back into the deposit. */
export async function cancelPickup(visit: RoomVisit, record: PickupRecord) {
  async function submitdelorder(password: string) {
    const { Id: id, orderid, goodsname, qty } = record
    const done = await carryOut({
      send: () =>
        post('deposit/delorder', {
          password,
          billid: visit.bill.Id,
          orderid,
          id,
          num: -qty,
          staffid: operator().staffId,
          memo: ''
        }),
      // bare text: "1" done, "0" the wrong password, anything else the reason
      refused: answer => (answer === '1' ? undefined : answer === '0' ? '授权密码错误' : answer),
      success: '取消成功',
      booking: visit.change(`deposit/delorder ${id}`, `取消领取${goodsname}×${qty}`, now =>
        now.despositlog.every(({ Id }) => Id !== id)
      )
    })
    if (done) await visit.reload()
    return !!done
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
