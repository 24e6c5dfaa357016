import { EventEmitter } from 'node:events'
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { closeBrowser } from './browser'
import { options } from './options'
import type { BrowserWindow } from './windows'

export const windows = new Set<BrowserWindow>()

class App extends EventEmitter {
  readonly name = 'qilan'
  readonly isPackaged = options.packaged ?? false
  private ending?: Promise<void>

  /** Every module of the shell has run by then. */
  whenReady = () => new Promise<void>(resolve => setImmediate(resolve))
  getVersion = () => options.version

  getPath(name: 'userData' | 'temp') {
    const folder = join(options.folder, name)
    mkdirSync(folder, { recursive: true })
    return folder
  }

  quit() {
    for (const window of windows) {
      window.close()
      if (!window.isDestroyed()) return
    }
    this.exit()
  }

  exit(code = 0) {
    this.ending ??= closeBrowser().finally(() => process.exit(code))
  }
}

export const app = new App()
