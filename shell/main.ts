import { app, BrowserWindow, Menu } from 'electron'
import { registerIpc } from './channels'
import { openDevices } from './devices'
import { lockWebContents } from './guards'
import { createTray } from './tray'
import { checkForUpdate } from './update/check'
import { createWindow } from './window'

let started = false

app.on('web-contents-created', (_event, contents) => lockWebContents(contents))

app.on('window-all-closed', () => {
  // the status window of an update that came to nothing closes before the main window is there
  if (started && process.platform !== 'darwin') app.quit()
})

void app.whenReady().then(async () => {
  if (app.isPackaged) removeMenu()
  registerIpc()
  openDevices()
  if (await checkForUpdate()) return
  createWindow()
  started = true
  createTray()
  app.on('activate', () => {
    if (!BrowserWindow.getAllWindows().length) createWindow()
  })
})

/** On macOS, copying and pasting by keys goes through the menu: its entries stay, unseen. */
function removeMenu() {
  if (process.platform !== 'darwin') return Menu.setApplicationMenu(null)
  const editing = (['undo', 'redo', 'cut', 'copy', 'paste', 'selectAll'] as const).map(role => ({
    role,
    visible: false,
    acceleratorWorksWhenHidden: true
  }))
  Menu.setApplicationMenu(Menu.buildFromTemplate([{ label: app.name, submenu: [...editing, { role: 'quit' }] }]))
}
