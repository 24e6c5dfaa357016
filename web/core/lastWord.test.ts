// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { isGone, withLastWord } from './lastWord'
import { beforeSending, RequestFailure } from './requests'

const [gone, still] = [[{ Id: 2 }], [{ Id: 1 }, { Id: 2 }]]
/**
 * A function, so that the promise is rejected only when its case runs and somebody is there to
 * catch it.
 */
const lost = () => Promise.reject(new RequestFailure())
const done = { code: '1', result: 1 }

// The rows decide only where the answer is lost or unreadable, which includes status 504. A
// refusal, status 403 and a request that was never sent end as they are, although the record is
// gone in those cases too.
it.each<[what: string, answer: () => Promise<unknown>, rows: { Id: number }[] | undefined, ends: object]>([
  ['without an answer, whose record is gone', lost, gone, done],
  ['without an answer, whose record is still there', lost, still, { message: 'no answer' }],
  ['without an answer, whose record nobody can read', lost, undefined, { message: 'no answer' }],
  ['whose answer nobody can read', async () => '<html>', gone, done],
  ['whose empty answer comes with the record still there', async () => '', still, { reason: '服务器的回复无法识别' }],
  ['that a gateway has given up', () => Promise.reject(new RequestFailure(504)), gone, done],
  ['that was refused', async () => ({ code: '0', result: '已锁定' }), gone, { result: '已锁定' }],
  ['that may not be asked for', () => Promise.reject(new RequestFailure(403)), gone, { status: 403 }],
  ['that was never sent', () => beforeSending(lost), gone, { message: 'no answer' }]
])('a deletion %s', async (_what, answer, rows, ends) => {
  const isDone = vi.fn(() => isGone(1, Promise.resolve(rows)))
  // A failure becomes the value itself, so that one comparison serves both answers and errors.
  const end = await withLastWord(answer() as Promise<{ code: string }>, isDone).catch((error: unknown) => error)
  expect(end).toMatchObject(ends)
})
