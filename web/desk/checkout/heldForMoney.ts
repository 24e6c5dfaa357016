import { watch } from 'vue'
import { post, type RequestFailure } from '../../core/requests'
import { placeOf } from '../../shared/bill/place'
import { isMade, isOfThisShop, keyOf, till, type Payment } from '../../shared/payment/till'
import { clocks, giveBack, held, notHeld } from './clocks'

/** The bill that money is to settle, also where it has become prepaid money since. */
function settledBy({ key, isFromCheckout }: Payment) {
  const start = [keyOf.bill(''), ...(isFromCheckout ? [keyOf.prepaid('')] : [])].find(start => key.startsWith(start))
  return start === undefined ? undefined : Number(key.slice(start.length))
}
/** What a phone has paid, or may have, to settle a bill. */
export const paidFor = (id: number) => [...till.values()].filter(payment => settledBy(payment) === id)

/** A hold lasts for ten minutes. */
export const RENEWED_AFTER = 3 * 60_000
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
export async function holdForPaid(id: number, left?: Required<Standing>) {
  const before = standing.get(id)
  if (before) return void (left && Object.assign(before, left, { isHeld: before.isHeld || left.isHeld }))
  const own: Standing = left ?? { next: 0 }
  standing.set(id, own)
  const key = keyOf.bill(id)
  const isSeenTo = () => !paidFor(id).length
  /** Nothing is put off for longer than a renewal: where it seems so, this computer's clock was set back. */
  const isTime = () => !(own.next > Date.now() && own.next <= Date.now() + RENEWED_AFTER)
  const isDue = () => paidFor(id).some(isMade) && isTime()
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
