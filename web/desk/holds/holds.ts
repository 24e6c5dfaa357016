import type { Answered } from '../../core/accepted'
import { carryOut, type Operation } from '../../core/carryOut'
import { formatDate } from '../../core/dates'
import { post } from '../../core/requests'
import { shopNow } from '../../core/shopTime'
import { billState } from '../room/billState'
import type { RoomVisit } from '../visit'
import StopTimeDialog from './StopTimeDialog.vue'

const GOES_ON = '确认取消自动预结账时间，继续消费吗？'

/** Changes when the clock of a bill stops, tells of it and shows it; gives something when the server made it. */
export async function changeStop<Answer extends Answered>(visit: RoomVisit, operation: Operation<Answer>) {
  const done = await carryOut({ ...operation, cover: '加载中', doneBy: 'code 1', success: '已提交' })
  if (done) void visit.reload()
  return done
}

/** Stops the clock of the bill for good, as its guests are about to pay. */
export async function preCheckout(visit: RoomVisit) {
  const { Id } = visit.bill
  const done = await changeStop(visit, {
    question: '预结账后将不在继续计时，确认执行预结账吗？',
    send: () => post('Tea/UpYujiezhangBillCheck', { Id, yudate: formatDate('YYYY-mm-dd HH:MM:SS', shopNow()) }),
    booking: visit.change('Tea/UpYujiezhangBillCheck', '预结账', now => billState(now.currentBill, shopNow()).isStopped)
  })
  if (done) visit.desk.board.reloadRooms()
}

/** Lets a stopped clock run again. */
export async function continueConsuming(visit: RoomVisit) {
  const { Id } = visit.bill
  await changeStop(visit, {
    question: GOES_ON,
    send: () => post('Tea/DelYujiezhangBillCheck', { Id }),
    booking: visit.change('Tea/DelYujiezhangBillCheck', '继续消费', now => !now.currentBill.isyujiezhang)
  })
}

/** Chooses the time at which the clock stops by itself. */
export const setPreCheckoutTime = (visit: RoomVisit) =>
  visit.desk.dialogs.open(StopTimeDialog, { visit }, visit.room.roomid)

/** The clock no longer stops by itself. */
export async function cancelPreCheckoutTime(visit: RoomVisit) {
  const { Id } = visit.bill
  await changeStop(visit, { question: GOES_ON, send: () => post('Tea/DelYujiezhangBill', { Id }) })
}
