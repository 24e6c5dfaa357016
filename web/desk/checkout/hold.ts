import { onScopeDispose } from 'vue'
import { notDone } from '../../core/accepted'
import { inTime, post, RequestFailure } from '../../core/requests'
import { ask as askCashier } from '../../core/say'
import { isPending, keyOf, takenFor } from '../../shared/payment/taken'
import type { Board } from '../desk'

interface Clock {
  isHeld: boolean
  ask(): Promise<boolean>
}
/** By its bill, as the checkout knows it that was opened last: the one before may still be ending. */
const clocks = new Map<number, Clock>()

/** The clock of one bill, which stands while its checkout is open. It is given back once, for this bill. */
export function holdClock(board: Board, roomid: number, id: number) {
  const clock: Clock = { isHeld: false, ask }
  clocks.set(id, clock)
  let asking: Promise<unknown> = Promise.resolve()
  /** Why the clock was not granted: mostly another desk has it. */
  let refused: string | undefined

  /** Asks for the clock, again too: what was granted once counts. False when the server can't be reached. */
  async function ask() {
    const request = post('Tea/deliverpauseTime', { resumeTime: 10, id, pauseid: 0, roomid, state: 9 })
    asking = request.catch(() => {})
    try {
      const answer = await request
      refused = notDone(answer)
      if (refused === undefined) clock.isHeld = true
      return true
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      // it may have been granted all the same, and would let the guest sit for nothing
      clock.isHeld = true
      return false
    }
  }

  /** Whether the customer should be charged here: another desk that has the clock may have done so already. */
  async function mayCharge() {
    // it may have been given back since
    if (refused) await inTime(ask).catch(() => {})
    if (!refused) return true
    const text = `${refused}。客户可能已经在那里付款，请先核实，确认没有付款再收款。`
    return askCashier(text, '提示', { type: 'warning', button: '没有付款，继续收款' })
  }

  function mark() {
    board.heldRoom = roomid
  }
  function unmark() {
    if (board.heldRoom === roomid) board.heldRoom = 0
  }

  /** Lets the clock run on. Tells whether it was held. */
  async function release() {
    await asking
    const { isHeld } = clock
    clock.isHeld = false
    const last = clocks.get(id)
    if (last && last !== clock) {
      // it stands on, for the checkout that was opened since
      last.isHeld ||= isHeld
      return false
    }
    clocks.delete(id)
    // for money that is not on the bill yet the amount has to hold, and another desk is told before it charges once more
    if (!isHeld || takenFor(keyOf.bill(id))) return false
    await post('Tea/deliverResumeTime', { id, state: 9, roomid }, { keepalive: true }).catch(() => {})
    // a checkout that was opened meanwhile may have asked for it before this has arrived
    void clocks.get(id)?.ask()
    return true
  }

  /** Somebody closes or reloads the window. The amount has to hold for money that is on its way, too. */
  function leave() {
    if (!isPending(keyOf.bill(id))) void release()
  }
  addEventListener('pagehide', leave)
  onScopeDispose(() => removeEventListener('pagehide', leave))

  return {
    ask,
    mayCharge,
    mark,
    unmark,
    release,
    get isHeld() {
      return clock.isHeld
    },
    get refused() {
      return refused
    }
  }
}
