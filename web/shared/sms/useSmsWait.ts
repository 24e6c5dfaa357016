import { computed, getCurrentScope, onScopeDispose, ref } from 'vue'

/** The wait between two SMS codes, and what the button that asks for them says. `ended` is called when it is over. */
export function useSmsWait(ended?: () => void) {
  /** Seconds left; the button rests until there are none. */
  const smsWait = ref(0)
  /** One wait is over. */
  const waited = ref(false)
  const label = computed(() => {
    if (smsWait.value) return `${smsWait.value}秒后重新获取`
    return waited.value ? '重新获取' : '获取验证码'
  })
  let timer: ReturnType<typeof setInterval> | undefined

  function startSmsWait(seconds = 60) {
    clearInterval(timer)
    smsWait.value = seconds
    timer = setInterval(() => {
      if (--smsWait.value) return
      clearInterval(timer)
      waited.value = true
      ended?.()
    }, 1000)
  }
  if (getCurrentScope()) onScopeDispose(() => clearInterval(timer))

  return { smsWait, waited, label, startSmsWait }
}
