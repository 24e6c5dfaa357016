import { readable, refusal, type Answered } from '../../core/accepted'

/**
 * For `carryOut()`: why it was not done, where a 1 alone, as the result or as its `status`, says that it was. `words`
 * stand before the server's reason.
 */
export const unlessOne =
  (otherwise: string, words = '') =>
  (answer: Answered) => {
    const reason = refusal(readable(answer), otherwise)
    if (reason !== undefined) return words + reason
    const { result } = answer
    const { status, msg } =
      typeof result === 'object' && result ? (result as Record<string, unknown>) : { status: result }
    return Number(status) === 1 ? undefined : words + String(msg || otherwise)
  }
