// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { formatDate } from '../../core/dates'
import { post } from '../../core/requests'
import { notice } from '../../core/say'
import { untold, useMissed } from './missed'

vi.mock('../../core/requests')
vi.mock('../../core/say')

// Each test judges the calls of notice, so those of the test before must be gone.
beforeEach(() => vi.mocked(notice).mockClear())

const at = (second: number) => `2026-03-02 20:15:${String(second).padStart(2, '0')}`
/**
 * Seconds may be fractions, as the desk's own moments are: 10.4 becomes 10,400 ms, while messages
 * carry whole seconds.
 */
const time = (second: number) => new Date(2026, 2, 2, 20, 15, 0, second * 1000)

// Messages count from 2.5 seconds before the last sign of life: heard at 10, the one at 1 is
// dropped, 12 and 40 stay. Each told moment then removes a single match, so of two messages at 10
// one is left.
it.each([
  ['all since it was last heard, however long before the loss was noticed', [1, 12, 40], 10, [], 2],
  ['not the one by which it was last heard', [10, 12], 10.4, [10.2], 1],
  ['one that came right behind it', [10, 10], 10.4, [10.2], 1],
  ['not the one that was told as soon as the line was back', [20, 31], 10, [31.3], 1]
])('a gap has missed %s', (_what, messages, heard, told, missed) => {
  const rows = messages.map(second => ({ CreateTime: at(second) }))
  expect(untold(rows, time(heard), told.map(time))).toHaveLength(missed)
})

it('what one gap has missed is not counted again with the next, however soon that comes', async () => {
  const rows: object[] = []
  // Only type 3, the orders, has rows; calls come back empty and stay out of the message.
  vi.mocked(post).mockImplementation((async (_path: string, { Type }: { Type: number }) => ({
    code: '1',
    result: { rows: Type === 3 ? [...rows] : [] }
  })) as never)
  const missed = useMissed(() => {})
  missed.hear()
  // The server lists the first order again in the second round, but it was noted as told, so just
  // one is new. The notice adds up the gaps, since nobody has closed it: 1, then 2. The slice
  // skips the first character to reach the number.
  for (const second of [1, 9]) {
    missed.lose()
    rows.push({ CreateTime: formatDate('YYYY-mm-dd HH:MM:SS', Date.now() + second * 1000) })
    await missed.tell()
  }
  expect(vi.mocked(notice).mock.calls.map(([{ message }]) => parseInt(String(message).slice(1)))).toEqual([1, 2])
})

it('a gap begins when something was heard last, not where a reconnection has failed', async () => {
  vi.useFakeTimers()
  const began = Date.now()
  vi.mocked(post).mockImplementation((async () => ({
    code: '1',
    result: { rows: [{ CreateTime: formatDate('YYYY-mm-dd HH:MM:SS', began + 30_000) }] }
  })) as never)
  const missed = useMissed(() => {})
  missed.hear()
  missed.lose()
  vi.advanceTimersByTime(60_000)
  // While deaf, hear must not move the start of the gap. Moved to 60 seconds, it would shut out
  // the message at 30.
  missed.hear()
  await missed.tell()
  vi.useRealTimers()
  // Both types get the same row here, so the text names a call too; the pattern looks at the
  // orders alone.
  expect(notice).toHaveBeenCalledWith(expect.objectContaining({ message: expect.stringMatching('1个扫码点单') }))
})

it('a gap whose messages can not be read is told all the same', async () => {
  // A failed count is undefined, not 0: zero would keep silent, undefined gives the vaguer
  // warning.
  vi.mocked(post).mockRejectedValue(new Error('no line'))
  const missed = useMissed(() => {})
  missed.hear()
  missed.lose()
  await missed.tell()
  expect(notice).toHaveBeenCalledWith(expect.objectContaining({ message: expect.stringMatching('可能有扫码点单') }))
})
