import { join } from 'node:path'
import { app, Menu, Tray } from 'electron'
import { showWindow } from './window'

// held here, or the icon goes away with the next garbage collection
let tray: Tray | undefined

export function createTray() {
  // the menu bar of macOS is lower; a sharp screen takes the file with "@2x" beside it
  const icon = process.platform === 'darwin' ? 'menu-bar.png' : '32x32.png'
  tray = new Tray(join(__dirname, 'build/icons', icon))
  tray.setToolTip('栖岚智慧管理系统')
  tray.setContextMenu(
    Menu.buildFromTemplate([
      { label: '显示', click: showWindow },
      { label: '退出', click: () => app.quit() }
    ])
  )
  tray.on('click', showWindow)
}
