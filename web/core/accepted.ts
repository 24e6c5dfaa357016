import { RequestFailure, unreadable } from './requests'
import { say } from './say'
import { session } from './session'

export interface Answered {
  code: string
  result?: unknown
  message?: string
}

/** An answer that is no refusal, with the result that comes with it. */
export type Accepted<Answer> = Exclude<Answer, { code: '0' }>

/** The first that is a text and says something. */
export const firstText = (...texts: unknown[]) => texts.find(text => typeof text === 'string' && text !== '') as string

/** What has no code tells nothing of what was done: it counts as no answer. */
export function readable<Answer extends Answered>(answer: Answer): Answer {
  if (!(answer as Answered | undefined)?.code) throw unreadable()
  return answer
}

/** Why the server refused, with a code of 0 or below, or nothing when it didn't. What can't be read is no success either. */
export const refusal = (answer: Answered | undefined, otherwise = ''): string | undefined =>
  answer?.code && !(Number(answer.code) <= 0) ? undefined : (firstText(answer?.result, answer?.message) ?? otherwise)

/**
 * What says that something was done. Beside a code that refuses, a `status` below 0 in the result always says that it was
 * not.
 */
export type DoneBy =
  /** Any code above 0, and the `status` in the result, where there is one: 0 failed. What most saves say. */
  | 'status'
  /** A code of "1" and no other. A `status` of 0 may count something there; with a `msg` it failed. */
  | 'code 1'
  /** A 1 and nothing else, as the result or as its `status`. */
  | 'result 1'
  /** Every number from 1 on, as the result or as its `status`: how many there were, or the number of the new record. */
  | 'result above 0'
  /** A code of "0" as well: it was done, and the result says what it has led to. */
  | 'code 0 or 1'

/** Whether the form of an answer leaves open what counts as done: a number, a `status`, or what nobody has written down. */
export type LeavesOpen<Answer> = Answer extends string
  ? true
  : Answer extends { code: '0' }
    ? never
    : Answer extends { result?: infer Result }
      ? unknown extends Result
        ? true
        : Result extends number | { status: unknown }
          ? true
          : never
      : never

/** What whoever reads such an answer has to say as well. */
type Said<Answer> = [LeavesOpen<Answer>] extends [never] ? [by?: DoneBy] : [by: DoneBy]

/** Why something was not done, or nothing when it was. */
export function notDone(answer: Answered | undefined, by: DoneBy = 'status', otherwise = ''): string | undefined {
  if (by === 'code 0 or 1') return answer?.code === '0' ? undefined : notDone(answer, 'code 1', otherwise)
  const reason = refusal(answer, otherwise)
  if (!answer || reason !== undefined) return reason
  const { result } = answer
  if (by === 'code 1' && answer.code !== '1') return firstText(result, answer.message) ?? otherwise
  const { status, msg } = (typeof result === 'object' && result ? result : {}) as { status?: unknown; msg?: unknown }
  const why = firstText(msg) ?? otherwise
  // a number, or a number written as text
  const number = Number(typeof result === 'object' ? (status ?? NaN) : result)
  const isSaid = status != null && status !== ''
  if (isSaid && number < 0) return why
  switch (by) {
    case 'status':
      return isSaid && number === 0 ? why : undefined
    case 'code 1':
      return isSaid && number === 0 && firstText(msg) ? why : undefined
    case 'result 1':
      return number === 1 ? undefined : why
    case 'result above 0':
      return number >= 1 ? undefined : why
  }
}

/**
 * An answer to a login that has ended since reaches nobody: it may tell of another shop, and what would follow from it
 * would happen in the new one. It ends like a request that the server refuses for that.
 */
export function ofThisLogin<Answer>(request: Promise<Answer>): Promise<Answer> {
  const login = session.get('SessionKey')
  return request.finally(() => {
    if (session.get('SessionKey') !== login) throw new RequestFailure(401)
  })
}

/** Where nothing is said, the result is a record, and its fields tell nothing of the request. */
const whyNot = (answer: Answered, by?: DoneBy, otherwise?: string) =>
  by ? notDone(answer, by, otherwise) : refusal(answer, otherwise)

/** The result alone. A refusal fails like a request without an answer, for whoever shows failures in its own place. */
export async function resultOf<Answer extends Answered>(request: Promise<Answer>, ...[by]: Said<Answer>) {
  const answer = await ofThisLogin(request)
  const reason = whyNot(answer, by)
  if (reason !== undefined) throw new RequestFailure(200, { message: reason })
  return answer.result as Accepted<Answer>['result']
}

/** The same, or nothing and not a word, for what nobody waits for. */
export const quietly = <Answer extends Answered>(request: Promise<Answer>, ...by: Said<Answer>) =>
  resultOf(request, ...by).catch(() => undefined)

/** Gives the answer, with its result, unless the server refused or was not reached: then says why and gives nothing. */
export async function accepted<Answer extends Answered>(
  request: Promise<Answer>,
  otherwise?: string,
  ...[by]: Said<Answer>
): Promise<Accepted<Answer> | undefined> {
  try {
    const answer = await ofThisLogin(request)
    const reason = whyNot(answer, by, otherwise)
    if (reason === undefined) return answer as Accepted<Answer>
    say.error(reason)
  } catch (error) {
    say.failure(error)
  }
}

/** What `read` takes from the result. A refusal, a failure, and a form that it can't read are told and give nothing. */
export async function understood<Answer extends Answered, Value>(
  request: Promise<Answer>,
  read: (result: Accepted<Answer>['result']) => Value,
  otherwise?: string,
  ...by: Said<Answer>
): Promise<Value | undefined> {
  const answer = await accepted(request, otherwise, ...by)
  try {
    return answer && read(answer.result)
  } catch (error) {
    say.failure(error)
  }
}
