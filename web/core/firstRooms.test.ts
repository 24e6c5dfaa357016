// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { keepFirstRooms, takeFirstRooms } from './firstRooms'

const answer = { code: '1', result: [] } as const

it('gives the rooms of a login to that login alone, once and only as news', () => {
  vi.useFakeTimers()
  const read = (login: string) => {
    sessionStorage.setItem('SessionKey', login)
    // The fake clock has to drive `performance.now` as well, or advancing the timers would not age
    // the rooms.
    keepFirstRooms({ at: performance.now(), answer: answer as never })
  }
  read('one')
  expect(takeFirstRooms()?.answer).toBe(answer)
  expect(takeFirstRooms()).toBeUndefined()

  read('one')
  // The login is compared when the rooms are taken, so changing the key after keeping them is
  // enough.
  sessionStorage.setItem('SessionKey', 'another')
  expect(takeFirstRooms()).toBeUndefined()

  read('one')
  // Past the limit of 5000 ms, so even the same login gets nothing.
  vi.advanceTimersByTime(6000)
  expect(takeFirstRooms()).toBeUndefined()
  vi.useRealTimers()
})
