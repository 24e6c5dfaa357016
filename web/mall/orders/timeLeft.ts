import { onScopeDispose, shallowRef } from 'vue'
import { twoDigits } from '../../core/dates'
import { shopNow } from '../../core/shopTime'

/** "07分05秒"; whether an overdue order can still be paid, the server decides. */
export function limitTime(left: number) {
  if (isNaN(left)) return ''
  if (left < 0) return '已逾期'
  const seconds = Math.floor(left / 1000)
  return `${twoDigits(Math.floor(seconds / 60))}分${twoDigits(seconds % 60)}秒`
}

/** The shop's time, second by second. */
export function useSeconds(tick?: (now: Date, last: Date) => unknown) {
  const now = shallowRef(shopNow())
  const timer = setInterval(() => {
    const last = now.value
    now.value = shopNow()
    tick?.(now.value, last)
  }, 1000)
  onScopeDispose(() => clearInterval(timer))
  return now
}
