// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { covered } from './covered'

/** Whether the screen is covered, and with what text. */
const cover = () => document.querySelector('.covered:not(.el-loading-fade-leave-active)')?.textContent
/**
 * Gives 1 when a key gets through and 0 when it is held. The listener sits on the window like
 * `hold`, which runs earlier in the capture phase and stops the event there.
 */
const typed = () => {
  const pressed = vi.fn()
  addEventListener('keydown', pressed)
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: '1', bubbles: true }))
  removeEventListener('keydown', pressed)
  return pressed.mock.calls.length
}

it('covers the screen until the last of several has ended', async () => {
  let [endFirst, endSecond] = [() => {}, () => {}]
  const first = covered(() => new Promise<void>(resolve => (endFirst = resolve)), '交班中...')
  await nextTick()
  expect([cover(), typed()]).toEqual(['交班中...', 0])
  // Starts before the first ends, so the count goes 1, 2, 1, 0 and the keys stay held in between.
  const second = covered(() => new Promise<void>(resolve => (endSecond = resolve)), '正在打印交班单')
  endFirst()
  await first
  await nextTick()
  expect([cover(), typed()]).toEqual(['正在打印交班单', 0])
  endSecond()
  await second
  await nextTick()
  expect([cover(), typed()]).toEqual([undefined, 1])
})
