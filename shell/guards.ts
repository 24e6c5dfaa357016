import { app, shell, type Input, type WebContents } from 'electron'

type Key = Pick<Input, 'type' | 'key' | 'code' | 'control' | 'meta' | 'alt' | 'shift'>

/** The key presses that open developer tools or the page's source. */
export function isDevToolsChord({ type, key, code, control, meta, alt, shift }: Key) {
  if (type !== 'keyDown') return false
  if (key === 'F12' || code === 'F12') return true
  const mac = process.platform === 'darwin'
  if (!(mac ? meta : control)) return false
  const letter = key.toLowerCase()
  if (letter === 'u') return !alt && !shift
  if (shift && ['i', 'j', 'c'].includes(letter)) return true
  // with Option held, the key gives another character than its letter
  return mac && alt && (letter === 'i' || code === 'KeyI')
}

export function lockWebContents(contents: WebContents) {
  if (!app.isPackaged) return
  contents.on('before-input-event', (event, input) => {
    if (isDevToolsChord(input)) event.preventDefault()
  })
  contents.on('devtools-opened', () => contents.closeDevTools())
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
  if (/^https?:\/\//i.test(address)) void shell.openExternal(address)
}
