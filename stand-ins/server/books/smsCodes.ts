import { minutesLater } from '../clock'
import { keptTogether } from '../company'
import type { Deed } from '../visit'

/** The code in every SMS of the demo. */
export const smsCode = '123456'

const MINUTES = 15
const TRIES = 5

const codes = keptTogether(() => new Map<string, { sent?: Date; failed: number; rests?: Date }>())

/** An operator's code for one kind of operation. */
function entryOf({ shop, operator }: Deed, purpose: string) {
  const book = codes(shop)
  const key = `${operator.Id} ${purpose}`
  const entry = book.get(key) ?? { failed: 0 }
  book.set(key, entry)
  return entry
}

/** Sends a code to the shop's own telephone. */
export const sendCode = (deed: Deed, purpose: string) => void (entryOf(deed, purpose).sent = deed.at)

/**
 * What is wrong with a typed code, in the server's numbers: "0" another one was sent, "7" none was sent, "9" too many
 * were wrong. The right one is good for one operation.
 */
export function codeFault(deed: Deed, purpose: string, typed: string): '0' | '7' | '9' | undefined {
  const entry = entryOf(deed, purpose)
  if (entry.rests && entry.rests > deed.at) return '9'
  if (!entry.sent || minutesLater(entry.sent, MINUTES) < deed.at) return '7'
  if (typed !== smsCode) {
    if (++entry.failed < TRIES) return '0'
    Object.assign(entry, { failed: 0, rests: minutesLater(deed.at, MINUTES) })
    return '9'
  }
  Object.assign(entry, { sent: undefined, failed: 0, rests: undefined })
}
