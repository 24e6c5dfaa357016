import { watch, type Ref } from 'vue'
import type { RoomState } from '../../../contract'
import { say } from '../../core/say'
import type { ChosenRoom, Desk } from '../desk'
import { rowOf } from './rooms'

/**
 * For a sheet about a room that is free, booked or maintained: once another desk has changed that, it closes and says
 * so. Not while it does the same itself (`busy`), nor from under other work.
 */
export function closeWithState(
  { board, dialogs }: Desk,
  { roomid, roomname }: ChosenRoom,
  state: RoomState,
  shown: Ref<boolean>,
  busy = () => false
) {
  const isOnTop = dialogs.mark()
  const now = () => rowOf(board.data, roomid)?.state ?? state
  watch(
    () => now() !== state && isOnTop() && !busy(),
    isStale => {
      if (!isStale || !shown.value) return
      shown.value = false
      say.warning(`${roomname}的状态刚刚在别处改变`)
    }
  )
}
