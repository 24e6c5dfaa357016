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

const failures = []

/** Runs a step and shows its output, as a whole where another step runs beside it; adds up what its test runner says. */
const run = (name, command, isBeside = false) =>
  new Promise(resolve => {
    const started = Date.now()
    const step = spawn('npx', command, {
      cwd: root,
      shell: process.platform === 'win32',
      env: { WORKERS, ...process.env, NO_COLOR: '1' }
    })
    let output = `\n— ${name}\n`
    if (!isBeside) process.stdout.write(output)
    for (const stream of [step.stdout, step.stderr]) {
      stream.setEncoding('utf8').on('data', text => {
        output += text
        if (!isBeside) process.stdout.write(text)
      })
    }
    step.on('close', code => {
      if (isBeside) process.stdout.write(output)
      // Vitest says "Tests  12 passed (12)", Playwright "12 passed (30s)"
      for (const [, count, kind] of output.matchAll(/^\s*(?:Tests\s.*?)?(\d+) (passed|failed)\b(?!.*files?)/gm))
        counted[kind] += Number(count)
      console.log(`${name}: ${code === 0 ? 'done' : 'FAILED'} in ${Math.round((Date.now() - started) / 1000)} s`)
      if (code !== 0) failures.push(name)
      resolve()
    })
  })

// the unit tests leave processors idle at times, and what only reads the code cares for no delay
const unitTests = run('Unit tests', ['vitest', 'run'], true)
await run('Types', ['vue-tsc', '--noEmit'], true)
await run('Lint', ['eslint', '--max-warnings=0', '.'], true)
await run('Format', ['prettier', '--check', '--log-level=warn', '.'], true)
await run('Build', ['vite', 'build', '--logLevel=warn'], true)
await unitTests
// these wait for windows and answers: they have the machine to themselves
await run('Journeys', ['playwright', 'test'])
await run('Shell', ['playwright', 'test', '-c', 'tests/shell'])

if (failures.length) console.log(`\nFailed: ${failures.join(', ')}`)
console.log(`\n${counted.passed} passed, ${Math.max(counted.failed, failures.length)} failed`)
process.exit(failures.length ? 1 : 0)
