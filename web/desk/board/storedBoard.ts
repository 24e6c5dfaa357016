import { onScopeDispose } from 'vue'
import type { RoomCategory } from '../../../contract'
import { session } from '../../core/session'

/**
 * Keeps the board on the workstation as `roomDatas`. Writing 300 rooms takes longer than drawing the one that changed,
 * so it is written when the desk has a quiet moment, once for a burst of changes, and before the page goes.
 */
export function storeBoard(board: () => RoomCategory[]) {
  let waiting: number | undefined

  function write() {
    if (waiting === undefined) return
    clearTimeout(waiting)
    waiting = undefined
    // a session that has ended leaves nothing behind
    if (session.get('SessionKey')) localStorage.setItem('roomDatas', JSON.stringify(board()))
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
