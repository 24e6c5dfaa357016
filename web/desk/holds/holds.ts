import { dateFtt } from '../../core/dates'
import { post } from '../../core/requests'
import { ask, say } from '../../core/say'
import { confirmed } from '../../core/accepted'
import type { RoomVisit } from '../visit'
import StopTimeDialog from './StopTimeDialog.vue'

/** The question before a bill goes on consuming. */
const goesOn = () => ask('确认取消自动预结账时间，继续消费吗？')

/** Tells of a change and shows it; true when the server made it. */
async function submitted(visit: RoomVisit, request: Parameters<typeof confirmed>[0]) {
  if (!(await confirmed(request))) return false
  say.success('已提交')
  void visit.reload()
  return true
}

/** Stops the clock of the bill for good, as its guests are about to pay. False when nobody wanted it after all. */
export async function preCheckout(visit: RoomVisit) {
  if (!(await ask('预结账后将不在继续计时，确认执行预结账吗？'))) return false
  const yudate = dateFtt('YYYY-mm-dd HH:MM:SS', new Date())
  const request = post('Tea/UpYujiezhangBillCheck', { Id: visit.bill.Id, yudate })
  if (await submitted(visit, request)) visit.desk.board.updateRooms()
}

/** Lets a stopped clock run again; false like above. */
export async function continueConsuming(visit: RoomVisit) {
  if (!(await goesOn())) return false
  await submitted(visit, post('Tea/DelYujiezhangBillCheck', { Id: visit.bill.Id }))
}

/** Chooses the time at which the clock stops by itself. */
export const setPreCheckoutTime = (visit: RoomVisit) =>
  visit.desk.dialogs.open<void>(StopTimeDialog, { visit }, visit.room.roomid)

/** The clock no longer stops by itself. */
export async function cancelPreCheckoutTime(visit: RoomVisit) {
  if (await goesOn()) await submitted(visit, post('Tea/DelYujiezhangBill', { Id: visit.bill.Id }))
}
