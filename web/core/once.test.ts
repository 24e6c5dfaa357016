import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { once } from './once'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('sends once while the request runs, and stays locked for 3000 ms after a quick answer', async () => {
  const send = vi.fn(async (text: string) => text)
  const save = once(send)
  expect(await save('a')).toBe('a')
  expect(await save('b')).toBeUndefined()
  await vi.advanceTimersByTimeAsync(2999)
  expect(save.busy).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(save.busy).toBe(false)
  expect(await save('c')).toBe('c')
  expect(send).toHaveBeenCalledTimes(2)
})

it('stays locked as long as a slow request runs and opens again when it fails', async () => {
  const save = once(() => new Promise((_, reject) => setTimeout(reject, 8000, new Error('no line'))))
  const sent = save().catch((error: Error) => error.message)
  await vi.advanceTimersByTimeAsync(7999)
  expect(save.busy).toBe(true)
  await vi.advanceTimersByTimeAsync(1)
  expect(await sent).toBe('no line')
  expect(save.busy).toBe(false)
})

it('is free at once after an action that sent nothing', async () => {
  const save = once(async () => false)
  await save()
  expect(save.busy).toBe(false)
})
