import type { MemberRecharge, MemberRecord, RechargeSlip } from '../../../contract'
import { post, RequestFailure } from '../../core/requests'
import { say } from '../../core/say'
import type { Unsaved } from '../payment/taken'

type RechargeResult = { saved: true; slip?: RechargeSlip; sms?: string } | ({ saved: false } & Unsaved)

export async function saveRecharge(ask: MemberRecharge, isScanned: boolean): Promise<RechargeResult> {
  const { CardName, PayMoney } = ask.payLog
  const unknown = (why: string): RechargeResult => ({
    saved: false,
    isUnknown: true,
    title: `${CardName}充值${PayMoney}元结果未知，请先核实`,
    reason: `${why}，充值可能已经保存。请先核对会员余额，确认没有到账再重新保存`
  })
  try {
    const answer = await post(isScanned ? 'Tea/ScanMoneySaveRechargeMoney' : 'RechargeMoney/SaveRechargeMoney', ask)
    if (!answer?.code) return unknown('服务器的回复无法识别')
    if (answer.code !== '1') return { saved: false, reason: String(answer.result || '充值失败！') }
    const { status, msg = '', data } = answer.result
    if (!(status > 0)) return { saved: false, reason: `充值失败！${msg}` }
    return { saved: true, slip: data?.[0], sms: status === 2 ? msg : undefined }
  } catch (error) {
    if (!(error instanceof RequestFailure)) throw error
    return unknown(error.reason || '没有收到服务器的回复')
  }
}

/** The member's card as the server has it now. */
export async function memberCard(id: number): Promise<MemberRecord | undefined> {
  const answer = await post('Member/GetMemCardById', { id })
  if (answer.code === '1') return answer.result[0]
  say.error(answer.result)
}
