import { covered } from '../../core/covered'
import { loadClasses } from '../../shared/goods/useGoodsList'
import type { RoomVisit } from '../visit'
import AddGoodsDialog from './AddGoodsDialog.vue'

/** Picks goods and puts them on the bill of the room. */
export async function addGoods(visit: RoomVisit) {
  const isStill = visit.desk.dialogs.mark()
  const classes = await covered(loadClasses)
  if (classes && isStill()) await visit.desk.dialogs.open(AddGoodsDialog, { visit, classes }, visit.room.roomid)
}
