/** What is stored under names that begin so outlives a logout: money that was taken, and what nobody has answered. */
export const KEPT = 'ql-kept:'

/**
 * Keeps something on the workstation for the next login. Other pages of the same server may have filled its storage:
 * then the desk works on without.
 */
export function keepHere(key: string, value: string) {
  try {
    localStorage.setItem(key, value)
  } catch {
    // what was kept before tells something else by now
    localStorage.removeItem(key)
  }
}
