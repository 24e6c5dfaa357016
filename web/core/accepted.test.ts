// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { accepted, notDone, quietly, resultOf, understood, type DoneBy } from './accepted'
import { RequestFailure } from './requests'
import { say } from './say'
import { session } from './session'

/**
 * The same outcome for four ways of reading. "code 0 or 1" is left out because it takes a code of
 * "0" as done; a case that needs it adds it.
 */
function all(reason: string | undefined): Partial<Record<DoneBy, string | undefined>> {
  return { status: reason, 'code 1': reason, 'result 1': reason, 'result above 0': reason }
}

// An empty text is still a result and must come back as it is, not as a failure.
it('whoever shows failures itself gets the result, or the reason in place of one', async () => {
  expect(await resultOf(Promise.resolve({ code: '1', result: '' }))).toBe('')
  await expect(resultOf(Promise.resolve({ code: '0', result: '没有权限' }))).rejects.toMatchObject({
    reason: '没有权限'
  })
  // Without an answer there is no reason to give, yet it must fail: the empty fallback text still
  // counts as a refusal.
  await expect(resultOf(Promise.resolve(undefined as never))).rejects.toMatchObject({ status: 200 })
})

// what is refused however it is read, and what each way takes for a success
it.each<[answer: unknown, refused: Partial<Record<DoneBy, string | undefined>>]>([
  [{ code: '1', result: { status: -1, msg: '已发货' } }, all('已发货')],
  [{ code: '1', result: { status: '-2' } }, all('失败')],
  [{ code: '1', result: { status: 0, msg: '库存不足' } }, all('库存不足')],
  [{ code: '-1', result: '已被删除' }, all('已被删除')],
  [{ code: '0', result: null, message: '没有权限' }, all('没有权限')],
  [{}, all('失败')],
  [undefined, all('失败')],
  [
    { code: '1', result: { status: '0' } },
    { ...all('失败'), 'code 1': undefined }
  ],
  [
    { code: '2', result: '短信没有发出' },
    { status: undefined, 'code 1': '短信没有发出' }
  ],
  [
    { code: '1', result: null },
    { status: undefined, 'code 1': undefined, 'result 1': '失败', 'result above 0': '失败' }
  ],
  [
    { code: '1', result: 0 },
    { status: undefined, 'code 1': undefined, 'result 1': '失败', 'result above 0': '失败' }
  ],
  [{ code: '1', result: '1' }, all(undefined)],
  [
    { code: '1', result: { status: 7 } },
    { ...all(undefined), 'result 1': '失败' }
  ],
  [
    { code: '0', result: '也绑定了这个开关' },
    { ...all('也绑定了这个开关'), 'code 0 or 1': undefined }
  ]
])('%j: why it was not done, if it was not', (answer, refused) => {
  // Only the ways that a case names are tried, so each row decides what it covers.
  const ways = Object.keys(refused) as DoneBy[]
  expect(Object.fromEntries(ways.map(by => [by, notDone(answer as never, by, '失败')]))).toEqual(refused)
})

it('tells of a result that can not be read, as of a refusal, and gives nothing', async () => {
  const error = vi.spyOn(say, 'error').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  // With null the reader itself throws, after the answer was already accepted by its code.
  const first = (result: string[] | null) => understood(Promise.resolve({ code: '1', result }), rows => rows![0])
  expect(await first(['桂花糕'])).toBe('桂花糕')
  expect(error).not.toHaveBeenCalled()
  expect(await first(null)).toBeUndefined()
  // Exactly once: the failed reading is told, and nothing else along the way speaks up as well.
  expect(error).toHaveBeenCalledExactlyOnceWith('服务器的回复无法识别')
})

it.each([
  ['an answer', () => Promise.resolve({ code: '1', result: ['清茶会员'] } as const)],
  ['a failure', () => Promise.reject(new RequestFailure())]
])('%s to a login that has ended since reaches nobody', async (_name, answer) => {
  // The spy may still hold calls from the test before, which would spoil the last check.
  const error = vi.spyOn(say, 'error').mockClear()
  // The key is read at the moment of each call, so it has to be set before the three calls and
  // changed before anything is awaited.
  session.set('SessionKey', 'of the old shop')
  const asked = [accepted(answer()), quietly(answer())]
  // The expectation is attached at once, so the rejection has a handler by the time it comes. Even
  // a request that failed by itself ends with 401, because the check of the login replaces its
  // error.
  const raw = expect(resultOf(answer())).rejects.toMatchObject({ status: 401 })
  session.set('SessionKey', 'of the new shop')
  await raw
  // Both wrappers turn that 401 into undefined, and not even the one that normally tells of
  // failures may show a message.
  expect(await Promise.all(asked)).toEqual([undefined, undefined])
  expect(error).not.toHaveBeenCalled()
})
