import type { Right } from '../../../contract'
import type { IconName } from './icons'

export interface MenuEntry {
  label: string
  /** Only where it stands by itself. */
  icon?: IconName
  path: string
  /** Without this right the entry is missing. Where it has none, the page itself says that it may not be seen. */
  role?: Right
  /** Other addresses that mark this entry. */
  also?: readonly string[]
}

interface MenuGroup {
  label: string
  icon?: IconName
  role?: Right
  entries: readonly MenuEntry[]
  /** Unfolded from the start. */
  isOpen?: boolean
}

export type AreaMenu = readonly (MenuEntry | MenuGroup)[]

export const isGroup = (item: MenuEntry | MenuGroup): item is MenuGroup => 'entries' in item
