import { join } from 'node:path'
import { app, BrowserWindow, dialog } from 'electron'
import { addressOf, isCashierPage, resolveCashier } from './cashier'
import { offerEditing } from './editMenu'
import { keepInPlace, offerDevTools } from './guards'
import { inlinePage, textAsHtml } from './inlinePage'

let current: BrowserWindow | undefined

export const mainWindow = () => current

/** A download or a newer navigation took the place of this one; nothing is wrong. */
const ABORTED = -3

/** In ms. A page that dies again so soon would do so for ever. */
const AT_ONCE = 60_000

export function createWindow() {
  const window = new BrowserWindow({
    width: 1360,
    height: 800,
    minWidth: 1024,
    minHeight: 700,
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
  offerEditing(window.webContents)
  offerDevTools(window.webContents)

  const cashier = resolveCashier()
  const { webContents } = window
  const showFailure = () => {
    const heading = `收银台页面没有打开：${textAsHtml(cashier.value)}`
    const style = 'body { font-family: sans-serif; padding: 48px; color: #223 }'
    const page = inlinePage('栖岚', style, `<h2>${heading}</h2><p>请检查网络后再重新打开。</p>`)
    window.loadURL(page).catch(() => {}) // the window was closed
  }
  keepInPlace(webContents, address => isCashierPage(cashier, address))
  webContents.on('will-redirect', event => {
    if (!event.isMainFrame || isCashierPage(cashier, event.url)) return
    event.preventDefault()
    showFailure()
  })
  // the window's own frame never holds another page than the cashier's and the one that tells of its failure
  webContents.on('did-fail-load', (_event, code, _description, address, isMainFrame) => {
    if (isMainFrame && code !== ABORTED && address && !address.startsWith('data:')) showFailure()
  })
  webContents.on('will-prevent-unload', () => void askToClose(window))
  let died = 0
  webContents.on('render-process-gone', () => {
    const diedAtOnce = Date.now() - died < AT_ONCE
    died = Date.now()
    // nothing can be loaded while this is told
    setImmediate(() => {
      if (window.isDestroyed() || !isCashierPage(cashier, webContents.getURL())) return
      if (diedAtOnce) showFailure()
      else webContents.reload()
    })
  })
  loadCashier(window)
}

/** The page holds money that it can store nowhere, and wants to stay. Whoever closes the window all the same can. */
async function askToClose(window: BrowserWindow) {
  const { response } = await dialog.showMessageBox(window, {
    type: 'warning',
    title: '栖岚智慧管理系统',
    message: '收到的款还没有保存，现在关闭就不会再提醒。',
    buttons: ['留在收银台', '仍然关闭'],
    defaultId: 0,
    cancelId: 0,
    noLink: true
  })
  if (response === 1 && !window.isDestroyed()) window.destroy()
}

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
  const { webContents } = current
  if (webContents.isCrashed() || !isCashierPage(resolveCashier(), webContents.getURL())) loadCashier(current)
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
