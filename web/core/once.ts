import { ref } from 'vue'
import { progress } from './progress'

const LOCK = 3000

/** An action with its lock: `busy` while it can't be called, `running` while it has not ended. */
export type Once<Args extends unknown[] = [], Result = unknown> = {
  (...args: Args): Promise<Awaited<Result> | undefined>
  readonly busy: boolean
  readonly running: boolean
}

export const isOnce = (action: unknown): action is Once => typeof action === 'function' && 'busy' in action

/**
 * For what saves or sends: one at a time, locked until it has ended and at least 3000 ms. A call while it is locked
 * does nothing and gives undefined. What sent nothing (a field is missing) or ended with an error that was told may be
 * repeated at once, and so may a result that `isOver`: the next call is other work. A button and the Enter key of a field
 * share one `once()`, and so one lock.
 */
export function once<Args extends unknown[], Result>(
  action: (...args: Args) => Result,
  isOver?: (result: Awaited<Result>) => boolean
): Once<Args, Result> {
  const busy = ref(false)
  const running = ref(false)
  async function run(...args: Args): Promise<Awaited<Result> | undefined> {
    if (busy.value) return undefined
    busy.value = running.value = true
    const { sent, errors } = progress
    const rest = new Promise(resolve => setTimeout(resolve, LOCK))
    let sentAtOnce: number | undefined
    let ends = false
    try {
      const ending = action(...args)
      // what has only opened a dialog has sent nothing, whatever that one loads
      if (!(ending instanceof Promise)) sentAtOnce = progress.sent
      const result = await ending
      ends = isOver?.(result) === true
      return result
    } finally {
      running.value = false
      if (ends || (sentAtOnce ?? progress.sent) === sent || progress.errors > errors) busy.value = false
      else void rest.then(() => (busy.value = false))
    }
  }
  return Object.defineProperties(run, {
    busy: { get: () => busy.value },
    running: { get: () => running.value }
  }) as unknown as Once<Args, Result>
}
