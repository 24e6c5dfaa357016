import { keyOf, takenForAny } from '../../shared/payment/taken'
import type { RoomVisit } from '../visit'

/** For one of several payments that are prepaid on a bill: each is booked by itself. */
export const partOfPrepaid = (id: number, part: string) => `${keyOf.prepaid(id)}/${part}`

/** What was prepaid by phone for this bill, or for one that was merged into it, and is not booked. */
export function unbooked({ bill, record }: RoomVisit) {
  const keys = [bill, ...(record?.mergeBills ?? [])].map(({ Id }) => keyOf.prepaid(Id))
  return takenForAny('prepaid').filter(({ key }) => keys.some(own => key === own || key.startsWith(`${own}/`)))
}
