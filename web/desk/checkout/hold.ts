import { onScopeDispose, watch } from 'vue'
import { notDone, type Answered } from '../../core/accepted'
import { inTime, post, RequestFailure } from '../../core/requests'
import { placeOf } from '../../shared/bill/place'
import { isPending } from '../../shared/payment/taken'
import { isMade, isOfThisShop, keyOf, till } from '../../shared/payment/till'
import type { Board } from '../desk'

interface Clock {
  isHeld: boolean
  ask(): Promise<boolean>
}
/** By its bill, as the checkout knows it that was opened last: the one before may still be ending. */
const clocks = new Map<number, Clock>()

const paidFor = (id: number) => [...till.values()].filter(({ key }) => key === keyOf.bill(id))

/** A hold lasts for ten minutes. After a restart that of the window before has to run out first. */
const RENEWED_AFTER = 3 * 60_000
/** Bills whose clock stands for money alone. */
const standing = new Set<number>()

/**
 * For money that a phone has paid and that is not on the bill yet the amount has to hold, and another desk is told before
 * it takes any: the hold is renewed until the money is saved or a person has seen to it. For a payment without an outcome
 * it runs out by itself.
 */
async function holdForPaid(id: number) {
  if (standing.has(id)) return
  standing.add(id)
  const key = keyOf.bill(id)
  const isSeenTo = () => !paidFor(id).length
  while (isOfThisShop(key)) {
    await soonerThan(RENEWED_AFTER, isSeenTo)
    const place = await placeOf(id)
    if (!isOfThisShop(key) || (place && place.state !== 0)) break
    const roomid = place?.roomid ?? 0
    const isOpen = clocks.has(id)
    if (isSeenTo()) {
      if (place && !isOpen) await post('Tea/deliverResumeTime', { id, state: 9, roomid }).catch(() => {})
      break
    }
    if (place && !isOpen && paidFor(id).some(isMade))
      await post('Tea/deliverpauseTime', held(id, roomid)).catch(() => {})
  }
  standing.delete(id)
}

/** Ends when something has come about, or after so long. */
const soonerThan = (milliseconds: number, hasCome: () => boolean) =>
  new Promise<void>(resolve => {
    const end = () => {
      clearTimeout(timer)
      stop()
      resolve()
    }
    const timer = setTimeout(end, milliseconds)
    const stop = watch(hasCome, end)
  })

/** For money that a closed window has left behind, also where its outcome comes only now. */
export const holdForLeft = () =>
  watch(
    () => [...till.values()].filter(({ key }) => key.startsWith(keyOf.bill(''))),
    payments => {
      for (const { key } of payments) {
        const id = Number(key.slice(keyOf.bill('').length))
        // an open checkout sees to its own
        if (!clocks.has(id)) void holdForPaid(id)
      }
    },
    { immediate: true }
  )

const NOT_HELD = '计时没有暂停，可能另一收银台正在结账'
/** Only a code of 1 holds it, and not where its result refuses: a `status` of 0 counts nothing here. */
const notHeld = (answer: Answered) => notDone(answer, 'code 1', NOT_HELD) ?? notDone(answer, 'status', NOT_HELD)

const held = (id: number, roomid: number) => ({ resumeTime: 10, id, pauseid: 0, roomid, state: 9 }) as const

/** The clock of one bill, which stands while its checkout is open. It is given back once, for this bill. */
export function holdClock(board: Board, roomid: number, id: number) {
  const clock: Clock = { isHeld: false, ask }
  clocks.set(id, clock)
  let asking: Promise<unknown> = Promise.resolve()
  /** Why the clock was not granted: mostly another desk has it. */
  let refused: string | undefined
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
    if (!isHeld) return false
    if (paidFor(id).length) {
      void holdForPaid(id)
      return false
    }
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
    heldElsewhere,
    deny: () => void (isDenied = true),
    mark,
    unmark,
    release,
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
