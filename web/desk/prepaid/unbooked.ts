import { keyOf, unsaved } from '../../shared/payment/taken'
import type { RoomVisit } from '../visit'

/** What money is taken for at a table, with the bills that are merged into its own. */
export function keysOf({ bill, record }: Pick<RoomVisit, 'bill' | 'record'>) {
  const ids = [bill, ...(record?.mergeBills ?? [])].map(({ Id }) => Id)
  return { bills: ids.map(keyOf.bill), prepaid: ids.map(keyOf.prepaid) }
}

/** What was prepaid by phone for these bills and is not booked, one payment after the other. */
export const unbooked = (visit: RoomVisit) => unsaved(keysOf(visit).prepaid)
