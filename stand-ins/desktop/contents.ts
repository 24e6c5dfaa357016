import { EventEmitter } from 'node:events'
import { readFileSync } from 'node:fs'
import { setTimeout as wait } from 'node:timers/promises'
import type { Rectangle, WebContents as Real, WebPreferences } from 'electron'
import type { CDPSession, Frame, Page } from 'playwright-core'
import { openPage, roads, type WindowShape } from './browser'
import { answer } from './ipc'
import { tell } from './options'
import { contextMenu, preloadScript } from './preload'
import { printers, printToPdf } from './printers'
import { fromBrowser, toBrowser } from './protocol'
import { guardRequests } from './requests'
import { session as desktopSession } from './session'

type OpenHandler = Parameters<Real['setWindowOpenHandler']>[0]

/** The browser would ask its user whether a page may reach this machine and those beside it. */
async function permitNetwork(page: Page, address: string) {
  const { origin } = new URL(toBrowser(address))
  if (origin === 'null') return
  // it holds as long as the session that set it
  const browser = await page.context().browser()!.newBrowserCDPSession()
  for (const name of ['local-network-access', 'local-network', 'loopback-network'] as const) {
    const setting = desktopSession.defaultSession.permits(name, address) ? 'granted' : 'denied'
    // each browser knows some of these names
    await browser.send('Browser.setPermission', { permission: { name }, setting, origin }).catch(() => {})
  }
}

/** By site: each has its own, in whatever window it is shown. */
const zooms = new Map<string, number>()
const siteOf = (address: string) => (URL.canParse(address) && new URL(address).host) || address

/** The window that holds the page; the browser may close it by itself. */
interface Owner {
  mayClose(): boolean
  closed(): void
}

/** The page of a window. Whatever is asked of it waits until the browser has opened it. */
export class WebContents extends EventEmitter {
  readonly mainFrame: { readonly url: string }
  private page?: Page
  private session?: CDPSession
  private bounds?: Rectangle
  private laid = Promise.resolve()
  private opened: Promise<Page>
  /** Counts the loads that the shell itself asked for and that have not ended. */
  private loads = 0
  private hasCrashed = false
  private openHandler: OpenHandler = () => ({ action: 'allow' })

  constructor(shape: WindowShape, preferences: WebPreferences = {}, owner: Owner) {
    super()
    const address = () => this.getURL()
    this.mainFrame = {
      get url() {
        return address()
      }
    }
    this.opened = this.open(shape, preferences, owner)
    this.opened.catch(error => tell('no window', String(error)))
  }

  private async open(shape: WindowShape, preferences: WebPreferences, owner: Owner) {
    const { preload, javascript } = preferences
    const page = await openPage(shape)
    this.page = page
    page.on('close', owner.closed)
    page.on('crash', () => {
      this.hasCrashed = true
      // nothing more can be done with it; the window goes on with another one
      page.off('close', owner.closed)
      this.opened = this.open(shape, preferences, owner)
      void this.opened.then(() => page.close())
      this.emit('render-process-gone', {}, { reason: 'crashed', exitCode: 1 })
    })
    let isReloading = false
    page.on('dialog', box => {
      // the browser's own button closes the window too
      const may = box.type() === 'beforeunload' && (isReloading || this.loads > 0 || owner.mayClose()) && this.isLetGo()
      isReloading = false
      void (may ? box.accept() : box.dismiss())
    })
    let action = 'allow'
    page.on('popup', popup => void (action === 'deny' && popup.close()))
    page.on('requestfailed', request => {
      if (!request.isNavigationRequest() || this.loads) return
      void this.fail(
        request.failure()?.errorText ?? '',
        fromBrowser(request.url()),
        request.frame() === page.mainFrame()
      )
    })
    if (preload) {
      roads.set(page, async (frame, channel, payload) =>
        channel === contextMenu
          ? this.emit(channel, {}, payload)
          : answer(channel, { sender: this, senderFrame: this.frameOf(frame) }, payload)
      )
      await page.addInitScript(preloadScript(readFileSync(preload, 'utf8')))
    }
    const session = await page.context().newCDPSession(page)
    this.session = session
    session.on('Page.windowOpen', ({ url }) => {
      action = this.openHandler({ url } as Parameters<OpenHandler>[0]).action
    })
    session.on('Page.frameRequestedNavigation', ({ reason }) => (isReloading = reason === 'reload'))
    session.on('Page.frameNavigated', ({ frame }) => {
      isReloading = false
      if (frame.parentId) return
      this.lay()
      this.emit('did-navigate', {}, fromBrowser(frame.url))
    })
    await session.send('Page.enable')
    if (javascript === false) await session.send('Emulation.setScriptExecutionDisabled', { value: true })
    await guardRequests(session, (event, url) =>
      event === 'will-navigate' && this.loads > 0 ? true : this.allows(event, url)
    )
    return page
  }

  setZoomFactor(factor: number) {
    if (!(factor > 0)) throw new TypeError("'zoomFactor' must be a double greater than 0.0")
    zooms.set(siteOf(this.getURL()), factor)
    this.lay()
  }

  /** Puts the page's window there and shows the page as far zoomed as its site is. */
  lay(bounds = this.bounds) {
    this.bounds = bounds
    this.laid = this.laid.then(() => this.show()).catch(() => {}) // it was closed
  }

  private async show() {
    await this.opened
    if (!this.bounds || !this.session) return
    const { x: left, y: top, width, height } = this.bounds
    const zoom = zooms.get(siteOf(this.getURL())) ?? 1
    const { windowId } = await this.session.send('Browser.getWindowForTarget')
    // a page that is shown zoomed would keep its size
    await this.session.send('Emulation.clearDeviceMetricsOverride')
    await this.session.send('Browser.setWindowBounds', { windowId, bounds: { left, top, width, height } })
    if (zoom === 1) return
    const view = { width: Math.round(width / zoom), height: Math.round(height / zoom), scale: zoom }
    await this.session.send('Emulation.setDeviceMetricsOverride', { ...view, deviceScaleFactor: 0, mobile: false })
  }

  private frameOf = (frame: Frame) =>
    frame === this.page?.mainFrame() ? this.mainFrame : { url: fromBrowser(frame.url()) }

  private allows(event: 'will-navigate' | 'will-redirect', url: string) {
    let allowed = true
    this.emit(event, { url, isMainFrame: true, preventDefault: () => (allowed = false) })
    return allowed
  }

  /** The page wants to stay; the shell may close it all the same. */
  private isLetGo() {
    let letGo = false
    this.emit('will-prevent-unload', { preventDefault: () => (letGo = true) })
    return letGo
  }

  /** Asks the page before its window closes. */
  async mayLeave() {
    const asks = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }))
    // one that has died, or runs no scripts, holds nobody up
    const isHeld = await Promise.race([this.page?.evaluate(asks).catch(() => false), wait(1000, false)])
    return !isHeld || this.isLetGo()
  }

  private async fail(reason: string, url: string, isMainFrame: boolean) {
    const aborted = reason.includes('ERR_ABORTED')
    // the browser's own page about the failure would else take the place of what is loaded next
    if (isMainFrame && !aborted) await this.page?.waitForURL(/^chrome-error:/, { timeout: 2000 }).catch(() => {})
    this.emit('did-fail-load', {}, aborted ? -3 : -2, reason, url, isMainFrame)
  }

  async loadURL(address: string) {
    this.loads++
    this.hasCrashed = false
    try {
      const page = await this.opened
      await permitNetwork(page, address)
      await page.goto(toBrowser(address), { waitUntil: 'domcontentloaded' })
      this.emit('dom-ready')
      await page.waitForLoadState()
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error)
      this.loads--
      void this.fail(reason.match(/net::\w+/)?.[0] ?? 'net::ERR_ABORTED', address, true)
      throw error
    }
    this.loads--
    this.emit('did-finish-load')
  }

  reload = () => void this.loadURL(this.getURL()).catch(() => {})
  getURL = () => fromBrowser(this.page?.url() ?? '')
  isCrashed = () => this.hasCrashed
  isLoading = () => this.loads > 0 || !this.page
  getPrintersAsync = async () => printers
  executeJavaScript = async (script: string) => (await this.opened).evaluate(script)
  bringToFront = () => void this.page?.bringToFront().catch(() => {})
  close = () => void this.opened.then(page => this.closePage(page)).catch(() => {})
  closeDevTools() {}

  /** The browser keeps a window that is closed in the very moment in which its page arrives. */
  private async closePage(page: Page) {
    for (let tries = 0; this.loads > 0 && tries < 50; tries++) await wait(20)
    await page.close()
  }

  setWindowOpenHandler(handler: OpenHandler) {
    this.openHandler = handler
  }

  print(settings: Parameters<Real['print']>[0], done: (accepted: boolean, reason: string) => void) {
    this.opened
      .then(page => printToPdf(page, settings ?? {}))
      .then(
        () => done(true, ''),
        (error: Error) => done(false, error.message)
      )
  }
}
