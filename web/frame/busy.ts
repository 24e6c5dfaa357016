import { ElLoading } from 'element-plus'

/** Covers the window while something must not be disturbed, by the keyboard neither. Gives what uncovers it. */
export function busy(text: string) {
  const cover = ElLoading.service({ text, fullscreen: true, lock: true })
  const { activeElement, body } = document
  body.inert = true
  return () => {
    body.inert = false
    cover.close()
    if (activeElement instanceof HTMLElement) activeElement.focus()
  }
}
