import { ElLoading } from 'element-plus'
import './covered.css'

/** The function keys still reload the page and show its tools. */
function hold(event: KeyboardEvent) {
  if (/^F\d/.test(event.key)) return
  event.preventDefault()
  event.stopImmediatePropagation()
}

/** Keeps fingers and keys off the screen while something runs that must not be started twice or left in the middle. */
export async function covered<Result>(running: Promise<Result>, text = '加载中'): Promise<Result> {
  const cover = ElLoading.service({ text, fullscreen: true, lock: true, customClass: 'covered' })
  addEventListener('keydown', hold, true)
  try {
    return await running
  } finally {
    removeEventListener('keydown', hold, true)
    cover.close()
  }
}
