// npm run check FOLDER [FOLDER ...]: the types of the whole house (an edit here may break what uses it there), and
// lint, format and unit tests of these folders or files alone. All at once, in seconds.
import { spawn } from 'node:child_process'
import { statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const folders = process.argv.slice(2).map(folder => folder.replace(/\/+$/, ''))
if (!folders.length) {
  console.error('Name a folder: npm run check web/desk')
  process.exit(2)
}

/** Runs a step and shows its output once it has ended, so that no step writes into another one's. */
const run = (...command) =>
  new Promise(resolve => {
    const step = spawn('npx', command, {
      cwd: root,
      shell: process.platform === 'win32',
      env: process.stdout.isTTY ? { FORCE_COLOR: '1', ...process.env } : process.env
    })
    const output = []
    step.stdout.on('data', text => output.push(text))
    step.stderr.on('data', text => output.push(text))
    step.on('close', code => {
      process.stdout.write(Buffer.concat(output))
      resolve(code === 0)
    })
  })

// each set of folders keeps what it knows of the types, so that the next check reads only what has changed
const known = `node_modules/.cache/types-${folders.join('+').replace(/[^\w+]/g, '-')}.json`.slice(0, 200)

const passed = await Promise.all([
  run('vue-tsc', '--noEmit', '--incremental', '--tsBuildInfoFile', known),
  run('eslint', '--max-warnings=0', '--no-error-on-unmatched-pattern', ...folders),
  run('prettier', '--check', '--log-level=warn', '--ignore-unknown', ...folders),
  run(
    'vitest',
    'run',
    '--passWithNoTests',
    ...folders.map(path => (statSync(root + path).isDirectory() ? `${path}/` : path))
  )
])
process.exit(passed.every(Boolean) ? 0 : 1)
