/*
 * Checks that reading, keeping and dropping records all end although the database stays silent.
 */
import { expect, it, vi } from 'vitest'
import { lastingRecords } from './lasting'
import { unansweredTries } from './unanswered'

it('a storage that never answers holds up nobody for long', async () => {
  vi.useFakeTimers()
  // This request never calls `onsuccess` or `onerror`, so only a time limit can end the wait.
  vi.stubGlobal('indexedDB', { open: () => ({}) })
  const { keep, drop } = lastingRecords('till', 'payments')
  const ended = vi.fn()
  void Promise.all([unansweredTries('7'), keep({ id: '7' }), drop('7')]).then(ended)
  await vi.advanceTimersByTimeAsync(5000)
  // `keep` gives false only when the spare store has not taken the record either.
  expect(ended).toHaveBeenCalledWith([[], false, undefined])
})
