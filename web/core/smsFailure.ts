import { notice } from './say'
import { returnMsgError } from './smsErrors'

/** Tells that an SMS was not sent although the operation itself was saved. Stays until the cashier has closed it. */
export function openshow(text: string | null | undefined) {
  notice({ title: '短信发送失败1', message: returnMsgError(text) ?? '', type: 'warning', duration: 0 })
}
