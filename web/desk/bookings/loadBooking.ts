import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { confirmed } from '../../core/accepted'

const load = newest((roomid: number) => confirmed(post('Tea/GetRoomBook_Bill', { roomid })))

/** The booking that a room is kept for. */
export async function loadBooking(roomid: number) {
  const answer = await load(roomid)
  return answer?.code === '1' ? answer.result?.[0] : undefined
}
