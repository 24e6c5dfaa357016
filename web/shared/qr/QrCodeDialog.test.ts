// @vitest-environment happy-dom
import { createApp } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import QrCodeDialog from './QrCodeDialog.vue'

// The fake image address carries the encoded text itself, so `src` or `href` tells which code is
// shown.
vi.mock('qrcode', () => ({ toDataURL: async (text: string) => `data:image/png,${text}` }))

/**
 * The type of a mounted app does not know these methods, hence the cast through `unknown` below.
 */
interface Dialog {
  show(text: string, mode?: object, order?: object): void
  close(): void
}

let app: ReturnType<typeof createApp>
let dialog: Dialog
const text = () => document.querySelector('.app-dialog')!.textContent!

beforeEach(() => {
  app = createApp(QrCodeDialog)
  dialog = app.mount(document.body.appendChild(document.createElement('div'))) as unknown as Dialog
})
afterEach(() => {
  app.unmount()
  document.body.innerHTML = ''
})

it('shows a room to print and save, then an order to pay, each with its own code', async () => {
  // Closing before anything was shown must not throw.
  dialog.close()
  dialog.show('room', { index: 1, title: '大厅 3号' })
  // The code is made asynchronously, so the link has to be waited for.
  await vi.waitFor(() => expect(document.querySelector('a')!.getAttribute('href')).toBe('data:image/png,room'))
  expect(text()).toMatch(/^桌台二维码大厅 3号打印保存$/)

  dialog.show('pay', { index: 0 }, { orderamount: 12.5, billcode: 'XS1', addtime: '2024-03-05' })
  await vi.waitFor(() => expect(document.querySelector('img')!.getAttribute('src')).toBe('data:image/png,pay'))
  expect(text()).toMatch(/^请扫描二维码完成支付￥12.5支付单号：XS1客服：.+创建时间：2024-03-05关闭$/)

  // Without a mode and an order the dialog takes the new code but keeps the order shown before.
  dialog.show('again')
  await vi.waitFor(() => expect(document.querySelector('img')!.getAttribute('src')).toBe('data:image/png,again'))
  expect(text()).toContain('XS1')
})
