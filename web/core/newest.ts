/**
 * Only the newest call's answer counts: an overtaken call never continues after its `await`, neither with an answer
 * nor with a failure. So don't wait for it inside `once()`. `drop()` lets go of the call that is under way.
 */
export function newest<Args extends unknown[], Result>(request: (...args: Args) => Promise<Result>) {
  let last = 0
  const run = (...args: Args) => {
    const mine = ++last
    return new Promise<Result>((resolve, reject) => {
      request(...args).then(
        answer => mine === last && resolve(answer),
        (error: unknown) => mine === last && reject(error)
      )
    })
  }
  return Object.assign(run, { drop: () => void last++ })
}

/**
 * For whoever waits for a `run` that stands on `newest()`: calls that are under way at the same time end together, with the
 * newest of them, whatever came of it.
 */
export function endingTogether<Args extends unknown[]>(run: (...args: Args) => Promise<void>) {
  let last = 0
  let end: () => void
  let ended: Promise<void> | undefined
  return (...args: Args): Promise<void> => {
    const mine = ++last
    ended ??= new Promise(resolve => (end = resolve))
    void run(...args).finally(() => {
      if (mine !== last) return
      ended = undefined
      end()
    })
    return ended
  }
}

/**
 * For what is asked anew at every push: an answer counts unless a newer one has come before it. In a busy shop the next
 * push may always come before the answer to the last one, and waiting for the newest would show nothing.
 */
export function inOrder<Result>(request: () => Promise<Result>) {
  let asked = 0
  let heard = 0
  return () => {
    const mine = ++asked
    return new Promise<Result>((resolve, reject) => {
      request().then(
        answer => {
          if (mine < heard) return
          heard = mine
          resolve(answer)
        },
        (error: unknown) => mine === asked && reject(error)
      )
    })
  }
}
