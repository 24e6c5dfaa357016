import type { RoomVisit } from '../visit'
import PrepaidDialog from './PrepaidDialog.vue'

const openPrepaid = (visit: RoomVisit, props: { dire: 1 | -1; surplus?: number }) =>
  visit.desk.dialogs.open(PrepaidDialog, { visit, ...props }, visit.room.roomid)

/** Records money that is paid before the checkout. */
export const addPrepaid = (visit: RoomVisit) => openPrepaid(visit, { dire: 1 })

/** Records that such money was given back. */
export const returnPrepaid = (visit: RoomVisit) => openPrepaid(visit, { dire: -1 })

/** Gives back what was prepaid beyond the amount due; true when it was recorded. */
export const returnSurplus = async (visit: RoomVisit, surplus: number): Promise<boolean> =>
  (await openPrepaid(visit, { dire: -1, surplus })) === true
