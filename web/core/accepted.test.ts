// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { accepted, confirmRefusal, quietly, resultOf, saveRefusal, understood } from './accepted'
import { RequestFailure } from './requests'
import { say } from './say'
import { session } from './session'

it('whoever shows failures itself gets the result, or the reason in place of one', async () => {
  expect(await resultOf(Promise.resolve({ code: '1', result: '' }))).toBe('')
  await expect(resultOf(Promise.resolve({ code: '0', result: '没有权限' }))).rejects.toMatchObject({
    reason: '没有权限'
  })
  await expect(resultOf(Promise.resolve(undefined as never))).rejects.toMatchObject({ status: 200 })
})

it.each([
  [{ code: '1', result: { status: '0', msg: '库存不足' } }, '库存不足'],
  [{ code: '1', result: { status: -2 } }, '失败'],
  [{ code: '1', result: { status: '7' } }, undefined],
  [{ code: '1', result: null }, undefined],
  [{ code: '-1', result: '已被删除' }, '已被删除'],
  [{} as never, '失败']
])('%j: why a save failed, if it did', (answer, reason) => expect(saveRefusal(answer, '失败')).toBe(reason))

it.each([
  [{ code: '1', result: { status: -1, msg: '已发货' } }, '已发货'],
  [{ code: '1', result: { status: 0 } }, undefined],
  [{ code: '2', result: '短信没有发出' }, '短信没有发出']
])('%j: why something was not confirmed, if it was not', (answer, reason) =>
  expect(confirmRefusal(answer, '失败')).toBe(reason)
)

it('tells of a result that can not be read, as of a refusal, and gives nothing', async () => {
  const error = vi.spyOn(say, 'error').mockReturnValue()
  vi.spyOn(console, 'error').mockReturnValue()
  const first = (result: unknown) => understood(Promise.resolve({ code: '1', result }), rows => (rows as string[])[0])
  expect(await first(['桂花糕'])).toBe('桂花糕')
  expect(error).not.toHaveBeenCalled()
  expect(await first(null)).toBeUndefined()
  expect(error).toHaveBeenCalledExactlyOnceWith('服务器的回复无法识别')
})

it.each([
  ['an answer', () => Promise.resolve({ code: '1', result: ['清茶会员'] } as const)],
  ['a failure', () => Promise.reject(new RequestFailure())]
])('%s to a login that has ended since reaches nobody', async (_name, answer) => {
  const error = vi.spyOn(say, 'error').mockClear()
  session.set('SessionKey', 'of the old shop')
  const asked = [accepted(answer()), quietly(answer())]
  const raw = expect(resultOf(answer())).rejects.toMatchObject({ status: 401 })
  session.set('SessionKey', 'of the new shop')
  await raw
  expect(await Promise.all(asked)).toEqual([undefined, undefined])
  expect(error).not.toHaveBeenCalled()
})
