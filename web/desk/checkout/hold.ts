import { onScopeDispose, watch } from 'vue'
import { notDone, type Answered } from '../../core/accepted'
import { inTime, post, RequestFailure } from '../../core/requests'
import { placeOf } from '../../shared/bill/place'
import { isPending } from '../../shared/payment/taken'
import { isMade, isOfThisShop, keyOf, till, type Payment } from '../../shared/payment/till'
import type { Board } from '../desk'

interface Clock {
  isHeld: boolean
  readonly refused: string | undefined
  ask(): Promise<boolean>
}
/** By its bill, as the checkout knows it that was opened last: the one before may still be ending. */
const clocks = new Map<number, Clock>()

/** The bill that money is to settle, also where it has become prepaid money since. */
function settledBy({ key, isFromCheckout }: Payment) {
  const start = [keyOf.bill(''), ...(isFromCheckout ? [keyOf.prepaid('')] : [])].find(start => key.startsWith(start))
  return start === undefined ? undefined : Number(key.slice(start.length))
}
/** What a phone has paid, or may have, to settle a bill. */
export const paidFor = (id: number) => [...till.values()].filter(payment => settledBy(payment) === id)

/** A hold lasts for ten minutes. */
const RENEWED_AFTER = 3 * 60_000
/** Another desk may have closed its checkout by then, and is to be told when it opens the next one. */
const ASKED_AFTER = 20_000

interface Standing {
  /** It was granted, or perhaps so; nothing where only a closed window could tell. */
  isHeld?: boolean
  /** When to ask for it, in milliseconds. */
  next: number
}
/** Bills whose clock stands for money, or should. */
const standing = new Map<number, Standing>()

/**
 * For money that a phone has paid and that is not on the bill yet the amount has to hold, and another desk is told before
 * it takes any: the clock is asked for until it is granted, and then renewed, until the money is saved or a person has
 * seen to it. For a payment without an outcome it runs out by itself.
 */
async function holdForPaid(id: number, left?: Required<Standing>) {
  const before = standing.get(id)
  if (before) return void (left && Object.assign(before, left, { isHeld: before.isHeld || left.isHeld }))
  const own: Standing = left ?? { next: 0 }
  standing.set(id, own)
  const key = keyOf.bill(id)
  const isSeenTo = () => !paidFor(id).length
  const isDue = () => paidFor(id).some(isMade) && Date.now() >= own.next
  while (isOfThisShop(key)) {
    if (!isSeenTo() && !isDue()) {
      await soonerThan(ASKED_AFTER, () => isSeenTo() || isDue())
      continue
    }
    own.next = Date.now() + ASKED_AFTER
    const open = clocks.get(id)
    if (open) {
      // it gives back what it was granted itself
      if (isSeenTo()) break
      if (open.refused || own.isHeld) void open.ask()
      if (open.isHeld && !open.refused) Object.assign(own, { isHeld: true, next: Date.now() + RENEWED_AFTER })
      continue
    }
    const place = await placeOf(id)
    if (clocks.has(id)) continue
    if (!isOfThisShop(key) || (place && place.state !== 0)) break
    if (isSeenTo()) {
      if (place && (own.isHeld ?? (await isGranted(id, place.roomid)) !== false)) await giveBack(id, place.roomid)
      break
    }
    const granted = place && (await isGranted(id, place.roomid))
    if (place) own.isHeld ||= granted !== false
    if (granted) own.next = Date.now() + RENEWED_AFTER
  }
  standing.delete(id)
}

/** Asks for the clock; nothing without an answer. What has not left the computer is granted nothing. */
async function isGranted(id: number, roomid: number) {
  try {
    return notHeld(await post('Tea/deliverpauseTime', held(id, roomid), { timeout: ASKED_AFTER })) === undefined
  } catch (error) {
    return (error as RequestFailure).isUnsent ? false : undefined
  }
}

async function giveBack(id: number, roomid: number) {
  await post('Tea/deliverResumeTime', { id, state: 9, roomid }, { keepalive: true }).catch(() => {})
  // a checkout that was opened meanwhile may have asked for it before this has arrived
  void clocks.get(id)?.ask()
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

/** For all money at tables, also what a closed window has left behind. */
export const holdForLeft = () =>
  watch(
    () => new Set([...till.values()].flatMap(payment => settledBy(payment) ?? [])),
    bills => bills.forEach(id => void holdForPaid(id)),
    { immediate: true }
  )

const NOT_HELD = '计时没有暂停，可能另一收银台正在结账'
/** Only a code of 1 holds it, and not where its result refuses: a `status` of 0 counts nothing here. */
const notHeld = (answer: Answered) => notDone(answer, 'code 1', NOT_HELD) ?? notDone(answer, 'status', NOT_HELD)

const held = (id: number, roomid: number) => ({ resumeTime: 10, id, pauseid: 0, roomid, state: 9 }) as const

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
