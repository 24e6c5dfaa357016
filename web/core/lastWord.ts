import { found } from './booking'

/**
 * Sends what can be repeated without harm, such as a deletion. Where no answer comes, the record has the last word:
 * `isDone` reads it again.
 */
export const withLastWord =
  <Answer>(send: () => Promise<Answer>, isDone: () => Promise<boolean | undefined>) =>
  async (): Promise<Answer> => {
    try {
      return await send()
    } catch (error) {
      // the form in which every server says it
      if (await found(isDone)) return { code: '1', result: 1 } as Answer
      throw error
    }
  }

/** Whether a record is no longer in its list; nothing where that can't be read. */
export const isGone = async (Id: number, read: Promise<readonly { Id: number }[] | undefined>) => {
  const rows = await read
  return rows && !rows.some(row => Number(row.Id) === Id)
}
