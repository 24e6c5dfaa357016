// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { RequestFailure } from '../../core/requests'

/**
 * `vi.mock` is moved above the imports, so what its factory uses has to be hoisted too.
 */
const said = vi.hoisted(() => ({ success: vi.fn(), error: vi.fn() }))
vi.mock('../../core/say', () => ({ say: said }))
// Only the shrinking is replaced, as it would need a canvas; the size limit and `ImageFault` stay
// the real ones.
vi.mock('./shrinkImage', async original => ({
  ...(await original<object>()),
  shrinkImageFile: async (file: File) => file
}))
import { usePicture } from './usePicture'

/** A server that answers when it is told to. */
function open() {
  // Each request waits here until the test answers it or lets it fail, which puts the order of
  // events in the test's hands.
  const sent: { name: string; answer: (code: string, message?: string) => void; fail: () => void }[] = []
  // `usePicture` registers a clean-up with `onScopeDispose`, which needs a scope around it outside
  // of a component.
  const picture = effectScope().run(() =>
    usePicture({
      otherwise: '照片上传失败',
      send: form =>
        new Promise((resolve, reject) =>
          sent.push({
            name: (form.get('file') as File).name,
            answer: (code, message) => resolve({ code, message }),
            fail: () => reject(new RequestFailure())
          })
        )
    })
  )!
  return { picture, sent }
}
const photo = (name: string, size = 10) => new File([new Uint8Array(size)], name, { type: 'image/png' })
/**
 * A timer runs after the promise callbacks that are already waiting, so an upload gets as far as
 * it can without an answer.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  vi.clearAllMocks()
  let count = 0
  // Numbers the previews, so that a test can tell whose is shown.
  vi.spyOn(URL, 'createObjectURL').mockImplementation(() => `blob:${++count}`)
})

it('is there once the server has it, not from its preview on', async () => {
  const { picture, sent } = open()
  picture.choose(photo('a.png'))
  await settled()
  expect([picture.src, picture.isThere, picture.busy]).toEqual(['blob:1', false, true])
  sent[0]!.answer('1')
  await picture.settled()
  expect([picture.src, picture.isThere, picture.busy]).toEqual(['blob:1', true, false])
})

it('a refusal, a failure and a huge file are said, and leave none', async () => {
  const { picture, sent } = open()
  // A refusal is said in the server's own words if it has some; otherwise, and for a failed
  // request, the general text is said.
  for (const [end, reason] of [
    [() => sent.at(-1)!.answer('0', '看不清'), '看不清'],
    [() => sent.at(-1)!.answer('0'), '照片上传失败'],
    [() => sent.at(-1)!.fail(), '照片上传失败']
  ] as const) {
    picture.choose(photo('a.png'))
    await settled()
    end()
    await picture.settled()
    expect(said.error).toHaveBeenLastCalledWith(reason)
    expect([picture.src, picture.isThere]).toEqual(['', false])
  }
  // Refused at once in `choose`, before any upload begins, so nothing has to be awaited and there
  // are still three requests.
  picture.choose(photo('big.png', 8_388_609))
  expect(said.error).toHaveBeenLastCalledWith('图片太大')
  expect(sent).toHaveLength(3)
})

// The second upload waits for the first to end, whatever its answer. The refusal of the old photo
// is not said, because by then it isn't the newest any more. The preview is blob:2, since the old
// one had already got blob:1.
it('of two photos the newer one stays, and is sent after the older one', async () => {
  const { picture, sent } = open()
  picture.choose(photo('old.png'))
  await settled()
  picture.choose(photo('new.png'))
  await settled()
  expect(sent.map(({ name }) => name)).toEqual(['old.png'])
  sent[0]!.answer('0', '看不清')
  await settled()
  expect(sent.map(({ name }) => name)).toEqual(['old.png', 'new.png'])
  sent[1]!.answer('1')
  await picture.settled()
  expect([picture.src, picture.isThere]).toEqual(['blob:2', true])
  expect(said.error).not.toHaveBeenCalled()
})

it('a stored photo that arrives late covers no newer one', async () => {
  const { picture, sent } = open()
  // Replaced as soon as `fetch` calls its reader, which happens before its first await, so
  // `arrive` is the real one further down.
  let arrive = (_source: string) => {}
  const fetched = picture.fetch(() => new Promise(resolve => (arrive = resolve)))
  // Set before the stored photo has arrived. The photo chosen next takes a higher number, and so
  // the late source is dropped.
  expect(picture.isThere).toBe(true)
  picture.choose(photo('new.png'))
  await settled()
  arrive('data:old')
  sent[0]!.answer('1')
  await Promise.all([fetched, picture.settled()])
  expect([picture.src, picture.isThere]).toEqual(['blob:1', true])
})
