/*
 * Runs the generated update script in a real bash and looks at which bundle it opens in the end.
 * Small scripts, found first through PATH, answer for the system's tools, and each failing case
 * swaps one of them to break one step. Whatever breaks, the old bundle must be opened, with no
 * ".new" or ".old" left beside it.
 */
import { spawnSync } from 'node:child_process'
import { chmodSync, existsSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { macUpdateScript } from './macScript'

let folder: string
let installed: string

/** The system's tools, in place of macOS's own. */
function tool(name: string, script: string) {
  const file = join(folder, 'bin', name)
  writeFileSync(file, `#!/bin/bash\n${script}\n`)
  chmodSync(file, 0o755)
}

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'mac-update-'))
  installed = join(folder, 'qilan.app')
  mkdirSync(join(folder, 'bin'))
  mkdirSync(installed)
  writeFileSync(join(installed, 'version'), 'old')
  // On attach, "$4" is the mount point; on detach it is "$2", and emptying it lets the script's
  // rmdir succeed.
  tool('hdiutil', `[ "$1" = attach ] && mkdir "$4/qilan.app" && echo new > "$4/qilan.app/version" || rm -r "$2"/*`)
  tool('ditto', 'cp -R "$1" "$2"')
  tool('codesign', '')
  // The test asks for 5.1: the script cuts zero parts off the end, so 5.1.0 matches.
  tool('plutil', 'echo 5.1.0')
  // Its failure must not matter, as the script goes on to open the bundle.
  tool('xattr', 'exit 1')
  tool('open', `cat "$1/version" > "${folder}/opened"`)
})
afterEach(() => rmSync(folder, { recursive: true }))

function run() {
  writeFileSync(join(folder, 'update.sh'), macUpdateScript('TEAM', '5.1', installed))
  const env = { ...process.env, PATH: `${join(folder, 'bin')}:${process.env.PATH}` }
  // The last argument is the process to wait for; with none of that id, the waiting loop ends at
  // once.
  spawnSync('/bin/bash', [join(folder, 'update.sh'), 'image.dmg', '999999999'], { env })
  return readFileSync(join(folder, 'opened'), 'utf8').trim()
}

// the script runs on macOS alone; a bash is wherever this project is built but on Windows
test.skipIf(process.platform === 'win32').each([
  ['a signed bundle takes the place of the installed one', () => {}, 'new'],
  ['an image that does not open', () => tool('hdiutil', 'exit 1'), 'old'],
  ['an image without a bundle', () => tool('hdiutil', ''), 'old'],
  ['a copy that breaks off', () => tool('ditto', 'mkdir "$2"; exit 1'), 'old'],
  ['another publisher', () => tool('codesign', 'exit 1'), 'old'],
  ['another version than was promised', () => tool('plutil', 'echo 5.0.3'), 'old'],
  ['a bundle that names none', () => tool('plutil', 'exit 1'), 'old']
])('%s', (_case, prepare, version) => {
  prepare()
  expect(run()).toBe(version)
  expect([`${installed}.new`, `${installed}.old`].filter(existsSync)).toEqual([])
})
