import { vi } from 'vitest'

interface Waiting {
  at: number
  work: () => unknown
  every?: number
  /** It goes with its window. */
  isPages?: true
}

const turn = setImmediate

/** Ends when nothing is left to do at this moment. */
async function quiet() {
  for (let turns = 0; turns < 3; turns++) await new Promise(turn)
}

/**
 * The time of an evening. It stands until it is passed on, and then everything that waits for it happens in its order.
 * The clock of the test library does the same, but takes a millisecond for each timer.
 */
export function makeClock(start: Date) {
  let now = start.getTime()
  let last = 0
  const waiting = new Map<number, Waiting>()
  const wait = (work: () => unknown, delay = 0, more?: Partial<Waiting>) => {
    waiting.set(++last, { at: now + Math.max(1, delay), work, ...more })
    return last
  }
  const isPages = true
  const stop = (id?: number) => void waiting.delete(id!)
  vi.useFakeTimers({ toFake: ['Date'], now })
  vi.stubGlobal('setTimeout', (work: () => unknown, delay?: number) => wait(work, delay, { isPages }))
  vi.stubGlobal('setInterval', (work: () => unknown, delay = 0) => wait(work, delay, { isPages, every: delay }))
  vi.stubGlobal('clearTimeout', stop)
  vi.stubGlobal('clearInterval', stop)

  function next(end: number) {
    let first: [number, Waiting] | undefined
    for (const each of waiting) if (each[1].at <= end && (!first || each[1].at < first[1].at)) first = each
    return first
  }

  return {
    quiet,
    /** In the shop, whatever becomes of the window. */
    after: (delay: number) => new Promise<void>(resolve => wait(resolve, delay)),
    async pass(milliseconds: number) {
      const end = now + milliseconds
      await quiet()
      for (let first = next(end); first; first = next(end)) {
        const [id, { at, work, every = 0 }] = first
        now = Math.max(now, at)
        vi.setSystemTime(now)
        if (every) first[1].at = now + every
        else waiting.delete(id)
        work()
        await quiet()
      }
      now = end
      vi.setSystemTime(now)
    },
    /** A window has gone, and with it all that it waited for. */
    closeWindow() {
      for (const [id, { isPages }] of waiting) if (isPages) waiting.delete(id)
    }
  }
}
export type Clock = ReturnType<typeof makeClock>
