import { post } from '../../core/requests'
import { ask } from '../../core/say'
import { accepted } from '../../core/accepted'
import type { RoomVisit } from '../visit'
import MemberDialog from './MemberDialog.vue'

/** Puts a member on the bill. */
export const linkMember = (visit: RoomVisit) =>
  visit.desk.dialogs.open<void>(MemberDialog, { visit }, visit.room.roomid)

/** Takes the member off the bill. */
export async function unlinkMember(visit: RoomVisit) {
  if (!(await ask('此操作将删除会员关联, 是否继续?', '提示', { type: 'warning' }))) return
  const removed = await accepted(post('Tea/DeliverRelatedMem', { memid: 0, vipname: '', billid: visit.bill.Id }))
  if (removed) await visit.reload()
}
