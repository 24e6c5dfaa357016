import type { RoomCategory } from '../../contract'
import type { Shop } from './company'

/** The rooms of a shop as its board shows them now. */
export function board(_shop: Shop): RoomCategory[] {
  return []
}
