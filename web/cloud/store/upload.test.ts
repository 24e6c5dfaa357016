// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { pictureFault, shownUpload } from './upload'

// 2 MB is 2 × 1024 × 1024 = 2,097,152 bytes: exactly that passes, one more is refused.
it.each([
  ['image/gif', 2_097_152, undefined],
  ['image/png', 2_097_153, '图片不能超过2MB'],
  ['image/svg+xml', 10, '只支持JPG、PNG、GIF格式'],
  ['', 10, '只支持JPG、PNG、GIF格式']
])('a file of %j with %i bytes: %s', async (type, size, fault) => {
  // The file here is a bare object with no content, so decoding is made to succeed.
  vi.stubGlobal('createImageBitmap', async () => ({ close() {} }))
  expect(await pictureFault({ type, size } as File)).toBe(fault)
})

// A path is completed from the upload address; other schemes than http and https give nothing.
it.each([
  ['/pictures/7', 'http://shop.example/pictures/7'],
  ['https://store.example/a.png', 'https://store.example/a.png'],
  ['javascript:alert(1)', undefined],
  ['data:text/html,x', undefined],
  ['', undefined],
  [undefined, undefined]
])('the address %j is shown as %s', (url, shown) => expect(shownUpload(url, 'http://shop.example/upload')).toBe(shown))
