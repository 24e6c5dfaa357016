import { RequestFailure } from './requests'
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

/** What nobody can read tells nothing of what was done: it counts as no answer. */
export function readable<Answer extends Answered>(answer: Answer): Answer {
  if (!(answer as Answered | undefined)?.code) throw new RequestFailure(undefined, { message: '服务器的回复无法识别' })
  return answer
}

/** Why the server refused, with a code of 0 or below, or nothing when it didn't. What can't be read is no success either. */
export const refusal = (answer: Answered | undefined, otherwise = ''): string | undefined =>
  answer?.code && !(Number(answer.code) <= 0) ? undefined : (firstText(answer?.result, answer?.message) ?? otherwise)

/** The same for saves, most of which nest another outcome in their result: 0 or below failed, `msg` says why. */
export function saveRefusal(answer: Answered | undefined, otherwise = ''): string | undefined {
  const { status, msg } = (answer?.result ?? {}) as { status?: unknown; msg?: unknown }
  // a number, or a number written as text
  const failed = answer?.code !== '0' && status != null && status !== '' && Number(status) <= 0
  return failed ? (firstText(msg) ?? otherwise) : refusal(answer, otherwise)
}

/** The same for what the server confirms with a "1" and nothing else. A nested 0 may count something there. */
export function confirmRefusal(answer: Answered | undefined, otherwise = ''): string | undefined {
  if (answer?.code !== '1') return refusal(answer && { ...answer, code: '0' }, otherwise)
  const { status } = (answer.result ?? {}) as { status?: unknown }
  return Number(status) < 0 ? saveRefusal(answer, otherwise) : undefined
}

/**
 * For `carryOut()`: why it was not done, where a 1 alone, as the result or as its `status`, says that it was. `words`
 * stand before the server's reason. With `orMore` every number from 1 on says so.
 */
export const unlessOne =
  (otherwise: string, words = '', { orMore = false } = {}) =>
  (answer: Answered) => {
    const reason = refusal(readable(answer), otherwise)
    if (reason !== undefined) return words + reason
    const { result } = answer
    const { status, msg } =
      typeof result === 'object' && result ? (result as Record<string, unknown>) : { status: result }
    const isDone = orMore ? Number(status) >= 1 : Number(status) === 1
    return isDone ? undefined : words + (firstText(msg) ?? otherwise)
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

const reading =
  (why: typeof refusal) =>
  async <Answer extends Answered>(request: Promise<Answer>, otherwise?: string) => {
    try {
      const answer = await ofThisLogin(request)
      const reason = why(answer, otherwise)
      if (reason === undefined) return answer as Accepted<Answer>
      say.error(reason)
    } catch (error) {
      say.failure(error)
    }
  }

/** The result alone. A refusal fails like a request without an answer, for whoever shows failures in its own place. */
export async function resultOf<Answer extends Answered>(request: Promise<Answer>) {
  const answer = await ofThisLogin(request)
  const reason = refusal(answer)
  if (reason !== undefined) throw new RequestFailure(200, { message: reason })
  return answer.result as Accepted<Answer>['result']
}

/** The same, or nothing and not a word, for what nobody waits for. */
export const quietly = <Answer extends Answered>(request: Promise<Answer>) => resultOf(request).catch(() => undefined)

/** Gives the answer, with its result, unless the server refused or was not reached: then says why and gives nothing. */
export const accepted = reading(refusal)

/** The same for saves that nest their outcome. */
export const saved = reading(saveRefusal)

/** The same where only a "1" counts. */
export const confirmed = <Answer extends Answered>(request: Promise<Answer>, otherwise?: string) =>
  reading(confirmRefusal)(request, otherwise) as Promise<Extract<Answer, { code: '1' }> | undefined>

/** What `read` takes from the result. A refusal, a failure, and a form that it can't read are told and give nothing. */
export async function understood<Answer extends Answered, Value>(
  request: Promise<Answer>,
  read: (result: Accepted<Answer>['result']) => Value,
  otherwise?: string
): Promise<Value | undefined> {
  const answer = await accepted(request, otherwise)
  try {
    return answer && read(answer.result)
  } catch (error) {
    say.failure(error)
  }
}
