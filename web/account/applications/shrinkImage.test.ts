// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { shrinkImageFile } from './shrinkImage'

/** What was drawn: sizes, and the quality of a JPEG. */
let drawn: [width: number, height: number, quality?: number][]
/** How large each encoding comes out; null for none at all. */
let sizes: (number | null)[]
/**
 * Shared by all pictures, to see that each is released once, also after a failure.
 */
const close = vi.fn()

beforeEach(() => {
  drawn = []
  sizes = []
  close.mockClear()
  // Has just the two methods that `encoded` calls; nothing is really drawn.
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue({ fillRect() {}, drawImage() {} } as never)
  vi.spyOn(HTMLCanvasElement.prototype, 'toBlob').mockImplementation(function (
    this: HTMLCanvasElement,
    done: BlobCallback,
    type?: string,
    quality?: number
  ) {
    drawn.push([this.width, this.height, quality])
    // The last size stays for all further tries: [1001] is too large each time, while [null, 32,
    // 1000] gives one to each of three tries.
    const size = sizes.length > 1 ? sizes.shift()! : sizes[0]!
    done(size === null ? null : new Blob([new Uint8Array(size)], { type }))
  })
})

/**
 * Only `bytes` makes the file larger or smaller. Width and height come from the stubbed bitmap,
 * since the content is no real picture.
 */
function photo(width: number, height: number, { name = 'a.jpg', type = 'image/jpeg', bytes = 100 } = {}) {
  vi.stubGlobal('createImageBitmap', async () => ({ width, height, close }))
  return new File([new Uint8Array(bytes)], name, { type })
}

// An encoding of 500 bytes would fit, so each refusal is due to the photo itself and comes before
// anything is drawn.
it.each([
  ['a WebP that calls itself a JPEG', { type: 'image/webp' }, 800, '只接收 jpg 或 png'],
  ['one byte above 8 MB', { bytes: 8_388_609 }, 800, '图片太大'],
  ['wider than 8000', {}, 8001, '这张图无法打开'],
  ['without any width', {}, 0, '这张图无法打开']
])('refuses a photo: %s', async (_name, given, width, reason) => {
  sizes = [500]
  await expect(shrinkImageFile(photo(width, 600, given), 1000)).rejects.toThrow(reason)
  expect(drawn).toEqual([])
})

// Side and file size are both the largest still allowed. The factor is 2400 / 8000 = 0.3, so 4000
// becomes 1200. Only the last ending of a name is replaced, and a PNG gets no quality.
it.each([
  ['licence.JPEG', 'image/jpeg', 'licence.jpg'],
  ['scan.2024.png', 'image/png', 'scan.2024.png'],
  ['', 'image/png', 'photo.png']
])('%s comes back as it is called there', async (name, type, expected) => {
  sizes = [500]
  const result = await shrinkImageFile(photo(8000, 4000, { name, type, bytes: 8_388_608 }), 1000)
  expect([result.name, result.type, result.size]).toEqual([expected, type, 500])
  expect(drawn).toEqual([[2400, 1200, type === 'image/jpeg' ? 0.9 : undefined]])
  expect(close).toHaveBeenCalledOnce()
})

it('tries smaller and plainer pictures, and gives up after six', async () => {
  sizes = [1001]
  await expect(shrinkImageFile(photo(4000, 3000), 1000)).rejects.toThrow('图片处理后仍然太大')
  expect(drawn).toEqual([
    [2400, 1800, 0.9],
    [1800, 1350, 0.84],
    [1350, 1013, 0.78],
    [1013, 760, 0.72],
    [760, 570, 0.66],
    [570, 428, 0.6]
  ])
  expect(close).toHaveBeenCalledOnce()
})

it('an encoding that is none counts as a try; a strip ends before it is too thin to read', async () => {
  // None at all and 32 bytes both fail, as a picture must have more than 32; exactly 1000 still
  // fits.
  sizes = [null, 32, 1000]
  await expect(shrinkImageFile(photo(800, 600), 1000)).resolves.toMatchObject({ size: 1000 })
  drawn = []
  sizes = [1001]
  // After the first try 100 by 40 becomes 75 by 30, and 30 is below the shortest side of 32.
  await expect(shrinkImageFile(photo(100, 40), 1000)).rejects.toThrow('图片处理后仍然太大')
  expect(drawn).toHaveLength(1)
})
