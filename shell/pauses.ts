/** In ms. What lives longer has not died again. */
const AT_ONCE = 60_000
const FIRST = 5_000
const LONGEST = 60_000

/**
 * How long a page that has just died is to stay closed, in ms: not at all, or ever longer while each one that follows
 * dies at once as well.
 */
export function pausesAfterDeath(now = () => performance.now()) {
  let died = -Infinity
  let pause = 0
  return () => {
    const lived = now() - died - pause
    died = now()
    pause = lived > AT_ONCE ? 0 : Math.min(pause * 2 || FIRST, LONGEST)
    return pause
  }
}
