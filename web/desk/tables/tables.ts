import { watch } from 'vue'
import type { Booking } from '../../../contract'
import { understood } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import { covered } from '../../core/covered'
import { granted } from '../../core/permission'
import { post } from '../../core/requests'
import { ask, say } from '../../core/say'
import { floorLead } from '../../core/session'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import { isPaused, type MergedBill, type RoomBillRecord } from '../../shared/bill/record'
import { rowOf } from '../board/rooms'
import type { ChosenRoom, Desk } from '../desk'
import { showRoom } from '../room/showRoom'
import type { RoomVisit } from '../visit'
import ChangeTableDialog from './ChangeTableDialog.vue'
import MergeDialog from './MergeDialog.vue'
import ModifyDialog from './ModifyDialog.vue'
import PauseDialog from './PauseDialog.vue'
import { otherUsedRooms } from './rooms'
import { readHouse } from './targets'

/** Moves the bill or the booking of a room to a free one; gives that one's id when it was moved. */
async function moveTable(desk: Desk, room: ChosenRoom, moved: { visit: RoomVisit } | { booking: Booking }) {
  const isStill = desk.dialogs.mark()
  const house = await covered(() => understood(post('Tea/GetRoomsInfo'), readHouse))
  if (!house || !isStill()) return
  const props = { desk, room, house, ...moved }
  return desk.dialogs.open(ChangeTableDialog, props, room.roomid)
}

/** Moves the open bill to a free table and goes on there. */
export async function changeTable(visit: RoomVisit) {
  const { desk, room } = visit
  const target = await moveTable(desk, room, { visit })
  if (!target) return
  visit.close()
  if (granted('查看此单详情') && !desk.dialogs.shown.length) showOnceUsed(desk, target)
}

/** Opens the bill of a room as soon as the board shows that it has one, unless somebody does something else by then. */
function showOnceUsed(desk: Desk, roomid: number) {
  const isUsed = () => rowOf(desk.board.data, roomid)?.state === 1
  if (isUsed()) return void showRoom(desk, roomid)
  const isStill = desk.dialogs.mark()
  const stop = watch(isUsed, () => {
    end()
    if (isStill()) showRoom(desk, roomid)
  })
  desk.board.rereadRoom(roomid)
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
  const isStill = desk.dialogs.mark()
  const groups = await otherUsedRooms(visit.bill.roomid)
  if (!groups || !isStill()) return
  if (!groups.length) return say.error('暂无可合并账单')
  await desk.dialogs.open(MergeDialog, { visit, groups }, room.roomid)
}

/** Gives a merged bill back to its own table. */
export async function cancelMerge(visit: RoomVisit, { Id: billid, roomid, roomname }: MergedBill) {
  const done = await carryOut({
    send: async () => {
      const answer = await post('Tea/Cancel_MergeBill', { billid, roomid, desroomid: visit.bill.roomid })
      return answer.code === '-1' ? { ...answer, result: '原桌台已经占用，不能撤消' } : answer
    },
    cover: '加载中',
    doneBy: 'code 1',
    otherwise: '取消合并失败',
    booking: visit.change(`Tea/Cancel_MergeBill ${billid}`, `取消合并${roomname}`, now =>
      now.mergeBills.every(({ Id }) => Id !== billid)
    )
  })
  if (!done) return
  visit.close()
  await visit.reload()
}

/** Stops the clock for a while, or prolongs the pause with this id. */
export const pauseClock = (visit: RoomVisit, pauseid = 0) =>
  visit.desk.dialogs.open(PauseDialog, { visit, pauseid }, visit.room.roomid)

async function endPause(visit: RoomVisit, state: 1 | 2) {
  const { Id: id, roomid } = visit.bill
  const done = await carryOut({
    send: () => post('Tea/deliverResumeTime', { id, state, roomid }),
    cover: '加载中',
    booking: visit.change('Tea/deliverResumeTime', state === 1 ? '恢复计时' : '作废暂停计时', now => !now.pausedUntil)
  })
  if (done) visit.close()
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
  // with the bill the money would be gone from every list
  if (visit.record!.received > 0) return say.error('请退回预付款')
  if (!(await ask('确认作废开台？已计时房费将清零且不入营收。', '取消消费单', { type: 'warning' }))) return

  const booking = visit.departure('Tea/CloseRoom', '取消消费单', ({ state }) => state === 2)
  async function closeRoom(password: string, cover?: string) {
    const done = await visit.leave(
      carryOut({
        send: async () => {
          const answer = await post('Tea/CloseRoom', { id: bill.Id, roomid: bill.roomid, password })
          return Number(answer.result) === 1 ? { ...answer, code: '1' } : answer
        },
        cover,
        doneBy: 'code 1',
        success: '取消桌台成功',
        otherwise: '取消桌台失败',
        late: () => visit.close(),
        booking
      }),
      booking
    )
    if (done) visit.close()
    return !!done
  }

  if (floorLead()) return void (await closeRoom('', '加载中'))
  const question = { title: '授权码', note: '请输入经理或老板的授权码，账单会记下这个人', send: closeRoom }
  await desk.dialogs.open(SecretDialog, question, room.roomid)
}
