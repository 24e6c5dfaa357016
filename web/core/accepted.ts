import { say } from './say'

interface Answered {
  code: string
  result?: unknown
  message?: string
}

async function ended<Answer extends Answered>(
  request: Promise<Answer>,
  isDone: (code: string) => boolean,
  otherwise?: string
): Promise<Answer | undefined> {
  const answer = await request.catch((error: unknown) => say.failure(error))
  if (!answer) return
  if (isDone(answer.code)) return answer
  const reason = [answer.result, answer.message].find(text => typeof text === 'string' && text !== '')
  say.error(String(reason ?? otherwise ?? ''))
}

/** Gives the answer unless the server refused or was not reached: then says why and gives nothing. */
export const accepted = <Answer extends Answered>(request: Promise<Answer>, otherwise?: string) =>
  ended(request, code => code !== '0', otherwise)

/** The same for what the server confirms with a "1" and nothing else. */
export const confirmed = <Answer extends Answered>(request: Promise<Answer>, otherwise?: string) =>
  ended(request, code => code === '1', otherwise)
