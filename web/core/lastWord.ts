import { readable, type Answered } from './accepted'
import { found } from './booking'
import { isLost, type RequestFailure } from './requests'

/**
 * For what can be repeated without harm, such as a deletion. Where no answer comes, or none that can be read, the record
 * has the last word: `isDone` reads it again. Takes the request itself: what fails before that has changed nothing.
 */
export async function withLastWord<Answer extends Answered>(
  request: Promise<Answer>,
  isDone: () => Promise<boolean | undefined>
): Promise<Answer> {
  try {
    return readable(await request)
  } catch (error) {
    // the form in which every server says it
    if (isLost(error as RequestFailure) && (await found(isDone))) return { code: '1', result: 1 } as unknown as Answer
    throw error
  }
}

/** Whether a record is no longer in its list; nothing where that can't be read. */
export const isGone = async (Id: number, read: Promise<readonly { Id: number }[] | undefined>) => {
  const rows = await read
  return rows && !rows.some(row => Number(row.Id) === Id)
}
