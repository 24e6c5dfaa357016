import { readable, refusal, type Answered } from '../../core/accepted'

/** For `carryOut()`: why it was not done, where a 1 alone, as the result or as its `status`, says that it was. */
export const unlessOne = (otherwise: string) => (answer: Answered) => {
  const reason = refusal(readable(answer), otherwise)
  if (reason !== undefined) return reason
  const { result } = answer
  const { status, msg } =
    typeof result === 'object' && result ? (result as Record<string, unknown>) : { status: result }
  return Number(status) === 1 ? undefined : String(msg || otherwise)
}
