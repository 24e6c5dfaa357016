import { carryOut } from '../../core/carryOut'
import { post } from '../../core/requests'
import type { RoomVisit } from '../visit'
import MemberDialog from './MemberDialog.vue'

/** Puts a member on the bill. */
export const linkMember = (visit: RoomVisit) => visit.desk.dialogs.open(MemberDialog, { visit }, visit.room.roomid)

/** Takes the member off the bill. */
export async function unlinkMember(visit: RoomVisit) {
  const { Id: billid } = visit.bill
  const done = await carryOut({
    question: '此操作将删除会员关联, 是否继续?',
    send: () => post('Tea/DeliverRelatedMem', { memid: 0, vipname: '', billid }),
    cover: '加载中'
  })
  if (done) await visit.reload()
}
