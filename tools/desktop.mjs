// npm run desktop: builds the page and the shell and opens them, with the demo shop behind them. Where the desktop
// framework's own program can't be had, the machine's Chrome or Chromium takes its place.
import { spawn, spawnSync } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { build, preview } from 'vite'
import { findBrowser, installedBrowser } from './browser.mjs'
import { buildShell } from './buildShell.mjs'

const root = fileURLToPath(new URL('..', import.meta.url))
const dist = join(root, 'dist')

/** Electron's package fetches its program when it is first wanted. */
function frameworkProgram() {
  const require = createRequire(import.meta.url)
  const { status } = spawnSync(process.execPath, [require.resolve('electron/install.js')], { stdio: 'ignore' })
  return status === 0 ? require('electron') : undefined
}

function standIn() {
  const screen = process.platform !== 'linux' || process.env.DISPLAY || process.env.WAYLAND_DISPLAY
  const browser = screen && installedBrowser()
  console.log(
    browser
      ? `Electron's program is not to be had here; ${browser} takes its place.`
      : 'Electron and a screen with a browser are not to be had here; the windows open unseen.'
  )
  console.log('Type an entry of the tray menu to choose it: 显示 or 退出.')
  const { version } = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8'))
  const options = { browser: browser || findBrowser(), headless: !browser, folder: join(dist, 'desktop'), version }
  return { program: process.execPath, args: [join(dist, 'shell.cjs')], env: { QL_DESKTOP: JSON.stringify(options) } }
}

const config = { configFile: join(root, 'vite.config.ts') }
process.env.QL_DEMO_SERVER ??= `http://localhost:${process.env.PORT || 5173}/`

const framework = frameworkProgram()
await build({ ...config, logLevel: 'warn' })
await buildShell(dist, { standIn: !framework })
const shop = await preview(config).catch(({ message }) => console.log(`No demo shop is started: ${message}`))

const { program, args, env } = framework ? { program: framework, args: [root] } : standIn()
const desktop = spawn(program, args, { stdio: 'inherit', env: { ...process.env, ...env } })
desktop.on('exit', code => {
  void shop?.close()
  process.exit(code ?? 1)
})
// the desktop hears the same signal and closes its windows first
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => desktop.kill(signal))
