/*
 * Checks how a paged list behaves when loads go wrong or overtake each other. Rows, page and size
 * change only with an answer that is used, so each test queues answers in `load` and then looks at
 * what is still shown.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { say } from '../../core/say'
import type { PageRows } from '../../../contract'
import { usePaged } from './paged'

vi.mock('../../core/say', () => ({ say: { failure: vi.fn() } }))

const load = vi.fn<(page: number, size: number) => Promise<PageRows<number> | undefined>>()
// A reset also drops the queued answers and the implementation of the test before.
beforeEach(() => void load.mockReset())

it('keeps what is shown, and its page, when a load is refused or fails', async () => {
  const { rows, state, show } = usePaged(load)
  load.mockResolvedValueOnce({ rows: [1, 2], total: 40 })
  await show()
  load.mockResolvedValueOnce(undefined)
  await show(2)
  load.mockRejectedValueOnce(new Error('no line'))
  await show(3, 20)
  expect(say.failure).toHaveBeenCalledOnce()
  expect(rows.value).toEqual([1, 2])
  expect(state).toMatchObject({ page: 1, size: 10, total: 40, busy: false })
})

it('goes back to the last page when the page that was shown has gone', async () => {
  const { rows, state, show } = usePaged(load)
  // 11 rows at 10 a page make 2 pages, so asking for page 3 leads to a second load, for page 2.
  load.mockImplementation(async page => ({ rows: page === 2 ? [11] : [], total: 11 }))
  await show(3)
  expect(rows.value).toEqual([11])
  expect(state.page).toBe(2)
})

it.each([
  ['comes', async () => ({ rows: [2], total: 2 }), [2]],
  ['fails', async () => Promise.reject(new Error('no line')), []]
])('whoever waits for an overtaken page waits no longer when the newest %s', async (_, answer, shown) => {
  const { rows, show } = usePaged(load)
  // one that never comes
  load.mockReturnValueOnce(new Promise(() => {}))
  const overtaken = show()
  load.mockImplementationOnce(answer)
  await show()
  // Its own load never settles, so this would hang unless the newest one ended it too.
  await overtaken
  expect(rows.value).toEqual(shown)
})
