// npm test: types, lint, unit tests, the build, and journeys of a person through the built system.
import { spawn } from 'node:child_process'
import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
// the journeys run side by side, each row of them with a browser and a demo shop of its own
const WORKERS = String(Math.max(2, Math.floor(availableParallelism() / 2)))
const counted = { passed: 0, failed: 0 }

// No day may end while the tests run: late in the evening they go by the clocks of another place. On Windows the
// browser would not follow.
if (new Date().getHours() === 23 && process.platform !== 'win32')
  process.env.TZ = new Date().getUTCHours() < 20 ? 'UTC' : 'Asia/Shanghai'

/** Runs a step and shows its output; adds up what its test runner says of itself. */
const run = (name, ...command) =>
  new Promise(resolve => {
    console.log(`\n— ${name}`)
    const started = Date.now()
    const step = spawn('npx', command, {
      cwd: root,
      shell: process.platform === 'win32',
      env: { WORKERS, ...process.env, NO_COLOR: '1' }
    })
    let output = ''
    for (const stream of [step.stdout, step.stderr]) {
      stream.on('data', text => {
        output += text
        process.stdout.write(text)
      })
    }
    step.on('close', code => {
      // Vitest says "Tests  12 passed (12)", Playwright "12 passed (30s)"
      for (const [, count, kind] of output.matchAll(/^\s*(?:Tests\s.*?)?(\d+) (passed|failed)\b(?!.*files?)/gm))
        counted[kind] += Number(count)
      console.log(`${name}: ${code === 0 ? 'done' : 'FAILED'} in ${Math.round((Date.now() - started) / 1000)} s`)
      resolve(code === 0)
    })
  })

const steps = [
  ['Types', 'vue-tsc', '--noEmit'],
  ['Lint', 'eslint', '--max-warnings=0', '.'],
  ['Format', 'prettier', '--check', '--log-level=warn', '.'],
  ['Unit tests', 'vitest', 'run'],
  ['Build', 'vite', 'build', '--logLevel=warn'],
  ['Journeys', 'playwright', 'test'],
  ['Shell', 'playwright', 'test', '-c', 'tests/shell']
]
const failures = []
for (const [name, ...command] of steps) if (!(await run(name, ...command))) failures.push(name)

if (failures.length) console.log(`\nFailed: ${failures.join(', ')}`)
console.log(`\n${counted.passed} passed, ${Math.max(counted.failed, failures.length)} failed`)
process.exit(failures.length ? 1 : 0)
