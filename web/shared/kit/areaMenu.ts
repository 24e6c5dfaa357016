import type { IconName } from './icons'

export interface MenuEntry {
  label: string
  /** Only where it stands by itself. */
  icon?: IconName
  /** The entry is missing for whoever may not see this page. */
  path: string
  /** Other addresses that mark this entry. */
  also?: readonly string[]
}

interface MenuGroup {
  label: string
  icon?: IconName
  entries: readonly MenuEntry[]
  /** Unfolded from the start. */
  isOpen?: boolean
}

export type AreaMenu = readonly (MenuEntry | MenuGroup)[]

export const isGroup = (item: MenuEntry | MenuGroup): item is MenuGroup => 'entries' in item

export const entriesOf = (menu: AreaMenu) => menu.flatMap(item => (isGroup(item) ? item.entries : [item]))
