/*
 * Keeps one small window that tells how the update is going. showStatus stores the text, opens the
 * window if there is none, and puts the text into the page by script once that is loaded.
 * removeStatus takes the window away, and a later showStatus opens a new one.
 */
import { BrowserWindow } from 'electron'
import { inlinePage } from '../inlinePage'

const style = `
  html, body { height: 100%; margin: 0 }
  body { display: flex; flex-direction: column; align-items: center; justify-content: center;
    background: #22272b; color: #dfbf91; font-family: sans-serif; text-align: center }
  h2 { font-weight: 500 }`

let window: BrowserWindow | undefined
let shown = ''

export function showStatus(text: string) {
  if (text === shown) return
  shown = text
  window ??= openWindow()
  // While the page loads, the text is only stored; did-finish-load then puts in the latest.
  if (!window.webContents.isLoading()) putText(window)
}

/** Goes without asking: the window itself refuses to be closed. */
export function removeStatus() {
  window?.destroy()
  // Otherwise the same text, shown again later, would return early and open no window.
  shown = ''
}

function openWindow() {
  const opened = new BrowserWindow({
    width: 460,
    height: 220,
    title: '栖岚智慧管理系统',
    resizable: false,
    minimizable: false,
    maximizable: false,
    closable: false,
    autoHideMenuBar: true,
    webPreferences: { sandbox: true, contextIsolation: true, nodeIntegration: false }
  })
  opened.on('close', event => event.preventDefault())
  // the application's end takes it away, too
  opened.on('closed', () => (window = undefined))
  opened.webContents.on('did-finish-load', () => putText(opened))
  opened.loadURL(inlinePage('栖岚智慧管理系统', style, '<h2>正在更新</h2><p></p>')).catch(() => {})
  return opened
}

function putText({ webContents }: BrowserWindow) {
  // JSON.stringify makes the text a quoted literal, so quotes in it can't end the script's string.
  const script = `document.querySelector('p').textContent = ${JSON.stringify(shown)}`
  webContents.executeJavaScript(script).catch(() => {}) // the window went in the meantime
}
