import type { Envelope } from '../../../contract'
import { say } from '../../core/say'
import { smsReason } from '../../core/smsErrors'
import { tellSmsFailure } from '../../core/smsFailure'
import { useSmsWait } from './useSmsWait'

/**
 * A code that the server sends to the shop's own telephone, for operations that need one. `sent` is said when it is on
 * its way. Made by the page, the wait outlives the dialog that asks for the code.
 */
export function useSmsCode(request: () => Promise<Envelope<string>>, sent: string) {
  const { smsWait, label, startSmsWait } = useSmsWait()

  /** The wait runs whatever the server says. */
  async function send() {
    startSmsWait(59)
    const answer = await request().catch(say.failure)
    if (!answer) return
    const { code, result, message } = answer
    if (code !== '1') say.error(message || result)
    else if (result === 'Ok') say.success(sent)
    else {
      tellSmsFailure(result)
      // its notice folds away over the dialog that waits for the code
      say.error(smsReason(result))
    }
  }
  return { smsWait, label, send }
}
export type SmsCode = ReturnType<typeof useSmsCode>
