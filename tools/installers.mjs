// npm run installers: builds page and shell with the settings of the environment, and this system's installers.
import { spawnSync } from 'node:child_process'
import { fileURLToPath } from 'node:url'
import { build } from 'vite'
import { buildShell } from './buildShell.mjs'

/** Only whoever makes installers needs it, so it is fetched here. */
const builder = 'electron-builder@26.18.1'
const root = fileURLToPath(new URL('..', import.meta.url))

// without these the program would ask the demo shop, and find no update that it may install
const needed = ['QL_STATIC_SERVER', 'QL_FEED_ROOT', 'QL_PUBLISHER_MAC']
const missing = needed.filter(name => !process.env[name]?.trim())
const system = { win32: '--win', darwin: '--mac' }[process.platform]
if (missing.length) stop(`No installers without ${missing.join(', ')}: see settings.ts.`)
if (!system) stop('Installers are made on Windows and on macOS.')

await build({ configFile: `${root}vite.config.ts`, logLevel: 'warn' })
await buildShell(`${root}dist`)
const { status } = spawnSync('npx', ['--yes', builder, system, '--publish=never'], {
  cwd: root,
  stdio: 'inherit',
  shell: process.platform === 'win32'
})
process.exit(status ?? 1)

function stop(reason) {
  console.error(reason)
  process.exit(2)
}
