import { EventEmitter } from 'node:events'
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { closeBrowser } from './browser'
import { options, tell } from './options'
import { isOnlyCopy } from './singleCopy'
import type { BrowserWindow } from './windows'

export const windows = new Set<BrowserWindow>()

/** What the program was started with, as the framework's browser reads it: when it is ready, and not before. */
class CommandLine {
  private readonly switches = new Set(
    process.argv.flatMap(argument => argument.match(/^--([^=]+)/)?.[1]?.toLowerCase() ?? [])
  )
  hasSwitch = (name: string) => this.switches.has(name)
  removeSwitch = (name: string) => void this.switches.delete(name)
}

class App extends EventEmitter {
  readonly name = '栖岚智慧管理系统'
  readonly isPackaged = options.packaged ?? false
  readonly commandLine = new CommandLine()
  private ending?: Promise<void>
  private isQuitting = false

  /** Every module of the shell has run by then. */
  private readonly ready = new Promise<void>(resolve => setImmediate(resolve)).then(() => {
    const open = ['remote-debugging-port', 'remote-debugging-pipe'].filter(this.commandLine.hasSwitch)
    if (open.length) tell('open to other programs', open.join(' '))
  })
  whenReady = () => this.ready
  getVersion = () => options.version
  requestSingleInstanceLock = () => isOnlyCopy(() => this.emit('second-instance'))

  getPath(name: 'userData' | 'temp') {
    const folder = join(options.folder, name)
    mkdirSync(folder, { recursive: true })
    return folder
  }

  /** A window that refuses to close keeps the application, without the others. */
  quit() {
    this.emit('before-quit')
    this.isQuitting = true
    for (const window of windows) window.close()
    this.isQuitting = false
    if (!windows.size) this.exit()
  }

  /** Who quits hears nothing of the last window. */
  lastClosed() {
    if (!this.isQuitting) this.emit('window-all-closed')
  }

  exit(code = 0) {
    this.ending ??= closeBrowser().finally(() => process.exit(code))
  }
}

export const app = new App()
