import { readable, saveRefusal, type Answered } from '../../core/accepted'

/** Why the server refused, behind these words. What can't be read is no answer at all. */
export const walletRefusal =
  (words: string) =>
  (answer: Answered): string | undefined => {
    const reason = saveRefusal(readable(answer))
    return reason === undefined ? undefined : words + reason
  }
