// npm run check FOLDER [FOLDER ...]: the types of the whole house (an edit here may break what uses it there), and
// lint, format and unit tests of these folders or files alone. Most of the time goes to the types; what was
// known of them at the last check is not read again.
import { spawn } from 'node:child_process'
import { statSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const folders = process.argv.slice(2).map(folder => folder.replace(/\/+$/, ''))
if (!folders.length) {
  console.error('Name a folder: npm run check web/desk')
  process.exit(2)
}

/** Runs a step, and keeps what it says: it is shown below the verdicts, and only where it failed. */
const run = (name, ...command) =>
  new Promise(resolve => {
    const started = Date.now()
    const step = spawn('npx', command, {
      cwd: root,
      shell: process.platform === 'win32',
      env: process.stdout.isTTY ? { FORCE_COLOR: '1', ...process.env } : process.env
    })
    const output = []
    step.stdout.on('data', text => output.push(text))
    step.stderr.on('data', text => output.push(text))
    step.on('close', code => {
      const isPassed = code === 0
      const seconds = Math.round((Date.now() - started) / 1000)
      console.log(`${isPassed ? 'passed' : 'FAILED'}  ${name} (${seconds} s)`)
      resolve({ name, isPassed, output: Buffer.concat(output) })
    })
  })

const paths = folders.map(path => (statSync(root + path).isDirectory() ? `${path}/` : path))

const steps = await Promise.all([
  run('types', 'vue-tsc', '--noEmit', '--incremental', '--tsBuildInfoFile', 'node_modules/.cache/types.json'),
  run('lint', 'eslint', '--max-warnings=0', '--no-error-on-unmatched-pattern', ...folders),
  run('format', 'prettier', '--check', '--log-level=warn', '--ignore-unknown', ...folders),
  run('unit tests', 'vitest', 'run', '--passWithNoTests', '--silent=passed-only', '--reporter=dot', ...paths)
])
const failed = steps.filter(({ isPassed }) => !isPassed)
for (const { name, output } of failed) {
  console.log(`\n— ${name}`)
  process.stdout.write(output)
}
console.log(failed.length ? `\nFAILED: ${failed.map(({ name }) => name).join(', ')}` : '\nAll passed')
process.exitCode = failed.length ? 1 : 0
