import { covered } from '../../core/covered'
import { currentRoute } from '../../core/router'
import { overPage } from '../kit/overPage'
import BillDialog from './closed/BillDialog.vue'
import { loadDetail } from './closed/loadDetail'

interface BillToShow {
  /** The bill's own id: rows of other records name it `room_bill_id` or `Bill_id`. */
  id: number
  /** Not above 0: it is shown as a sale of goods. Left out, it is shown as a room's bill. */
  roomid?: number
  /** Reads the page's list anew, after goods were taken back or hung bills were settled: these. */
  changed?: (bills: readonly number[]) => unknown
}

/** Shows any bill in full over the page, with what can still be done with it. Ends when it is closed. */
export async function openRoomPhaseDetail({ id, roomid, changed }: BillToShow) {
  const page = currentRoute()
  const isShown = () => currentRoute() === page
  const record = await covered(() => loadDetail(id))
  if (!record || !isShown()) return
  await overPage().open(BillDialog, {
    first: record,
    isSale: roomid !== undefined && !(roomid > 0),
    changed: bills => void (isShown() && changed?.(bills))
  })
}
