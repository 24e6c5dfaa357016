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
