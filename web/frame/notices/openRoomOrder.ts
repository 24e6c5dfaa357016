import { nextTick } from 'vue'
import { isDialogOpen } from '../../core/notices'
import { shown, showing } from '../../core/page'
import { go } from '../../core/router'
import { say } from '../../core/say'

const deskRoom = (roomid: number) =>
  shown('rooms')?.()
    .flatMap(category => category.rooms)
    .find(room => String(room.roomid) === String(roomid))

/** The board may still be loading: 13 looks, 300 ms apart. */
async function boardReady() {
  await nextTick()
  for (let look = 1; look < 13 && !shown('rooms')?.().length; look++)
    await new Promise(resolve => setTimeout(resolve, 300))
}

/** Shows the front desk and opens the bill of a table. */
export async function openRoomOrder(roomid: number | string) {
  const id = Number.parseInt(String(roomid), 10)
  if (!id) return
  if (!showing('/index3')) await go('/index3')
  await boardReady()
  // the board may hold the tables of one kind only, or none yet on a slow line
  if (!deskRoom(id)) await shown('getRoomData')?.(-1, 0)
  const room = deskRoom(id)
  // meanwhile somebody has begun something else
  if (isDialogOpen() || !showing('/index3')) return
  if (!room) return say.warning('没有定位到这张桌台')
  if (room.state !== 1) return say.success('这桌还没有点单')
  if (shown('findRoom')?.(id)) shown('openRoom')?.(id, 1)
}
