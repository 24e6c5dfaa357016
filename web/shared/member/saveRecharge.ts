import type { MemberRecharge, MemberRecord, RechargeSlip } from '../../../contract'
import { post, RequestFailure } from '../../core/requests'
import { notice, say } from '../../core/say'
import type { ScannedPayment } from '../payment/scanPay'
import type { RechargeForm } from './recharge'

export type Saved = { slip?: RechargeSlip; sms?: string }

/** A recharge whose money a provider has taken and that no save has recorded yet. */
export interface Charged {
  form: RechargeForm
  payment: ScannedPayment
  told?: { close(): void }
}

/** By member: whoever opens the recharge again finds it, and nobody pays twice. */
export const charged = new Map<number, Charged>()

/** Saves a recharge. Gives nothing when it could not be saved; the cashier has been told by then. */
export async function saveRecharge(ask: MemberRecharge, paid?: Charged): Promise<Saved | undefined> {
  const { MemID, CardName, PayMoney } = ask.payLog
  const path = paid ? 'Tea/ScanMoneySaveRechargeMoney' : 'RechargeMoney/SaveRechargeMoney'
  let reason: string
  let isAnswered = true
  try {
    const answer = await post(path, ask)
    if (answer.code === '1' && answer.result.status > 0) {
      paid?.told?.close()
      if (charged.get(MemID) === paid) charged.delete(MemID)
      const { status, msg, data } = answer.result
      return { slip: data?.[0], sms: status === 2 ? (msg ?? '') : undefined }
    }
    reason = answer.code === '1' ? `充值失败！${answer.result.msg ?? ''}` : String(answer.result || '充值失败！')
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    reason = error.reason || '没有收到服务器的回复'
    isAnswered = false
  }
  const check = isAnswered ? '' : '充值可能已经保存，请先核对会员余额，再决定是否重新提交。'
  if (paid) {
    paid.told?.close()
    const { amount, log_no } = paid.payment
    paid.told = notice({
      title: '款已收到，充值还没有保存',
      message: `${CardName}：已收${amount}元，流水号 ${log_no}。${reason}。${check || '请重新保存，不要重复收款。'}`,
      type: 'error',
      duration: 0,
      held: true
    })
    charged.set(MemID, paid)
  } else if (isAnswered) say.error(reason)
  else {
    const message = `${CardName}充值${PayMoney}元：${reason}。${check}`
    notice({ title: '充值结果未知，请先核实', message, type: 'warning', duration: 0, held: true })
  }
}

/** The member's card as the server has it now. */
export async function memberCard(id: number): Promise<MemberRecord | undefined> {
  const answer = await post('Member/GetMemCardById', { id })
  if (answer.code === '1') return answer.result[0]
  say.error(answer.result)
}
