import { readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { app } from 'electron'

/** Names the version whose update was begun last. */
const file = () => join(app.getPath('userData'), 'update-attempt.txt')

export const noteAttempt = (version: string) => writeFileSync(file(), version)

/**
 * Whether an update to this version was begun and did not take. Told once: that start opens the desk without delay,
 * the next one tries again.
 */
export function attemptFailed(version: string) {
  try {
    const tried = readFileSync(file(), 'utf8')
    rmSync(file())
    return tried === version
  } catch {
    return false
  }
}
