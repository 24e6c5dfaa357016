// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { resultOf, saveRefusal } from './accepted'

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
  [{} as never, '失败']
])('%j: why a save failed, if it did', (answer, reason) => expect(saveRefusal(answer, '失败')).toBe(reason))
