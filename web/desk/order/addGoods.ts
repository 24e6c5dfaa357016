import { say } from '../../core/say'
import { loadClasses } from '../../shared/goods/useGoodsList'
import type { RoomVisit } from '../visit'
import AddGoodsDialog from './AddGoodsDialog.vue'

/** Picks goods and puts them on the bill of the room. */
export async function addGoods(visit: RoomVisit) {
  const classes = await loadClasses().catch((error: unknown) => say.failure(error))
  const { dialogs } = visit.desk
  if (!classes || dialogs.isOpen(AddGoodsDialog, visit.room.roomid)) return
  await dialogs.open(AddGoodsDialog, { visit, classes }, visit.room.roomid)
}
