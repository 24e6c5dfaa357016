// @vitest-environment happy-dom
import { createApp, h, nextTick, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { settings } from '../../../settings'

/**
 * Vitest moves vi.mock above the imports, so the mocks its factories use have to be hoisted as
 * well.
 */
const { toDataURL, error } = vi.hoisted(() => ({ toDataURL: vi.fn(), error: vi.fn() }))
vi.mock('qrcode', () => ({ toDataURL }))
vi.mock('../../core/say', () => ({ say: { error } }))
import QlPdfSign from './QlPdfSign.vue'

const show = ref(false)
/**
 * Each call replaces the body, so the elements found belong to the app just mounted. The render
 * function reads the ref, and a later change of it therefore reaches the component as a new prop.
 */
function mount() {
  document.body.innerHTML = '<div></div>'
  createApp({ render: () => h(QlPdfSign, { show: show.value }) }).mount(document.body.firstElementChild!)
  const find = (name: string) => document.querySelector<HTMLElement>(name)!
  return { strip: find('footer'), picture: find('img') }
}
const isShown = ({ style }: HTMLElement) => style.display !== 'none'

// The ref outlives a test; without this, what one test showed would still be shown when the next
// one mounts.
beforeEach(() => void (show.value = false))

it('waits unseen with its code, and shows whose product it is while asked to', async () => {
  toDataURL.mockResolvedValue('data:image/png,code')
  const { strip, picture } = mount()
  // The code is drawn asynchronously and is there before anybody asks to see the strip.
  await vi.waitFor(() => expect(picture.getAttribute('src')).toBe('data:image/png,code'))
  expect(toDataURL).toHaveBeenCalledWith(
    settings.brandSiteAddress,
    expect.objectContaining({ width: 160, errorCorrectionLevel: 'M' })
  )
  expect(isShown(strip)).toBe(false)

  show.value = true
  await nextTick()
  expect([isShown(strip), isShown(picture)]).toEqual([true, true])
  expect(strip.textContent).toBe('岚栖岚收银官方 www.qilan.example')
  expect(picture.getAttribute('alt')).toBe('www.qilan.example')
})

it('stands without a code that could not be drawn, and tells nobody', async () => {
  toDataURL.mockRejectedValue(new Error('no canvas'))
  show.value = true
  const { strip, picture } = mount()
  // A timer runs after the pending promise callbacks, so the rejected drawing has been dealt with
  // before anything is checked.
  await new Promise(resolve => setTimeout(resolve))
  expect([isShown(strip), isShown(picture)]).toEqual([true, false])
  expect(error).not.toHaveBeenCalled()
})
