import { EventEmitter } from 'node:events'
import { pathToFileURL } from 'node:url'
import type { BrowserWindowConstructorOptions } from 'electron'
import { app, windows } from './app'
import { WebContents } from './contents'

export class BrowserWindow extends EventEmitter {
  static getAllWindows = () => [...windows]

  readonly webContents: WebContents
  private destroyed = false

  constructor({ width, height, show = true, webPreferences }: BrowserWindowConstructorOptions) {
    super()
    windows.add(this)
    this.webContents = new WebContents({ width, height, hidden: !show }, webPreferences, {
      mayClose: () => this.mayClose(),
      closed: () => this.gone()
    })
    app.emit('web-contents-created', {}, this.webContents)
  }

  loadURL = (address: string) => this.webContents.loadURL(address)
  loadFile = (path: string) => this.webContents.loadURL(pathToFileURL(path).href)
  isDestroyed = () => this.destroyed

  close() {
    if (this.mayClose()) void this.webContents.mayLeave().then(may => may && this.destroy())
  }

  /** The shell hears of it before the page does. */
  private mayClose() {
    let refused = false
    this.emit('close', { preventDefault: () => (refused = true) })
    return !refused
  }

  destroy() {
    this.webContents.close()
    this.gone()
  }

  show() {
    this.webContents.bringToFront()
  }

  // the browser's own windows come back by themselves when their page is shown
  isMinimized = () => false
  restore() {}

  // the browser's windows have no menu, and the system's window manager places them
  setMenuBarVisibility() {}
  setAutoHideMenuBar() {}
  removeMenu() {}
  setPosition() {}
  showInactive() {}

  private gone() {
    if (this.destroyed) return
    this.destroyed = true
    windows.delete(this)
    this.emit('closed')
    if (!windows.size) app.lastClosed()
  }
}
