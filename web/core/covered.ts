import { ElLoading } from 'element-plus'
import './covered.css'
import { inTime } from './requests'

/** The function keys still reload the page and show its tools. */
function hold(event: KeyboardEvent) {
  if (/^F\d/.test(event.key)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** The kit has one cover for the whole screen: of several that need it, the last one takes it away. */
let needed = 0
export const isCovered = () => needed > 0

let uncovered = -Infinity
/** When the screen was covered last. */
export const uncoveredAt = () => uncovered

/** Keeps fingers and keys off the screen while something runs that must not be started twice or left in the middle. */
export async function cover<Result>(work: () => Promise<Result>, text = '加载中'): Promise<Result> {
  const loading = ElLoading.service({ text, fullscreen: true, lock: true, customClass: 'covered' })
  loading.setText(text)
  needed++
  addEventListener('keydown', hold, true)
  try {
    return await work()
  } finally {
    if (!--needed) {
      uncovered = performance.now()
      removeEventListener('keydown', hold, true)
      loading.close()
    }
  }
}

/** The same for work of requests: none of them waits longer than 20 s, so that no slow one holds the desk. */
export const covered = <Result>(work: () => Promise<Result>, text?: string): Promise<Result> =>
  cover(() => inTime(work), text)
