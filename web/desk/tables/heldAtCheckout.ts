import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'
import { readRoomBill } from '../../shared/bill/record'
import { keyOf, takenFor } from '../../shared/payment/taken'

/**
 * The names of those rooms whose clock another desk's checkout holds: it stands, and nobody has paused it. Money that
 * this computer has taken itself is counted at the next checkout.
 */
export async function heldAtCheckout(rooms: readonly { id: number; name: string }[]) {
  const held = await Promise.all(
    rooms.map(async ({ id, name }) => {
      const [row] = (await quietly(post('Default/GetRoomById', { Id: String(id) }))) ?? []
      if (!(Number(row?.pauseminute) > 0)) return []
      const answer = await quietly(post('Tea/GetRoomBill', { roomids: id }))
      const record = answer && readRoomBill(answer)
      return !record || record.pausedUntil || takenFor([keyOf.bill(record.currentBill.Id)]) ? [] : [name]
    })
  )
  return held.flat()
}
