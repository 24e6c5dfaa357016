/**
 * Answers the desktop framework's calls with the machine's Chrome or Chromium. What a hand would do outside the
 * windows is typed: an entry of the tray's menu, a question's button, "tray", "activate", "hid" or "serial"; what it does
 * to them, too: "drag 1920 0", "size 1100 800", "minimize", "maximize", "restore", and "screen 1093 574" for another
 * scaling.
 */
import { createInterface } from 'node:readline'
import { app, windows } from './app'
import { answerQuestion } from './dialog'
import { trays } from './menus'
import { options, tell } from './options'
import { screen } from './screen'
import { session } from './session'

export { app } from './app'
export { dialog } from './dialog'
export { ipcMain } from './ipc'
export { Menu, Tray } from './menus'
export { net, protocol } from './protocol'
export { safeStorage } from './safeStorage'
export { screen } from './screen'
export { session } from './session'
export { BrowserWindow } from './windows'

export const shell = { openExternal: async (address: string) => tell('opened outside', address) }

if (options.platform) Object.defineProperty(process, 'platform', { value: options.platform })
if (options.arch) Object.defineProperty(process, 'arch', { value: options.arch })

createInterface({ input: process.stdin }).on('line', typed => {
  const entry = trays.flatMap(({ menu }) => menu.items).find(({ label }) => label === typed)
  if (answerQuestion(typed)) return
  if (entry) entry.click?.(undefined as never, undefined, undefined as never)
  else if (typed === 'tray') for (const tray of trays) tray.emit('click')
  else if (typed === 'activate') app.emit('activate')
  else if (typed === 'hid' || typed === 'serial') session.defaultSession.askFor(typed)
  else moveWindow(typed)
})

function moveWindow(typed: string) {
  const [window] = windows
  const [act, one, other] = typed.split(' ').map((part, at) => (at ? Number(part) : part)) as [string, number, number]
  if (act === 'screen') {
    screen.change(one, other)
    window?.followScreen()
  } else if (act === 'drag') window?.setBounds({ x: one, y: other })
  else if (act === 'size') window?.setBounds({ width: one, height: other })
  else if (act === 'minimize' || act === 'maximize' || act === 'restore') window?.[act]()
}

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => app.exit())
