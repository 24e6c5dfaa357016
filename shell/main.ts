import { app, BrowserWindow, Menu } from 'electron'
import { registerIpc } from './channels'
import { openDevices } from './devices'
import { lockWebContents } from './guards'
import { leaving } from './leaving'
import { claimScheme, serveOwnPage } from './ownPage'
import { guardPictures } from './pictures'
import { createTray } from './tray'
import { checkForUpdate } from './update/check'
import { createWindow, mainWindow, openAgain } from './window'

let started = false

claimScheme()

// through these, any program of the same user could look into the page and ask its bridge for the remembered password
if (app.isPackaged) {
  for (const name of ['remote-debugging-port', 'remote-debugging-pipe']) app.commandLine.removeSwitch(name)
}

app.on('web-contents-created', (_event, contents) => lockWebContents(contents))

app.on('before-quit', () => (leaving.isWanted = true))

app.on('window-all-closed', () => {
  // the status window of an update that came to nothing closes before the main window is there
  if (started && (leaving.isWanted || process.platform !== 'darwin')) app.quit()
})

app.on('second-instance', () => {
  leaving.isWanted = false
  if (started) openAgain()
  // an update is under way: its window is all there is
  else BrowserWindow.getAllWindows()[0]?.show()
})

// two copies would both print each kitchen ticket; the second one leaves, and the first one hears of it
if (app.requestSingleInstanceLock()) void app.whenReady().then(start)
else app.exit()

async function start() {
  if (app.isPackaged) removeMenu()
  serveOwnPage()
  guardPictures()
  registerIpc()
  openDevices()
  if (await checkForUpdate()) return
  // who wanted to quit during an update that came to nothing has the desk again
  leaving.isWanted = false
  createWindow()
  started = true
  createTray()
  app.on('activate', () => {
    // a receipt may still be printing, in a window that nobody sees
    if (!mainWindow()) createWindow()
  })
}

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
