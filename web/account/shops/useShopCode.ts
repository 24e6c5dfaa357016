import { accepted } from '../../core/accepted'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { openshow } from '../../core/smsFailure'
import { useSmsWait } from '../../shared/sms/useSmsWait'

/** The SMS code that every change of a shop needs. All dialogs of the page wait together. */
export function useShopCode() {
  const { smsWait, label, startSmsWait } = useSmsWait()

  /** The wait runs whatever the server says. */
  async function send() {
    startSmsWait(59)
    const answer = await accepted(post('Shop/SendSmsCode_SaveShop', {}))
    if (answer?.result === 'Ok') say.success('验证码已发送')
    else if (answer) openshow(answer.result)
  }
  return { smsWait, label, send }
}
export type ShopCode = ReturnType<typeof useShopCode>
