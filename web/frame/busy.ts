import { ElLoading } from 'element-plus'

/** Covers the window while something must not be disturbed. Gives what uncovers it. */
export function busy(text: string) {
  const cover = ElLoading.service({ text, fullscreen: true, lock: true })
  return () => cover.close()
}
