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
  /** See `Booking`. */
  compares?: boolean
  isNew?: boolean
  /** Whoever has sent it still waits to hear how it ends. */
  isAwaited?: boolean
  /** It has turned out to be done; another desk may have undone it since. */
  isDone?: boolean
  /** Somebody has been told what came of it. */
  isKnown?: boolean
  /** Takes away the question that somebody is asked about it, as soon as it is known. */
  unask?: () => void
}

const stored = lastingRecords('unanswered', 'tries')
/** Those of this window, which can still read the record. */
const here = new Map<string, Try>()

/** A next try takes the place of the one before; of new records each stands by itself. */
const idOf = (key: string, { isNew, at }: Try) => (isNew ? `${key}#${at}` : key)
const isUnder = (key: string) => (id: string) => id === key || id.startsWith(`${key}#`)

/**
 * The tries at this where nobody has heard how they ended, the oldest first; also of another window, and of one that has
 * closed. There is more than one only of new records.
 */
export async function unansweredTries(key: string): Promise<Try[]> {
  const kept = (await atMost3s(stored.all<Try & Lasting>())) ?? []
  const tries = new Map([...kept.map(attempt => [attempt.id, attempt] as const), ...here])
  return [...tries]
    .flatMap(([id, attempt]) => (isUnder(key)(id) ? [attempt] : []))
    .sort((one, other) => one.at - other.at)
}

/** Whether this window has sent such a thing and nobody knows yet what came of it: this one, where it is given. */
export const isOpenTry = (key: string, attempt?: Try) =>
  attempt ? here.get(idOf(key, attempt)) === attempt : [...here.keys()].some(isUnder(key))

/** Called before something is sent: from then on it may be carried out, whatever becomes of the window. */
export async function noteTry(key: string, attempt: Try) {
  const id = idOf(key, attempt)
  here.set(id, attempt)
  // nobody waits for it any more when another window reads of it
  const record: Try & Lasting = { id, ...attempt, isAwaited: undefined }
  await stored.keep(record)
}

function know(attempt: Try) {
  attempt.isKnown = true
  attempt.unask?.()
}

/** Another one is sent in its place: nothing asks about it any more, but its answer is still told. */
export async function replaceTry(key: string, attempt: Try) {
  const id = idOf(key, attempt)
  if (here.has(id) && !isOpenTry(key, attempt)) return
  here.delete(id)
  await stored.drop(id)
}

/** Somebody knows now what came of it. */
export async function closeTry(key: string, attempt: Try) {
  know(attempt)
  await replaceTry(key, attempt)
}

/**
 * It was done, and whoever sent it may still be open and be pressed once more: that press reads its record again. Nothing
 * is open for it after a restart.
 */
export async function confirmTry(key: string, attempt: Try) {
  const id = idOf(key, attempt)
  attempt.isDone = true
  know(attempt)
  if (here.has(id) && !isOpenTry(key, attempt)) return
  here.set(id, attempt)
  await stored.drop(id)
}
