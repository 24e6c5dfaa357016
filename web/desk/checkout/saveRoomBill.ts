import type { Answer, PaymentEntry } from '../../../contract'
import { refusal } from '../../core/accepted'
import type { Done } from '../../core/carryOut'
import { post, unreadable } from '../../core/requests'
import { notice, say } from '../../core/say'
import { floorLead } from '../../core/session'
import { tellSmsFailure } from '../../core/smsFailure'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import { isSettledWith } from '../../shared/payment/isSettledWith'
import { showFailure } from '../../shared/payment/results'
import { noted } from '../../shared/payment/sent'
import { keyOf, saveTaken } from '../../shared/payment/taken'
import type { Closing } from '../../shared/payment/toSave'
import type { Saved, Settling } from '../../shared/payment/useCheckout'
import { hasCode } from '../hasCode'
import type { RoomVisit } from '../visit'
import type { CheckoutBill } from './loadCheckout'
import { roomSave } from './roomSave'

/** The approval code that a free order of a cashier needs; nothing when nobody gave one. */
export async function approvalFor(closing: Closing | undefined, { desk, room }: RoomVisit) {
  let code = ''
  if (closing !== 'free' || floorLead()) return code
  const send = async (typed: string) => {
    code = typed
    return hasCode(typed)
  }
  const note = '收银员免单需要经理或老板的授权码，账单会记下这个人'
  await desk.dialogs.open(SecretDialog, { title: '授权码', note, send }, room.roomid)
  return code || undefined
}

type SaveAnswer = Answer<'Tea/SaveBill'>
const statusOf = (answer: SaveAnswer | undefined) => (answer?.code === '0' ? undefined : Number(answer?.result?.status))

/** What is no refusal and tells nothing of the bill counts as no answer. */
function refused(answer: SaveAnswer) {
  if (refusal(answer) === undefined && Number.isNaN(statusOf(answer))) throw unreadable()
  return undefined
}

function savedBy({ answer }: Done<SaveAnswer>): Saved {
  const { status, strss, data } = answer?.result ?? {}
  if (Number(status) === 2) tellSmsFailure(strss)
  return { payments: data?.data }
}

/** What a checkout is booked under. */
export const settlement = ({ room }: Pick<RoomVisit, 'room'>, id: number) => ({
  about: `Tea/SaveBill ${id}`,
  name: `${room.roomname}结账`,
  isOnly: true
})

/** What was said of a bill that was not settled, or perhaps: it goes as soon as the bill is. */
const told = new Map<string, ReturnType<typeof notice>>()

function hush(key: string) {
  told.get(key)?.close()
  told.delete(key)
}

/** Saves the checkout of a room's bill. */
export async function saveRoomBill(
  visit: RoomVisit,
  id: number,
  { settling, password, late }: { settling: Settling<CheckoutBill>; password: string; late: (saved: Saved) => unknown }
) {
  const key = keyOf.bill(id)
  const save = roomSave(settling, visit.room.roomid, password)
  /** Somebody is still at this bill. */
  const isShown = () => visit.desk.dialogs.shown.some(({ props }) => props.visit === visit)
  function conclude(done: Done<SaveAnswer>) {
    hush(key)
    return savedBy(done)
  }
  const { sent, send } = noted(() => post('Tea/SaveBill', save))
  const saving = saveTaken(settling.payments, {
    on: key,
    send,
    refused,
    doneBy: 'result above 0',
    otherwise: '结账失败',
    tell(reason, { answer, isLate }) {
      if (answer && statusOf(answer) !== -1) return say.error(reason)
      const title = answer ? '结算失败' : '错误信息1，请联系管理员'
      if (!isLate && isShown()) showFailure(reason, title)
      hush(key)
      const message = `${visit.room.roomname}：${reason}`
      told.set(key, notice({ title, message, type: 'error', duration: 0, held: true }))
    },
    late: done => late(conclude(done)),
    booking: {
      ...settlement(visit, id),
      arrived: () => isSettledWith(id, JSON.parse(save.paytypes) as PaymentEntry[], sent)
    }
  })
  // the push of this very save may arrive first: nobody is to close the bill's dialogs for it
  const done = await visit.leave(saving)
  return done && conclude(done)
}
