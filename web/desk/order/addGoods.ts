import { say } from '../../core/say'
import { loadClasses } from '../../shared/goods/useGoodsList'
import { covered } from '../../core/covered'
import type { RoomVisit } from '../visit'
import AddGoodsDialog from './AddGoodsDialog.vue'

/** Picks goods and puts them on the bill of the room. */
export async function addGoods(visit: RoomVisit) {
  const classes = await covered(loadClasses().catch((error: unknown) => say.failure(error)))
  if (classes) await visit.desk.dialogs.open(AddGoodsDialog, { visit, classes }, visit.room.roomid)
}
