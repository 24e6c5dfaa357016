import { quietly } from '../../core/accepted'
import { post } from '../../core/requests'
import { readRoomBill } from '../../shared/bill/record'
import { paidFor } from '../checkout/heldForMoney'

/** Whether this computer has taken money for a bill, or may have: its next checkout counts that, or asks about it. */
const isOwn = (id: number) => paidFor(id).length > 0

/** The names of those rooms whose clock another desk's checkout holds: it stands, and nobody has paused it. */
export async function heldAtCheckout(rooms: readonly { id: number; name: string }[]) {
  const held = await Promise.all(
    rooms.map(async ({ id, name }) => {
      const [row] = (await quietly(post('Default/GetRoomById', { Id: String(id) }))) ?? []
      if (!(Number(row?.pauseminute) > 0)) return []
      const answer = await quietly(post('Tea/GetRoomBill', { roomids: id }))
      const record = answer && readRoomBill(answer)
      return !record || record.pausedUntil || isOwn(record.currentBill.Id) ? [] : [name]
    })
  )
  return held.flat()
}
