import { watch } from 'vue'
import { keyOf, rename, till } from '../../shared/payment/till'
import type { Board } from '../desk'

/** Money that is not saved is told by the table where its bill is now, whoever has moved it there. */
export const followMoves = (board: Pick<Board, 'data' | 'find'>) =>
  watch(
    () => moved(board),
    payments => payments.forEach(({ payment, name }) => void rename(payment, name))
  )

function moved({ data, find }: Pick<Board, 'data' | 'find'>) {
  if (!till.size) return []
  const rooms = data.flatMap(({ rooms }) => rooms).filter(({ billid }) => billid)
  return [...till.values()].flatMap(payment => {
    const { key } = payment
    const room = rooms.find(({ billid }) => key === keyOf.bill(billid) || key === keyOf.prepaid(billid))
    const name = room && find(room.roomid)?.title
    return name && name !== payment.name ? [{ payment, name }] : []
  })
}
