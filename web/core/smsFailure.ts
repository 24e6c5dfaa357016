import { notice } from './say'
import { smsReason } from './smsErrors'

/** Tells that an SMS was not sent although the operation itself was saved. Stays until the cashier has closed it. */
export function tellSmsFailure(text: string | null | undefined) {
  notice({ title: '短信发送失败1', message: smsReason(text) ?? '', type: 'warning', duration: 0 })
}
