import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'

/** Where a bill is, and how it stands: 0 open, 1 paid, 2 cancelled, 9 merged into another. */
export interface BillPlace {
  state: number
  roomid: number
}

/** Where a bill is now; nothing when nobody can tell, null when there is no such bill. */
export async function placeOf(id: number): Promise<BillPlace | null | undefined> {
  const places = await quietly(post('Tea/GetBillRoom', { id }))
  if (places === undefined) return
  const [place] = places ?? []
  return place ? { state: Number(place.state), roomid: Number(place.roomid) } : null
}
