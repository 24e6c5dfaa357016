import { ref } from 'vue'

const LOCK = 3000

/**
 * For buttons that save or send: one send at a time, locked until it has ended and at least 3000 ms.
 * A call while it is locked does nothing and gives undefined. `busy` tells the template. An action that found nothing
 * to send (a field is missing) answers false and is not locked.
 */
export function once<Args extends unknown[], Result>(action: (...args: Args) => Result) {
  const busy = ref(false)
  async function run(...args: Args): Promise<Awaited<Result> | undefined> {
    if (busy.value) return undefined
    busy.value = true
    const rest = new Promise(resolve => setTimeout(resolve, LOCK))
    let answer: Awaited<Result> | undefined
    try {
      return (answer = await action(...args))
    } finally {
      if (answer === false) busy.value = false
      else void rest.then(() => (busy.value = false))
    }
  }
  return Object.defineProperty(run, 'busy', { get: () => busy.value }) as typeof run & { readonly busy: boolean }
}
