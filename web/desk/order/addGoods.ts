/*
 * Opens the goods picker of a room once its classes have come, with the first goods already asked
 * for by the filter kept for the current bill.
 */
import { covered } from '../../core/covered'
import { loadClasses } from '../../shared/goods/useGoodsList'
import { firstGoods } from '../picking/loadGoods'
import type { RoomVisit } from '../visit'
import AddGoodsDialog from './AddGoodsDialog.vue'
import { pickerStateFor } from './pickerState'

/** Picks goods and puts them on the bill of the room. */
export async function addGoods(visit: RoomVisit) {
  const isStill = visit.desk.dialogs.mark()
  const { filter } = pickerStateFor(visit.desk, visit.record?.currentBill)
  const [classes, ahead] = await covered(async () => {
    // Called before the classes are awaited, so neither request waits for the other.
    const ahead = firstGoods(filter)
    return [await loadClasses(), ahead] as const
  })
  // Nothing opens without classes, or when the mark taken before the wait no longer holds.
  if (classes && isStill()) await visit.desk.dialogs.open(AddGoodsDialog, { visit, classes, ahead }, visit.room.roomid)
}
