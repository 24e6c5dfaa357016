import { notDone, readable, type Answered } from '../../core/accepted'

/** Why an endpoint refused that answers in a bare text: a refusal may come in the usual envelope all the same. */
export const textRefusal = (answer: string | Answered, why: (text: string) => string | undefined) =>
  typeof answer === 'string' && answer ? why(answer) : notDone(readable(answer as Answered))
