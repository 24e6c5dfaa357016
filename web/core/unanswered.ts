import { atMost3s, lastingRecords, type Lasting } from './lasting'

/** Something that was sent and has no answer: nobody knows whether it was carried out. */
export interface Try {
  name: string
  /** When it was sent, in milliseconds. */
  at: number
  /** Which one of several that share their `about`. */
  work?: string
  /** Reads the record again: whether it is there. Nothing where the record can't tell. */
  arrived?: () => Promise<boolean | undefined>
  /** Somebody has been told what came of it. */
  isKnown?: boolean
  /** Takes away the question that somebody is asked about it, as soon as it is known. */
  unask?: () => void
}

/** After so long nothing arrives any more that isn't there by then, in milliseconds. */
export const UNSURE = 120_000

const stored = lastingRecords('unanswered', 'tries')
/** Those of this window, which can still read the record. */
const here = new Map<string, Try>()

/** The last try at this, where nobody has heard how it ended; also of another window, and of one that has closed. */
export const unansweredTry = async (key: string) => here.get(key) ?? (await atMost3s(stored.one<Try & Lasting>(key)))

/** Whether this window has sent such a thing and nobody knows yet what came of it: this one, where it is given. */
export const isOpenTry = (key: string, attempt?: Try) => (attempt ? here.get(key) === attempt : here.has(key))

/** Called before something is sent: from then on it may be carried out, whatever becomes of the window. */
export async function noteTry(key: string, attempt: Try) {
  here.set(key, attempt)
  await stored.keep({ id: key, ...attempt })
}

function know(attempt: Try) {
  attempt.isKnown = true
  attempt.unask?.()
}

/** Somebody knows now what came of it. */
export async function closeTry(key: string, attempt: Try) {
  know(attempt)
  if (here.has(key) && !isOpenTry(key, attempt)) return
  here.delete(key)
  await stored.drop(key)
}

/**
 * It was done, and whoever sent it may still be open and be pressed once more: that press is asked about it. Nothing is
 * open for it after a restart.
 */
export async function confirmTry(key: string, attempt: Try) {
  attempt.arrived = async () => true
  know(attempt)
  if (isOpenTry(key, attempt)) await stored.drop(key)
}
