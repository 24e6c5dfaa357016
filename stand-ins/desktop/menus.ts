import { EventEmitter } from 'node:events'
import type { MenuItemConstructorOptions } from 'electron'
import { tell } from './options'

export class Menu {
  constructor(readonly items: MenuItemConstructorOptions[]) {}
  static buildFromTemplate = (items: MenuItemConstructorOptions[]) => new Menu(items)
  static setApplicationMenu() {}
  /** The browser has a menu of its own, and shows that one. */
  popup() {
    tell('menu', this.items.map(({ label, enabled }) => (enabled === false ? `(${label})` : label)).join(' '))
  }
}

/** The icons beside the clock, for who types their menu entries. */
export const trays: Tray[] = []

export class Tray extends EventEmitter {
  menu = new Menu([])

  constructor(readonly icon: string) {
    super()
    trays.push(this)
  }

  setToolTip(text: string) {
    tell('tray', text)
  }

  setContextMenu(menu: Menu) {
    this.menu = menu
    tell('tray menu', menu.items.map(({ label }) => label).join(' '))
  }
}
