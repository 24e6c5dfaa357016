// npm run installers: builds page and shell with the settings of the environment, and this system's installers.
import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'
import { buildShell } from './buildShell.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
/** Only whoever makes installers needs the builder, so it has a lock file of its own. */
const builder = `${root}tools/installers`

// without these the program would ask the demo shop, and find no update that it may install
const needed = ['QL_STATIC_SERVER', 'QL_FEED_ROOT', 'QL_PUBLISHER_MAC']
const missing = needed.filter(name => !process.env[name]?.trim())
const system = { win32: '--win', darwin: '--mac' }[process.platform]
if (missing.length) stop(`No installers without ${missing.join(', ')}: see settings.ts.`)
if (!system) stop('Installers are made on Windows and on macOS.')

run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], builder)
await build({ configFile: `${root}vite.config.ts`, logLevel: 'warn' })
await buildShell(`${root}dist`)
run('node', ['tools/installers/node_modules/electron-builder/cli.js', system, '--publish=never'], root)

/** A step that fails is the last one. */
function run(command, given, cwd) {
  const { status } = spawnSync(command, given, { cwd, stdio: 'inherit', shell: process.platform === 'win32' })
  if (status !== 0) process.exit(status ?? 1)
}

function stop(reason) {
  console.error(reason)
  process.exit(2)
}
