/*
 * Plays Electron's window without drawing one: it keeps a state and bounds, passes the visible
 * area on to its web contents and emits the events that the shell listens for. Changes of place or
 * state end in lay, which compares the new bounds with the last ones to decide on move and resize.
 * Closing asks the listeners, then the page, and only then destroys the window. The shared set of
 * windows holds those that are not yet gone.
 */
import { EventEmitter } from 'node:events'
import { pathToFileURL } from 'node:url'
import type { BrowserWindowConstructorOptions, Rectangle } from 'electron'
import { app, windows } from './app'
import { WebContents } from './contents'
import { screen } from './screen'

export class BrowserWindow extends EventEmitter {
  static getAllWindows = () => [...windows]

  readonly webContents: WebContents
  private destroyed = false
  private state: 'normal' | 'minimized' | 'maximized' = 'normal'
  private least = { width: 0, height: 0 }
  /**
   * The bounds to return to. Minimizing and maximizing leave them alone, so restore needs nothing
   * saved.
   */
  private normal: Rectangle
  /** Where it was last seen. */
  private laid: Rectangle

  constructor({ width = 800, height = 600, show = true, webPreferences }: BrowserWindowConstructorOptions) {
    super()
    const { workArea } = screen.getPrimaryDisplay()
    // Centred, with halves dropped: 800 by 600 on a free area of 1920 by 1040 starts at 560, 220.
    this.normal = { x: (workArea.width - width) >> 1, y: (workArea.height - height) >> 1, width, height }
    this.laid = this.normal
    windows.add(this)
    this.webContents = new WebContents({ width, height, hidden: !show }, webPreferences, {
      mayClose: () => this.mayClose(),
      closed: () => this.gone()
    })
    if (show) this.webContents.lay(this.normal)
    app.emit('web-contents-created', {}, this.webContents)
  }

  loadURL = (address: string) => this.webContents.loadURL(address)
  loadFile = (path: string) => this.webContents.loadURL(pathToFileURL(path).href)
  isDestroyed = () => this.destroyed

  close() {
    // The page answers through a promise, so the window still exists when close returns.
    if (this.mayClose()) void this.webContents.mayLeave().then(may => may && this.destroy())
  }

  /** The shell hears of it before the page does. */
  private mayClose() {
    // A listener must call preventDefault while the event is being emitted; afterwards the answer
    // has been given.
    let refused = false
    this.emit('close', { preventDefault: () => (refused = true) })
    return !refused
  }

  /**
   * Asks neither the listeners nor the page.
   */
  destroy() {
    this.webContents.close()
    this.gone()
  }

  show() {
    this.webContents.bringToFront()
  }

  isMinimized = () => this.state === 'minimized'
  isNormal = () => this.state === 'normal'
  minimize = () => this.turn('minimized', 'minimize')
  maximize = () => this.turn('maximized', 'maximize')
  restore = () => this.turn('normal', 'restore')

  private turn(state: typeof this.state, event: string) {
    // Set before the event, so that listeners already see the new state. A minimized window isn't
    // laid, so restoring it to an unchanged place emits neither move nor resize.
    this.state = state
    this.emit(event)
    if (state !== 'minimized') this.lay()
  }

  getBounds() {
    // as Windows tells it
    if (this.isMinimized()) return { x: -32000, y: -32000, width: 160, height: 28 }
    return this.isNormal() ? this.normal : screen.getDisplayMatching(this.normal).workArea
  }

  /** The browser's windows have no frame where nobody sees them. */
  getContentBounds = () => (this.isMinimized() ? { x: 0, y: 0, width: 0, height: 0 } : this.getBounds())

  setMinimumSize(width: number, height: number) {
    this.least = { width, height }
  }

  setBounds(bounds: Partial<Rectangle>) {
    // Sides left out keep their value. With a least width of 400, asking for 200 gives 400.
    const asked = { ...this.normal, ...bounds }
    const width = Math.max(asked.width, this.least.width)
    const height = Math.max(asked.height, this.least.height)
    this.normal = { ...asked, width, height }
    this.lay()
  }

  /** The system itself sees to a maximized window. */
  followScreen() {
    if (this.state === 'maximized') this.lay()
  }

  private lay() {
    // The old place must be read before it is replaced, or nothing would ever seem to have moved.
    const { x, y, width, height } = this.laid
    this.laid = this.getBounds()
    this.webContents.lay(this.laid)
    if (this.laid.x !== x || this.laid.y !== y) this.emit('move')
    if (this.laid.width !== width || this.laid.height !== height) this.emit('resize')
  }

  // the browser's windows have no menu, and a print window lies anywhere
  setMenuBarVisibility() {}
  setAutoHideMenuBar() {}
  removeMenu() {}
  setPosition() {}
  showInactive() {}

  private gone() {
    // Destroying and the contents' own report of closing can both lead here; the second one must
    // not emit closed again. The window leaves the set before the event, and a listener that opens
    // another keeps lastClosed from being called.
    if (this.destroyed) return
    this.destroyed = true
    windows.delete(this)
    this.emit('closed')
    if (!windows.size) app.lastClosed()
  }
}
