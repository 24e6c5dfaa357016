import { join } from 'node:path'
import { app, BrowserWindow, screen, type WebContents } from 'electron'
import { addressOf, isCashierPage, resolveCashier } from './cashier'
import { offerEditing } from './editMenu'
import { fitScreen } from './fitScreen'
import { keepInPlace, offerDevTools } from './guards'
import { inlinePage, textAsHtml } from './inlinePage'
import { pausesAfterDeath } from './pauses'
import { askBeforeUnload } from './unload'

let current: BrowserWindow | undefined

export const mainWindow = () => current

/** A download or a newer navigation took the place of this one; nothing is wrong. */
const ABORTED = -3

export function createWindow() {
  const { workAreaSize } = screen.getPrimaryDisplay()
  const window = new BrowserWindow({
    width: Math.min(1360, workAreaSize.width),
    height: Math.min(800, workAreaSize.height),
    title: '栖岚智慧管理系统',
    icon: join(__dirname, 'build/icons/256x256.png'),
    autoHideMenuBar: true,
    webPreferences: {
      preload: join(__dirname, 'preload.cjs'),
      sandbox: true,
      contextIsolation: true,
      nodeIntegration: false,
      devTools: !app.isPackaged,
      // bookings are announced while the window is minimized
      backgroundThrottling: false
    }
  })
  current = window
  window.on('closed', () => (current = undefined))
  lockWindowChrome(window)
  fitScreen(window)
  offerEditing(window.webContents)
  offerDevTools(window.webContents)

  const cashier = resolveCashier()
  const { webContents } = window
  const showFailure = () => showText(window, `收银台页面没有打开：${cashier.value}`, '请检查网络后再重新打开。')
  keepInPlace(webContents, address => isCashierPage(cashier, address))
  webContents.on('will-redirect', event => {
    if (!event.isMainFrame || isCashierPage(cashier, event.url)) return
    event.preventDefault()
    showFailure()
  })
  // the window's own frame never holds another page than the cashier's and those that tell why it isn't there
  webContents.on('did-fail-load', (_event, code, _description, address, isMainFrame) => {
    if (isMainFrame && code !== ABORTED && address && !address.startsWith('data:')) showFailure()
  })
  askBeforeUnload(window)
  reviveCashier(window)
  loadCashier(window)
}

/** Shows a page of the shell's own in place of the cashier's. */
function showText(window: BrowserWindow, heading: string, ...paragraphs: string[]) {
  const style = 'body { font-family: sans-serif; padding: 48px; color: #223 }'
  const texts = paragraphs.map(text => `<p>${textAsHtml(text)}</p>`)
  const page = inlinePage('栖岚', style, `<h2>${textAsHtml(heading)}</h2>${texts.join('')}`)
  window.loadURL(page).catch(() => {}) // the window was closed
}

/** Without its page the shop gets no orders and prints no tickets: one that died is opened again, as often as it takes. */
function reviveCashier(window: BrowserWindow) {
  const { webContents } = window
  const nextPause = pausesAfterDeath()
  let isPausing = false
  webContents.on('render-process-gone', () => {
    // the page that tells of the pause can die as well
    if (isPausing) return
    const pause = nextPause()
    const address = webContents.getURL()
    isPausing = pause > 0
    // nothing can be loaded while this is told
    setImmediate(() => {
      if (window.isDestroyed()) return
      if (!pause) return webContents.reload()
      showText(
        window,
        '收银台页面出错，已经关闭',
        `${pause / 1000} 秒后自动重新打开。在这之前收不到扫码点单和服务呼叫，也不打印厨房小票。`,
        '如果反复出现，请关闭其他程序，或者重新启动电脑。'
      )
    })
    if (pause) setTimeout(revive, pause, address)
  })
  function revive(address: string) {
    isPausing = false
    // whoever has started the program again meanwhile works in it
    if (window.isDestroyed() || isAtWork(webContents)) return
    if (isCashierPage(resolveCashier(), address))
      window.loadURL(address).catch(() => {}) // told by did-fail-load
    else loadCashier(window)
  }
}

const isAtWork = (contents: WebContents) => !contents.isCrashed() && isCashierPage(resolveCashier(), contents.getURL())

function loadCashier(window: BrowserWindow) {
  window.loadURL(addressOf(resolveCashier())).catch(() => {}) // told by did-fail-load
}

export function showWindow() {
  if (current?.isMinimized()) current.restore()
  current?.show()
}

/** Who starts the program once more wants its window, and a cashier page that works in it. */
export function openAgain() {
  // closed, while a last receipt is still printing
  if (!current) return createWindow()
  if (!isAtWork(current.webContents)) loadCashier(current)
  showWindow()
}

/** No menu bar; a platform that lacks one of these steps does without it. */
function lockWindowChrome(window: BrowserWindow) {
  const steps = [
    () => window.setMenuBarVisibility(false),
    () => window.setAutoHideMenuBar(true),
    () => window.removeMenu()
  ]
  for (const step of steps) {
    try {
      step()
    } catch {
      continue
    }
  }
}
