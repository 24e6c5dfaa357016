/** The windows of one computer know of each other by their locks. Those of one that has gone are free. */
export function makeWindows(shown: () => number) {
  interface Lock {
    name: string
    window: number
    begin(): void
    isHeld?: boolean
  }
  let locks: Lock[] = []

  function grant() {
    for (const lock of locks) {
      if (locks.some(({ name, isHeld }) => isHeld && name === lock.name)) continue
      lock.isHeld = true
      lock.begin()
    }
  }
  function free(isFree: (lock: Lock) => boolean) {
    locks = locks.filter(lock => !isFree(lock))
    grant()
  }
  const request = (name: string, work: () => Promise<unknown>) =>
    new Promise((resolve, reject) => {
      const lock: Lock = {
        name,
        window: shown(),
        begin: () =>
          void Promise.resolve()
            .then(work)
            .then(resolve, reject)
            .finally(() => free(other => other === lock))
      }
      locks.push(lock)
      grant()
    })
  const query = async () => ({ held: locks.filter(({ isHeld }) => isHeld) })
  Object.defineProperty(navigator, 'locks', { value: { request, query }, configurable: true })

  return { close: (window: number) => free(lock => lock.window === window) }
}
