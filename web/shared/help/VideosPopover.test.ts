// @vitest-environment happy-dom
import { createApp, nextTick } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { ipcInvoke } from '../../core/bridge'
import { say } from '../../core/say'
import VideosPopover from './VideosPopover.vue'

// Vitest moves these mocks above the imports, so the popover already loads with the fakes.
vi.mock('../../core/bridge', () => ({ ipcInvoke: vi.fn() }))
// Only error exists here; a call of another method of say would throw.
vi.mock('../../core/say', () => ({ say: { error: vi.fn() } }))

let app: ReturnType<typeof createApp>
function place(videoFlag: string) {
  // Set before mounting, so that the popover finds the switch however early it reads it.
  sessionStorage.setItem('videoFlag', videoFlag)
  app = createApp(VideosPopover, { videoName: '开单介绍' })
  app.mount(document.body.appendChild(document.createElement('div')))
}

// Forgets earlier calls, as each case compares the whole list of error messages.
beforeEach(() => vi.clearAllMocks())
afterEach(() => {
  app.unmount()
  document.body.innerHTML = ''
})

it.each(['', '0'])('offers nothing when the switch is "%s"', flag => {
  place(flag)
  expect(document.querySelector('button')).toBe(null)
})

const bytes = new Uint8Array([1, 2, 3])
// Each case gives the answer of the shell and the message expected for it, undefined for none. A
// failure expects the same words as no answer, since getVideo turns a rejection into undefined.
it.each([
  ['nothing', async () => undefined, '暂无视频，请联系售后告诉我们您遇到的问题。'],
  ['a failure', async () => Promise.reject(new Error()), '暂无视频，请联系售后告诉我们您遇到的问题。'],
  ['"error"', async () => 'error' as const, '视频不存在！请重新下载视频插件包！'],
  ['a video', async () => ({ video: bytes, img: 'poster.png' }), undefined]
])('asked for its video and answered with %s', async (_, answer, toast) => {
  vi.mocked(ipcInvoke).mockImplementation(answer)
  place('1')
  document.querySelector('button')!.dispatchEvent(new MouseEvent('mouseenter'))
  // The offer shows up some time after the mouse enters, so it is waited for.
  await vi.waitFor(() => expect(document.querySelector('.offer')).not.toBe(null))
  document.querySelector<HTMLElement>('.offer')!.click()
  await vi.waitFor(() => expect(document.querySelector('video')).not.toBe(null))
  await nextTick()
  expect(ipcInvoke).toHaveBeenCalledWith('getVideo', '开单介绍')
  expect(document.querySelector('h2')!.textContent).toBe('开单介绍视频教程')
  expect(vi.mocked(say.error).mock.calls).toEqual(toast ? [[toast]] : [])
  // The player opens in all four cases, but gets a source only where no message was due.
  await vi.waitFor(() => expect(document.querySelector('video')!.hasAttribute('src')).toBe(!toast))
})
