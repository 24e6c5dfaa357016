import { onScopeDispose } from 'vue'
import type { RoomCategory } from '../../../contract'
import { session } from '../../core/session'
import { keepHere } from '../../core/workstation'

/**
 * Keeps the board on the workstation as `roomDatas`. Writing 300 rooms takes longer than drawing the one that changed,
 * so it is written when the desk has a quiet moment, once for a burst of changes, and before the page goes.
 */
export function storeBoard(board: () => RoomCategory[]) {
  const login = session.get('SessionKey')
  let waiting: number | undefined

  function write() {
    if (waiting === undefined) return
    clearTimeout(waiting)
    waiting = undefined
    // a session that has ended leaves nothing behind, nor does the shop before a switch
    if (login && session.get('SessionKey') === login) keepHere('roomDatas', JSON.stringify(board()))
  }

  addEventListener('pagehide', write)
  onScopeDispose(() => {
    write()
    removeEventListener('pagehide', write)
  })

  return () => {
    waiting ??= window.setTimeout(write, 3000)
  }
}
