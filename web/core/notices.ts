import { computed, onMounted, onUnmounted, ref, shallowReactive, watch } from 'vue'
import { progress } from './progress'

interface Notice {
  title: string
  /** Always shown as text. */
  message: string
  type?: 'success' | 'error' | 'warning' | 'info'
  /** Milliseconds; 0 stays until it is closed. */
  duration?: number
  onClick?: () => void
  /** The page that a click leads to. Whoever may not see it can't click. */
  to?: string
  /** A click does its work also over an open dialog. All others lead away from it, and so wait until it has closed. */
  anywhere?: boolean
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

/** The open dialogs, by the places for notices in their heads; the last one is on top. */
const dialogs = shallowReactive<symbol[]>([])
export const isDialogOpen = () => dialogs.length > 0

/** Somebody has opened the list over a dialog. */
export const unfolded = ref(false)

/** While a dialog is open, the notices fold into its head: the column would lie over keys and sums. */
const folded = computed(() => isDialogOpen() && !unfolded.value)

// nobody reads what is folded, so its time stands
watch(folded, isFolded => notices.forEach(open => (isFolded ? open.pause() : open.resume())), { flush: 'sync' })

/** Called in the head of a dialog: while it is open, notices fold into it. Tells whether it is the one on top. */
export function usePlaceInHead() {
  const place = Symbol()
  const fold = () => (unfolded.value = false)
  onMounted(() => {
    fold()
    dialogs.push(place)
  })
  onUnmounted(() => {
    fold()
    dialogs.splice(dialogs.indexOf(place), 1)
  })
  return computed(() => dialogs.at(-1) === place)
}

/** Waits until no dialog is open, with what would otherwise open over somebody's work. */
export const whenFree = () =>
  new Promise<void>(resolve => {
    if (!isDialogOpen()) return resolve()
    const stop = watch(isDialogOpen, () => {
      stop()
      resolve()
    })
  })

/** A titled notice at the side of the window. */
export function notice(given: Notice): Pick<OpenNotice, 'close'> {
  const { duration = 4500 } = given
  if (given.type === 'error') progress.errors++
  let timer: ReturnType<typeof setTimeout> | undefined
  const open: OpenNotice = {
    ...given,
    key: ++last,
    close() {
      const at = notices.indexOf(open)
      if (at < 0) return
      clearTimeout(timer)
      notices.splice(at, 1)
      if (!notices.length) unfolded.value = false
      given.onClose?.()
    },
    pause: () => clearTimeout(timer),
    resume() {
      clearTimeout(timer)
      if (duration && !folded.value) timer = setTimeout(open.close, duration)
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
