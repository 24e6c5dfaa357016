import type { RoomCheckoutSave } from '../../../contract'
import { post, RequestFailure } from '../../core/requests'
import { floorLead, operator } from '../../core/session'
import { openshow } from '../../core/smsFailure'
import type { SaveResult, Settling } from '../../shared/payment/useCheckout'
import { hasCode } from '../../shared/approval/hasCode'
import SecretDialog from '../../shared/approval/SecretDialog.vue'
import type { RoomVisit } from '../visit'
import type { CheckoutBill } from './loadCheckout'
import { roomSave } from './roomSave'

const UNSURE = '还不能确认账单是否已经保存，请检查网络后再结账，不会重复保存'
const failed = (reason: string): SaveResult => ({ saved: false, title: '错误信息1，请联系管理员', reason })

/** Bills are numbered by each shop. */
export const billKey = (id: number) => `${operator().shopId}:${id}`

/** The states of a bill that was paid, hung, written off or given free; a cancelled or merged one was not settled. */
const settledStates = [1, 4, 5, 10]

/** Whether the bill was settled; nothing when nobody can tell. */
async function isSettled(id: number) {
  const answer = await post('Tea/GetBillRoom', { id }).catch(() => undefined)
  const state = answer?.code === '1' ? answer.result?.[0]?.state : undefined
  return state === undefined ? undefined : settledStates.includes(Number(state))
}

/** The approval code of a free order; empty when nobody gave one. */
async function askCode({ desk, room }: RoomVisit) {
  let code = ''
  const send = async (typed: string) => {
    code = typed
    return hasCode(typed)
  }
  const note = '收银员免单需要经理或老板的授权码，账单会记下这个人'
  await desk.dialogs.open(SecretDialog, { title: '授权码', note, send }, room.roomid)
  return code
}

/** Saves the checkouts of one room's bill, each at most once: a save without an answer may have been carried out. */
export function roomBillSaver(visit: RoomVisit, id: number) {
  let isUnanswered = false

  /** What became of a save that was not answered. */
  async function lookAfter(reason: string): Promise<SaveResult> {
    isUnanswered = true
    const settled = await isSettled(id)
    if (settled) return { saved: true }
    return failed(`${reason}，${settled === undefined ? UNSURE : '账单没有保存'}`)
  }

  async function send(save: RoomCheckoutSave): Promise<SaveResult> {
    // the last one may have arrived since
    const earlier = isUnanswered ? await isSettled(id) : false
    if (earlier) return { saved: true }
    if (earlier === undefined) return failed(`上一次结账没有收到回复，${UNSURE}`)
    try {
      const answer = await post('Tea/SaveBill', save)
      if (answer?.code === '0') return { saved: false, reason: answer.result || '结账失败' }
      const { status, msg, strss, data } = answer?.result ?? {}
      if (Number(status) === 2) openshow(strss)
      if (Number(status) === 1 || Number(status) === 2) return { saved: true, payments: data?.data }
      if (status !== undefined) {
        return { saved: false, reason: msg || '结账失败', title: Number(status) === -1 ? '结算失败' : undefined }
      }
      return await lookAfter('服务器的回复无法识别')
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      return await lookAfter(error.reason || '没有收到服务器的回复')
    }
  }

  return async function DeliverCheckout(settling: Settling<CheckoutBill>): Promise<SaveResult> {
    const needsCode = settling.closing === 'free' && !floorLead()
    const password = needsCode ? await askCode(visit) : ''
    if (needsCode && !password) return { saved: false }
    const saving = send(roomSave(settling, visit.room.roomid, password))
    // the push of this very save may arrive first: nobody is to close the bill's dialogs for it
    const { result } = await visit.leave(saving.then(result => ({ code: result.saved ? '1' : '0', result })))
    return result
  }
}
