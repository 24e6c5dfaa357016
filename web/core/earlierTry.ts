import type { Booking } from './booking'
import type { Try } from './unanswered'

/** After so long nothing arrives any more that isn't there by then, in milliseconds. */
export const UNSURE = 120_000

/** A try from the future is one from before the computer's clock was set back. */
export const mayCome = ({ at }: Pick<Try, 'at'>, now = Date.now()) => Math.abs(now - at) < UNSURE

/**
 * What to do about an earlier try before the next one is sent: 'send' and 'done' need no question. 'wait' asks because it
 * may yet arrive, 'check' because no record tells, and 'again' because it has arrived: that may have been all that was
 * wanted.
 */
export type Step = 'send' | 'done' | 'wait' | 'check' | 'again'

/** Decides from what is known of it; `isThere` is what its record says now. */
export function stepAfter(
  earlier: Try,
  next: Pick<Booking, 'name' | 'work' | 'isOnly' | 'isNew'>,
  isThere: boolean | undefined,
  now?: number
): Step {
  const { name, work, isDone, compares, isAwaited } = earlier
  // one after the other, as fast as they are typed
  if (next.isNew && isAwaited) return 'send'
  // undone since, or never saved; a balance is also back where it was when something else has changed it
  if (isThere === false && (isDone ? !compares : !mayCome(earlier, now))) return 'send'
  if (!isThere && !isDone) return isThere === undefined ? 'check' : 'wait'
  if (next.isNew) return 'again'
  // the next customer's
  if (work !== next.work) return 'send'
  return isThere && (next.isOnly || (work && name === next.name)) ? 'done' : 'again'
}
