// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, type App } from 'vue'
import { notice, notices, unfolded, usePlaceInHead, whenFree } from './notices'

const shown = () => notices.map(({ message }) => message)

/** Opens the head of a dialog; what it gives closes it. */
function openDialog() {
  // Set-up and `onMounted` both run inside `mount()`, so this is assigned, and the dialog counted,
  // before `openDialog` returns.
  let isOnTop!: ReturnType<typeof usePlaceInHead>
  const app: App = createApp({ setup: () => ((isOnTop = usePlaceInHead()), () => undefined) })
  app.mount(document.createElement('div'))
  return { isOnTop, close: () => app.unmount() }
}

beforeEach(() => vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  // Goes over a copy, since `close()` splices the list that all tests here share.
  for (const open of [...notices]) open.close()
})

it('lets no time pass for a notice that is folded into a dialog', () => {
  const message = (text: string) => notice({ title: '', message: text, duration: 1000 })
  message('before')
  vi.advanceTimersByTime(900)
  const dialog = openDialog()
  message('meanwhile')
  vi.advanceTimersByTime(60_000)
  expect(shown()).toEqual(['before', 'meanwhile'])
  unfolded.value = true
  // Unfolding starts the full 1000 ms again, not the 100 that were left, so 900 more close
  // neither.
  vi.advanceTimersByTime(900)
  expect(shown()).toHaveLength(2)
  dialog.close()
  // Closing first folds the list and then frees it, so both timers have begun again from 1000 ms.
  vi.advanceTimersByTime(1000)
  expect(shown()).toEqual([])
})

it('folds into the dialog on top, and puts the list away when another one opens', () => {
  const first = openDialog()
  notice({ title: '', message: 'held', duration: 0 })
  unfolded.value = true
  const second = openDialog()
  expect([first.isOnTop.value, second.isOnTop.value, unfolded.value]).toEqual([false, true, false])
  first.close()
  expect(second.isOnTop.value).toBe(true)
  second.close()
})

it('waits with what nobody has asked for until the last dialog has closed', async () => {
  const [first, second] = [openDialog(), openDialog()]
  const free = vi.fn()
  void whenFree().then(free)
  first.close()
  // From two dialogs to one `isDialogOpen()` stays true, so the watcher in `whenFree` doesn't
  // fire. Its callback runs asynchronously, which is why time has to pass before both checks.
  await vi.advanceTimersByTimeAsync(1)
  expect(free).not.toHaveBeenCalled()
  second.close()
  await vi.advanceTimersByTimeAsync(1)
  expect(free).toHaveBeenCalled()
})
