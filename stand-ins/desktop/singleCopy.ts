import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { rmSync } from 'node:fs'
import { createServer } from 'node:net'
import { tmpdir, type } from 'node:os'
import { join } from 'node:path'
import { options, tell } from './options'

/** A running copy listens here. The name is short: a system takes no long one. */
const name = `qilan-${createHash('sha1').update(options.folder).digest('hex').slice(0, 16)}`
const pipes = type() === 'Windows_NT'
const door = pipes ? `\\\\.\\pipe\\${name}` : join(tmpdir(), name)

/** The framework answers this at once, so another process does the asking. */
function somebodyIsIn() {
  const knock = `require('node:net').connect(process.argv[1], () => process.exit(0)).on('error', () => process.exit(1))`
  return spawnSync(process.execPath, ['--eval', knock, door]).status === 0
}

/** Whether this is the only copy on its folder; else the running one hears of it through `startedAgain`. */
export function isOnlyCopy(startedAgain: () => void) {
  if (somebodyIsIn()) {
    tell('already open', options.folder)
    return false
  }
  const clear = () => pipes || rmSync(door, { force: true })
  // a copy that was killed has left its own behind
  clear()
  process.once('exit', clear)
  createServer(knocking => {
    knocking.destroy()
    startedAgain()
  })
    .listen(door)
    .unref()
  return true
}
