/*
 * Asks the server for an SMS code and locks the button while a request runs or the countdown
 * lasts. `sendCode` checks the fields, posts them, then starts the countdown or hands a text to
 * `complain`. The fields and the error text belong to the host, and are changed in place here.
 */
import { computed, ref, type Ref } from 'vue'
import { patience, post, type RequestFailure } from '../core/requests'
import { useSmsWait } from '../shared/sms/useSmsWait'
import { smsFailMessage, smsRefusedMessage } from './failures'
import { toast } from './toast'

interface Host {
  fields: { Mobile: string; smsCaptcha: string }
  formError: Ref<string>
  /** Shows a text under the fields and as a toast. */
  complain: (text: string) => void
  renewPicture: () => void
}

/** The button that sends an SMS code, with its countdown. */
export function useSmsCode({ fields, formError, complain, renewPicture }: Host) {
  const { smsWait, waited, label, startSmsWait } = useSmsWait(renewPicture)
  const sending = ref(false)
  const sendClass = computed(() => sending.value || smsWait.value > 0)
  const sendLabel = computed(() => (sending.value ? '发送中' : label.value))

  async function sendCode() {
    // A second call while the first is under way, or during the countdown, sends nothing.
    if (sendClass.value) return
    if (!fields.Mobile) return complain('请输入手机号或登录账号')
    if (!fields.smsCaptcha) return complain('请先填写图形验证码')
    sending.value = true
    waited.value = false
    try {
      const ask = { Mobile: fields.Mobile, Captcha: fields.smsCaptcha }
      const answer = await post('Account/SendSmsCode', ask, { timeout: patience })
      const sent = answer.code === '1' && answer.result === 'Ok'
      // After other refusals the typed picture code stays.
      if (sent || answer.result === 'captcha') fields.smsCaptcha = ''
      if (sent) {
        formError.value = ''
        void toast('success', answer.maskedMobile ? `已发送至绑定手机${answer.maskedMobile}` : '验证码已发送')
        startSmsWait()
      } else {
        complain(smsFailMessage(answer))
        if (answer.result === 'captcha') renewPicture()
      }
    } catch (failure) {
      complain(smsRefusedMessage(failure as RequestFailure))
    } finally {
      // Runs after success, refusal and failure alike; otherwise `sendClass` would stay true and
      // block further calls.
      sending.value = false
    }
  }

  return { smsWait, sendClass, sendLabel, sendCode }
}
