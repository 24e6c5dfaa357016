import { EventEmitter } from 'node:events'
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'
import { closeBrowser } from './browser'
import { options } from './options'
import { isOnlyCopy } from './singleCopy'
import type { BrowserWindow } from './windows'

export const windows = new Set<BrowserWindow>()

class App extends EventEmitter {
  readonly name = '栖岚智慧管理系统'
  readonly isPackaged = options.packaged ?? false
  private ending?: Promise<void>
  private isQuitting = false

  /** Every module of the shell has run by then. */
  whenReady = () => new Promise<void>(resolve => setImmediate(resolve))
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
