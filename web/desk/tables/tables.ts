import { watch } from 'vue'
import type { Booking } from '../../../contract'
import { granted } from '../../core/permission'
import { post } from '../../core/requests'
import { ask, say } from '../../core/say'
import { floorLead } from '../../core/session'
import { isPaused, type MergedBill, type RoomBillRecord } from '../../shared/bill/record'
import { otherUsedRooms } from '../../shared/room/rooms'
import type { ChosenRoom, Desk } from '../desk'
import { showRoom } from '../room/showRoom'
import type { RoomVisit } from '../visit'
import { accepted, confirmed } from '../../core/accepted'
import { covered } from '../../core/covered'
import ChangeTableDialog from './ChangeTableDialog.vue'
import MergeDialog from './MergeDialog.vue'
import ModifyDialog from './ModifyDialog.vue'
import PauseDialog from './PauseDialog.vue'
import SecretDialog from '../../shared/approval/SecretDialog.vue'

/** For a bill that is no longer what its dialogs show. */
const closeDialogs = ({ desk, room }: RoomVisit) => desk.dialogs.closeAbout(room.roomid)

/** Moves the bill or the booking of a room to a free one; gives that one's id when it was moved. */
async function moveTable(desk: Desk, room: ChosenRoom, moved: { visit: RoomVisit } | { booking: Booking }) {
  const answer = await covered(accepted(post('Tea/GetRoomsInfo')))
  if (answer?.code !== '1') return
  const props = { desk, room, house: answer.result, ...moved }
  return desk.dialogs.open<number>(ChangeTableDialog, props, room.roomid)
}

/** Moves the open bill to a free table and goes on there. */
export async function changeTable(visit: RoomVisit) {
  const { desk, room } = visit
  const target = await moveTable(desk, room, { visit })
  if (!target) return
  closeDialogs(visit)
  if (granted('0:0:2')) showOnceUsed(desk, target)
}

/** Opens the bill of a room as soon as the board shows that it has one. */
function showOnceUsed(desk: Desk, roomid: number) {
  const isUsed = () =>
    desk.board.data.some(({ rooms }) => rooms.some(room => room.roomid === roomid && room.state === 1))
  if (isUsed()) return void showRoom(desk, roomid)
  const stop = watch(isUsed, () => {
    end()
    showRoom(desk, roomid)
  })
  desk.board.reread(roomid)
  // later than this somebody does something else
  const patience = setTimeout(stop, 5000)
  function end() {
    clearTimeout(patience)
    stop()
  }
}

/** Moves the booking of a room to a free one. */
export async function moveBooking(desk: Desk, room: ChosenRoom, booking: Booking) {
  if (await moveTable(desk, room, { booking })) desk.dialogs.closeAbout(room.roomid)
}

/** Takes the bills of other tables into this one. */
export async function mergeBills(visit: RoomVisit) {
  const { desk, room } = visit
  const answer = await covered(accepted(post('Tea/GetUsedRooms', {})))
  if (answer?.code !== '1') return
  const groups = otherUsedRooms(answer.result, visit.bill.roomid)
  if (!groups.length) return say.error('暂无可合并账单')
  await desk.dialogs.open(MergeDialog, { visit, groups }, room.roomid)
}

/** Gives a merged bill back to its own table. */
export async function cancelMerge(visit: RoomVisit, merged: MergedBill) {
  const { Id: billid, roomid } = merged
  const request = post('Tea/Cancel_MergeBill', { billid, roomid, desroomid: visit.bill.roomid }).then(answer =>
    answer.code === '-1' ? { ...answer, result: '原桌台已经占用，不能撤消' } : answer
  )
  if (!(await covered(confirmed(request, '取消合并失败')))) return
  closeDialogs(visit)
  await visit.reload()
}

/** Stops the clock for a while, or prolongs the pause with this id. */
export const pauseClock = (visit: RoomVisit, pauseid = 0) =>
  visit.desk.dialogs.open<void>(PauseDialog, { visit, pauseid }, visit.room.roomid)

async function endPause(visit: RoomVisit, state: 1 | 2) {
  const { Id: id, roomid } = visit.bill
  if (await covered(accepted(post('Tea/deliverResumeTime', { id, state, roomid })))) closeDialogs(visit)
}

/** Lets the clock run again. */
export const resumeClock = (visit: RoomVisit) => endPause(visit, 1)

/** Ends the running pause as if there had been none. */
export const voidPause = (visit: RoomVisit) => endPause(visit, 2)

/** Changes rule, guests, order taker and note of the bill. */
export async function modifyBill(visit: RoomVisit) {
  if (isPaused(visit.bill)) return say.error('暂停期间不可修改！')
  await visit.desk.dialogs.open(ModifyDialog, { visit }, visit.room.roomid)
}

/** Only a bill without goods and without merged bills can be cancelled. */
export const canVoidEmptyOpen = ({ currentBillDetail, mergeBills, mergeBillsTotal }: RoomBillRecord) =>
  !currentBillDetail.some(line => [0, 1].includes(Number(line.state))) && !mergeBills.length && !(mergeBillsTotal > 0)

/** Cancels a bill on which nothing was ordered. */
export async function voidBill(visit: RoomVisit) {
  const { desk, room, bill } = visit
  if (!(await ask('确认作废开台？已计时房费将清零且不入营收。', '取消消费单', { type: 'warning' }))) return

  async function closeRoom(password: string) {
    const request = post('Tea/CloseRoom', { id: bill.Id, roomid: bill.roomid, password }).then(answer =>
      Number(answer.result) === 1 ? { ...answer, code: '1' as const } : answer
    )
    if (!(await confirmed(visit.leave(request), '取消桌台失败'))) return false
    say.success('取消桌台成功')
    closeDialogs(visit)
    return true
  }

  if (floorLead()) return void (await covered(closeRoom('')))
  const question = { title: '授权码', note: '请输入经理或老板的授权码，账单会记下这个人', send: closeRoom }
  await desk.dialogs.open(SecretDialog, question, room.roomid)
}
