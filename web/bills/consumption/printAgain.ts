import type { ListedBill } from '../../../contract'
import { loadDetail } from '../../shared/bill/closed/loadDetail'
import { openRoomPhaseDetail } from '../../shared/print/printer'

/** Prints the receipt of a bill once more; a merged one is on that of its main bill. */
export async function printAgain({ Id, ishebing, roomid, isfreename }: ListedBill) {
  const id = ishebing > 0 ? ishebing : Id
  // what was hung, only the bill itself knows
  const hung = isfreename === '挂单' ? await loadDetail(id) : undefined
  if (isfreename === '挂单' && !hung) return
  await openRoomPhaseDetail(id, roomid > 0 ? undefined : 1, isfreename, hung?.gdmoney)
}
