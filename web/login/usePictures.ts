import { ref } from 'vue'
import { post } from '../core/requests'
import { createCaptchaFetcher } from './captcha'
import { toast } from './toast'

/** The pictures of the password form and of the SMS code, each with at most one request under way. */
export function usePictures() {
  const picture = (path: 'Account/RndNum' | 'Account/RndNum?kind=sms') => {
    const source = ref('')
    const tell = () => void toast('warning', '验证码刷新失败，请稍后重试')
    const { refresh } = createCaptchaFetcher({
      request: () => post(path),
      applyImage: image => (source.value = image),
      onMiss: tell,
      onError: tell
    })
    return { source, refresh: () => void refresh() }
  }
  const password = picture('Account/RndNum')
  const sms = picture('Account/RndNum?kind=sms')
  return {
    captchaSrc: password.source,
    smsCaptchaSrc: sms.source,
    renewPicture: password.refresh,
    renewSmsPicture: sms.refresh
  }
}
