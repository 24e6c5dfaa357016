import { app, shell, type WebContents } from 'electron'
import { isDevToolsChord } from './devToolsChord'

/** Keeps developer tools away from the installed application. */
export function lockWebContents(contents: WebContents) {
  if (!app.isPackaged) return
  contents.on('before-input-event', (event, input) => {
    if (isDevToolsChord(input)) event.preventDefault()
  })
  contents.on('devtools-opened', () => contents.closeDevTools())
}

/** In a window without a menu, nothing else opens them. */
export function offerDevTools(contents: WebContents) {
  if (app.isPackaged) return
  contents.on('before-input-event', (event, input) => {
    if (!isDevToolsChord(input)) return
    // on macOS the menu would close them again
    event.preventDefault()
    contents.toggleDevTools()
  })
}

/** Keeps a web content on the page that the shell gave it; `leave` gets what it wanted to open. */
export function keepInPlace(contents: WebContents, stays: (address: string) => boolean, leave = openOutside) {
  contents.on('will-navigate', event => {
    if (stays(event.url)) return
    event.preventDefault()
    leave(event.url)
  })
  contents.setWindowOpenHandler(({ url }) => {
    leave(url)
    return { action: 'deny' }
  })
}

function openOutside(address: string) {
  if (/^(https?:\/\/|mailto:)/i.test(address)) void shell.openExternal(address)
}
