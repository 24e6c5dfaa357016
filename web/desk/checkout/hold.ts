import { onScopeDispose } from 'vue'
import { inTime, post, RequestFailure } from '../../core/requests'
import { isPending } from '../../shared/payment/taken'
import { keyOf } from '../../shared/payment/till'
import type { Board } from '../desk'
import { clocks, giveBack, held, notHeld, type Clock } from './clocks'
import { holdForPaid, paidFor, RENEWED_AFTER } from './heldForMoney'

/** The clock of one bill, which stands while its checkout is open. It is given back once, for this bill. */
export function holdClock(board: Board, roomid: number, id: number) {
  /** Why the clock was not granted: mostly another desk has it. */
  let refused: string | undefined
  const clock: Clock = {
    isHeld: false,
    ask,
    get refused() {
      return refused
    }
  }
  clocks.set(id, clock)
  let asking: Promise<unknown> = Promise.resolve()
  /** Somebody has made sure that the customer hasn't paid there. */
  let isDenied = false

  /** The last answer has granted it. */
  let isGranted = false

  /** Asks for the clock, again too: what was granted once counts. False when the server can't be reached. */
  async function ask() {
    const request = post('Tea/deliverpauseTime', held(id, roomid))
    asking = request.catch(() => {})
    isGranted = false
    try {
      const answer = await request
      refused = notHeld(answer)
      isGranted = refused === undefined
      if (isGranted) clock.isHeld = true
      return true
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      // it may have been granted all the same, and would let the guest sit for nothing
      if (!error.isUnsent) clock.isHeld = true
      return false
    }
  }

  /** Says that another desk has the clock, and so may have taken the money already, until that is denied. */
  async function heldElsewhere() {
    // it may have been given back since
    if (refused) await inTime(ask).catch(() => {})
    return isDenied ? undefined : refused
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
    if (paidFor(id).length) {
      void holdForPaid(id, { isHeld, next: refused ? 0 : Date.now() + RENEWED_AFTER })
      return false
    }
    if (!isHeld) return false
    await giveBack(id, roomid)
    return true
  }

  /** The bill is settled: nobody has to let its clock run on. */
  function forget() {
    if (clocks.get(id) === clock) clocks.delete(id)
  }

  /** Somebody closes or reloads the window. The amount has to hold for money that is on its way, too. */
  function leave() {
    if (!isPending(keyOf.bill(id))) void release()
  }
  addEventListener('pagehide', leave)
  onScopeDispose(() => removeEventListener('pagehide', leave))

  return {
    ask,
    heldElsewhere,
    deny: () => void (isDenied = true),
    mark,
    unmark,
    release,
    forget,
    get isHeld() {
      return clock.isHeld
    },
    get isGranted() {
      return isGranted
    },
    get refused() {
      return refused
    }
  }
}
