import { notDone, ofThisLogin, readable, type Accepted, type Answered, type DoneBy, type LeavesOpen } from './accepted'
import { checkFirst, found, isWanted, keyOf, type Booking } from './booking'
import { cover as coverScreen, covered } from './covered'
import { UNSURE } from './earlierTry'
import { lateSaves } from './progress'
import { inTime, isLost, patience, UNSENT, type RequestFailure } from './requests'
import { ask, failureReason, notice, say } from './say'
import { operator } from './session'
import { closeTry, confirmTry, isOpenTry, noteTry, type Try } from './unanswered'

export type { Booking } from './booking'
export type { Try } from './unanswered'

/** The compiler asks what counts as done wherever the answer leaves that open. */
export type Operation<Answer> = Steps<Answer> &
  ([LeavesOpen<Answer>] extends [never]
    ? unknown
    : { doneBy: DoneBy } | { refusedText: NonNullable<Steps<Answer>['refusedText']> })

interface Steps<Answer> {
  /** Asked before anything is sent. */
  question?: string
  send: () => Promise<Answer>
  /** Covers the screen meanwhile, with this text. */
  cover?: string
  /** Said when it is done. */
  success?: string
  /** Said when a refusal brings no reason. */
  otherwise?: string
  /** Said of every refusal, in place of the server's own words. */
  instead?: string
  /** Stands before the reason of a refusal ("删除失败："). */
  lead?: string
  /** What the server says when it was done. */
  doneBy?: DoneBy
  /**
   * Why the server refused, where `doneBy` doesn't tell all of it, or in other words than its `reason`. It makes no success
   * of a refusal.
   */
  refused?: (answer: Exclude<Answer, string>, reason?: string) => string | undefined
  /** Why a bare text refuses, where the server answers with one. */
  refusedText?: (text: string) => string | undefined
  /**
   * Says in the caller's own way why it was not done, or that nobody knows whether it was. `isLate`: nobody waits for it
   * any more, so nothing may open for it over other work.
   */
  tell?: (reason: string, how: { isUnknown: boolean; isLate?: boolean; answer?: Answer }) => void
  /** Hears that no answer has told whether it was done, for whoever sees that in the record before the next try. */
  unheard?: () => void
  booking?: Booking
  /**
   * A booking without an answer turns out to be done after all, when `carryOut()` has long ended with nothing: closes
   * what is still open for it. That it was done has been said, and the next press asks before it does the same again.
   */
  late?: (done: Done<Answer>) => unknown
}

/** The answer is missing where only the record showed that it was done. */
export interface Done<Answer> {
  answer?: Accepted<Answer>
}

/** How it ended: done, where no reason stands against that. */
interface Outcome<Answer> {
  answer?: Answer
  reason?: string
  /** No answer came, or none that tells. */
  failure?: RequestFailure
  /** What the record says of something without an answer. */
  isThere?: boolean
}

/** Why the server refused, behind the words that lead to it. What can't be read counts as no answer. */
export const refusedBy =
  <Answer>({ doneBy, otherwise, instead, lead = '', refused, refusedText, booking }: Omit<Steps<Answer>, 'send'>) =>
  (answer: Answer): string | undefined => {
    // an empty one tells a booking nothing
    if (refusedText && typeof answer === 'string' && (answer || !booking)) return refusedText(answer)
    const usual = answer as Exclude<Answer, string>
    const told = notDone(readable(usual as Answered), doneBy, otherwise)
    const reason = refused?.(usual, told) ?? (told === undefined ? undefined : (instead ?? told))
    return reason === undefined ? undefined : reason ? lead + reason : lead.replace(/[，：]$/, '')
  }

const after = (milliseconds: number) => new Promise<undefined>(resolve => setTimeout(resolve, milliseconds))

/**
 * Asks, sends, and says how that ended; gives nothing unless it was done. The screen stays as it is, so whoever called
 * reads anew what has changed.
 *
 * A booking without an answer may have been carried out, or may be yet: for two minutes nobody can say that it was not.
 * Its record is read again, first at once and then behind whatever the operator does next; where no record tells, and
 * before that time is over, the next try asks first.
 */
export async function carryOut<Answer>(operation: Operation<Answer>): Promise<Done<Answer> | undefined> {
  const { question, send, cover, success, booking } = operation
  if (question && !(await ask(question, '提示', { type: 'warning' }))) return

  async function answered(): Promise<Outcome<Answer>> {
    try {
      const answer = await (booking ? send() : ofThisLogin(send()))
      return { answer, reason: refusedBy(operation)(answer) }
    } catch (error) {
      const failure = error as RequestFailure
      // of one request it is certain; what takes several may have begun
      if (booking && failure.isUnsent) return { reason: UNSENT }
      return { reason: failureReason(error), failure }
    }
  }

  /** Says how it ended. The end of the session speaks for itself. */
  function conclude({ answer, reason, failure }: Outcome<Answer>): Done<Answer> | undefined {
    if (reason === undefined) {
      if (success) say.success(success)
      return { answer: answer as Accepted<Answer> | undefined }
    }
    if (!reason && failure) return
    if (operation.tell) operation.tell(reason, { isUnknown: false, answer })
    else say.error(reason)
  }

  if (!booking) {
    const outcome = await (cover === undefined ? inTime(answered) : covered(answered, cover))
    if (isUnheard(outcome)) operation.unheard?.()
    return conclude(outcome)
  }
  // pressed twice: nothing covers the screen while an earlier try is looked up, and some never cover it
  const pressed = [keyOf(booking), booking.work, booking.name].join()
  const since = running.get(pressed)
  if (since !== undefined) {
    // a double press is one press; whoever comes back later wonders why nothing happens
    if (Date.now() - since > 2000) say.warning('还在等待服务器的回复，请稍候')
    return
  }
  running.set(pressed, Date.now())
  try {
    const asked = keyOf(booking)
    const wanted = await isWanted(booking)
    if (!wanted || keyOf(booking) !== asked) return
    return wanted === 'done' ? conclude({}) : await book(booking, operation, answered, conclude)
  } finally {
    running.delete(pressed)
  }
}

/** Bookings whose operator still waits to hear how they end, and when they were begun. */
const running = new Map<string, number>()

const isUnheard = ({ failure }: Outcome<unknown>) => failure !== undefined && isLost(failure)

async function book<Answer>(
  booking: Booking,
  { cover, success, tell, late }: Operation<Answer>,
  answered: () => Promise<Outcome<Answer>>,
  conclude: (outcome: Outcome<Answer>) => Done<Answer> | undefined
) {
  const { name, work, arrived, compares, isNew } = booking
  const key = keyOf(booking)
  const attempt: Try = { name, work, at: Date.now(), arrived, compares, isNew, isAwaited: true }
  // goes on when the operator has long been let go: an answer that comes late still tells
  const answer = noteTry(key, attempt).then(answered)

  const isHere = () => keyOf(booking) === key
  /** Somebody has logged into another shop, whose records have the same numbers: nothing follows from it there. */
  const isElsewhere = () => operator().shopId > 0 && !isHere()

  /** Where the caller tells it in its own way, it is known what is meant. */
  const named = (reason: string) => (tell ? reason : `${name}：${reason}`)

  const saidOf = (failure?: RequestFailure) => failure?.reason || '没有收到服务器的回复'

  async function firstLook(): Promise<Outcome<Answer>> {
    const outcome = await answer
    if (!isUnheard(outcome) || isElsewhere()) return outcome
    const isThere = await found(arrived)
    if (isThere) return {}
    // a server that answers with its own fault has ended; a gateway that has waited in vain (504) tells nothing
    const hasEnded = (outcome.failure!.status ?? 504) < 504
    if (isThere === false && hasEnded) return { reason: named(`${saidOf(outcome.failure)}，没有保存`) }
    return { ...outcome, isThere }
  }

  async function ended() {
    const outcome = await Promise.race([firstLook(), after(patience)])
    // whoever has logged out meanwhile may not have heard it, and do it again after the next login
    const close = outcome?.reason === undefined && !isHere() ? confirmTry : closeTry
    // the storage may take its time: no press slips in before what follows from the outcome
    if (outcome && !isUnheard(outcome)) await close(key, attempt)
    return outcome
  }
  const outcome = await (cover === undefined ? ended() : coverScreen(ended, cover))
  attempt.isAwaited = false
  if (outcome && !isUnheard(outcome)) return isElsewhere() ? undefined : conclude(outcome)
  const what =
    outcome && outcome.isThere === undefined
      ? `可能已经保存，${checkFirst(booking)}，再次提交时会先询问`
      : '可能还在保存，有结果会提示，请不要重复提交'
  const told = named(`${saidOf(outcome?.failure)}，${what}`)
  if (!isElsewhere()) {
    if (tell) tell(told, { isUnknown: true })
    else say.error(told)
  }

  async function end({ answer, reason }: Outcome<Answer>) {
    if (attempt.isKnown) return
    // nobody hears of it in another shop, or after a logout
    const isHeard = isHere()
    await (reason === undefined ? confirmTry : closeTry)(key, attempt)
    if (!isHeard) return
    if (reason === undefined) {
      say.success(`${name}：${success || '已经保存'}`)
      lateSaves.value++
      return late?.({ answer: answer as Accepted<Answer> | undefined })
    }
    if (tell) return tell(reason, { isUnknown: false, isLate: true, answer })
    // minutes later nobody waits for it any more: it stays until somebody has read it
    notice({ title: '没有保存', message: `${name}：${reason}`, type: 'error', duration: 0 })
  }
  /** Another desk may have undone what a late answer tells of. */
  async function endLate(outcome: Outcome<Answer>) {
    const isUndone = outcome.reason === undefined && !compares && isHere() && (await found(arrived)) === false
    return end(isUndone ? { reason: '已经保存过，但现在记录中没有，可能在别处撤销了。还需要的话请重新提交' } : outcome)
  }
  /** Reads the record at growing distances, as long as something may come. */
  async function watch() {
    // something else may have been tried since, and the record no longer tells which of the two is there
    const isOpen = () => !attempt.isKnown && isOpenTry(key, attempt) && isHere()
    for (let distance = 4000; isOpen(); distance *= 2) {
      await after(distance)
      if (!isOpen()) return
      const isLast = Date.now() - attempt.at >= UNSURE
      const isThere = await found(arrived)
      if (!isOpen()) return
      if (isThere) return end({})
      if (isLast) return isThere === false && end({ reason: '没有收到服务器的回复，记录中也没有，请重新提交' })
    }
  }
  void answer.then(outcome => isUnheard(outcome) || endLate(outcome))
  if (arrived) void watch()
}
