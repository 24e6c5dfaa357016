/*
 * Several windows of one workstation share its storage. Each holds a lock while it lives, so that another one takes over
 * what it has left behind, and nothing that it still sees to itself.
 */

export const ownWindow = `${Date.now()}-${Math.random()}`

const nameOf = (window: string) => `till ${window}`
const lock = async (window: string, work: () => Promise<unknown>) => navigator.locks.request(nameOf(window), work)

void lock(ownWindow, () => new Promise(() => {})).catch(() => {})

/** Does something once a window has gone, one window after the other. */
export const whenGone = (window: string, work: () => Promise<unknown>) =>
  // a page that may hold no locks is taken for the only one
  navigator.locks ? lock(window, work) : work()

/** Whether a window still sees to its money. */
export async function isOpenWindow(window: string) {
  const locks = await navigator.locks?.query()
  return locks?.held?.some(({ name }) => name === nameOf(window)) === true
}
