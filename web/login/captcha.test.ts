/*
 * Checks how a picture is taken out of an answer and how the fetcher treats requests that overlap,
 * fail or bring nothing. The promises are settled by hand, so a test decides the order in which
 * answers arrive. Each outcome is compared with the callbacks that were called and, where it
 * matters, with the number of the request.
 */
import { expect, test, vi } from 'vitest'
import { createCaptchaFetcher, extractImage } from './captcha'

// A nested picture wins over the outer one, an empty nested one gives way to it, and a result that
// is plain text is no picture.
test.each([
  [{ result: { image: 'a' }, image: 'b' }, 'a'],
  [{ result: { image: '' }, image: 'b' }, 'b'],
  [{ code: '0', result: '稍后再试' }, ''],
  [undefined, '']
])('the picture of %j is "%s"', (answer, source) => expect(extractImage(answer)).toBe(source))

/** A fetcher whose requests are answered by hand. */
function handled(allowOverlap: boolean) {
  // Requests lie here in the order of sending, so waiting[0] belongs to generation 1.
  const waiting: { resolve: (answer: { image: string }) => void; reject: (failure: Error) => void }[] = []
  const seen = { applyImage: vi.fn(), onMiss: vi.fn(), onError: vi.fn() }
  const request = () => new Promise<{ image: string }>((resolve, reject) => void waiting.push({ resolve, reject }))
  return { ...seen, waiting, fetcher: createCaptchaFetcher({ request, allowOverlap, ...seen }) }
}

test('a click during a request sends nothing', async () => {
  const { fetcher, waiting, applyImage } = handled(false)
  const first = fetcher.refresh()
  // A skipped click takes no number of its own; it reports that of the request under way.
  expect(await fetcher.refresh()).toEqual({ outcome: 'skipped', generation: 1 })
  expect(waiting).toHaveLength(1)
  waiting[0]!.resolve({ image: 'one' })
  expect(await first).toEqual({ outcome: 'applied', generation: 1 })
  expect(applyImage).toHaveBeenCalledExactlyOnceWith('one')
  expect(fetcher.isInFlight()).toBe(false)
})

test('an overtaken answer or failure is neither shown nor told', async () => {
  const { fetcher, waiting, applyImage, onError } = handled(true)
  // Each refresh runs up to its request at once, so all three are waiting before the first is
  // answered.
  const outcomes = [fetcher.refresh(), fetcher.refresh(), fetcher.refresh()]
  waiting[2]!.resolve({ image: 'newest' })
  waiting[0]!.resolve({ image: 'late' })
  waiting[1]!.reject(new Error('late'))
  expect((await Promise.all(outcomes)).map(({ outcome }) => outcome)).toEqual(['stale', 'stale', 'applied'])
  expect(applyImage).toHaveBeenCalledExactlyOnceWith('newest')
  expect(onError).not.toHaveBeenCalled()
  // Overtaken requests are counted down as well, or the fetcher would seem busy for good.
  expect(fetcher.isInFlight()).toBe(false)
})

test('after a missing picture and after a failure the next request goes out', async () => {
  const { fetcher, waiting, onMiss, onError } = handled(false)
  const empty = fetcher.refresh()
  waiting[0]!.resolve({ image: '' })
  expect((await empty).outcome).toBe('empty')
  const failed = fetcher.refresh()
  waiting[1]!.reject(new Error('no answer'))
  expect(await failed).toEqual({ outcome: 'error', generation: 2 })
  expect([onMiss.mock.calls.length, onError.mock.calls.length]).toEqual([1, 1])
})
