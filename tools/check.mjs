// npm run check FOLDER [FOLDER ...]: types, lint and unit tests of these folders or files alone, in seconds.
import { spawnSync } from 'node:child_process'
import { mkdirSync, rmSync, statSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const folders = process.argv.slice(2).map(folder => folder.replace(/\/+$/, ''))
if (!folders.length) {
  console.error('Name a folder: npm run check web/desk')
  process.exit(2)
}

mkdirSync(`${root}.tmp`, { recursive: true })
const config = `.tmp/tsconfig.${process.pid}.json`
writeFileSync(
  root + config,
  JSON.stringify({ extends: '../tsconfig.json', include: [...folders, 'web/env.d.ts'].map(path => `../${path}`) })
)
const run = (...args) =>
  spawnSync('npx', args, { cwd: root, stdio: 'inherit', shell: process.platform === 'win32' }).status === 0
const passed = [
  run('vue-tsc', '--noEmit', '-p', config),
  run('eslint', '--max-warnings=0', '--no-error-on-unmatched-pattern', ...folders),
  run(
    'vitest',
    'run',
    '--passWithNoTests',
    ...folders.map(path => (statSync(root + path).isDirectory() ? `${path}/` : path))
  )
]
rmSync(root + config)
process.exit(passed.every(Boolean) ? 0 : 1)
