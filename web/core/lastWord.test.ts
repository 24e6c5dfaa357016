// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { isGone, withLastWord } from './lastWord'
import { RequestFailure } from './requests'

it.each([
  ['gone', [{ Id: 2 }], true],
  ['still there', [{ Id: 1 }, { Id: 2 }], false],
  ['nobody knows where', undefined, false]
])('a deletion without an answer whose record is %s', async (_case, rows, isDone) => {
  const send = vi.fn(async () => {
    throw new RequestFailure()
  })
  const sent = withLastWord(send, () => isGone(1, Promise.resolve(rows)))()
  await (isDone ? expect(sent).resolves.toMatchObject({ code: '1' }) : expect(sent).rejects.toThrow('no answer'))
})
