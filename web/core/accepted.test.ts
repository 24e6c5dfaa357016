// @vitest-environment happy-dom
import { expect, it } from 'vitest'
import { resultOf } from './accepted'

it('whoever shows failures itself gets the result, or the reason in place of one', async () => {
  expect(await resultOf(Promise.resolve({ code: '1', result: '' }))).toBe('')
  await expect(resultOf(Promise.resolve({ code: '0', result: '没有权限' }))).rejects.toMatchObject({
    reason: '没有权限'
  })
  await expect(resultOf(Promise.resolve(undefined as never))).rejects.toMatchObject({ status: 200 })
})
