import { shallowReactive } from 'vue'

export interface Notice {
  title: string
  /** Always shown as text. */
  message: string
  type?: 'success' | 'error' | 'warning' | 'info'
  /** Milliseconds; 0 stays until it is closed. */
  duration?: number
  onClick?: () => void
  /** A click leaves the notice open. */
  stays?: boolean
  /** Money or the shop's ears depend on it: only a person closes it, or whoever opened it. */
  held?: boolean
  /** It can't be closed by hand. */
  fixed?: boolean
  className?: string
  /** However it closes. */
  onClose?: () => void
}

export interface OpenNotice extends Notice {
  key: number
  close(): void
  /** While somebody reads it, its time stands. */
  pause(): void
  resume(): void
}

/** The open notices, oldest first; `NoticeColumn.vue` draws them. */
export const notices = shallowReactive<OpenNotice[]>([])
let last = 0

/** A titled notice at the side of the window. */
export function notice(given: Notice): Pick<OpenNotice, 'close'> {
  const { duration = 4500 } = given
  let timer: ReturnType<typeof setTimeout> | undefined
  const open: OpenNotice = {
    ...given,
    key: ++last,
    close() {
      const at = notices.indexOf(open)
      if (at < 0) return
      clearTimeout(timer)
      notices.splice(at, 1)
      given.onClose?.()
    },
    pause: () => clearTimeout(timer),
    resume() {
      if (duration) timer = setTimeout(open.close, duration)
    }
  }
  notices.push(open)
  open.resume()
  return open
}

/** Closes every notice on the screen but those that are held. */
export function closeNotices() {
  for (const open of [...notices]) if (!open.held) open.close()
}
