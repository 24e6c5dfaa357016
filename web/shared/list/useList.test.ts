// @vitest-environment happy-dom
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import type { Envelope, PageRows } from '../../../contract'
import { lateSaves } from '../../core/progress'
import { say } from '../../core/say'
import { useList, type DaysRule } from './useList'

// Both ways of speaking become spies, so that the tests can count what was said as well as what
// was loaded.
vi.mock('../../core/say', () => ({ say: { error: vi.fn(), failure: vi.fn() } }))

// Noon of 20 May 2024, the day on which the range in `open` ends. Months count from 0 here, so 4
// is May. `vi.waitFor` moves the faked clock on by itself.
beforeAll(() => void vi.useFakeTimers({ now: new Date(2024, 4, 20, 12) }))
afterAll(() => void vi.useRealTimers())
beforeEach(() => void vi.clearAllMocks())

/**
 * The row of each answer is the number of the page that was asked for, so `rows` tells which
 * answer is shown. 95 records at 20 each make five pages, so that pages 4 and 5 exist.
 */
const load = vi.fn(async (filters: { start: string; key: string }, page: number, size: number) => {
  void [filters, size]
  return { code: '1', result: { rows: [page], total: 95 } } as Envelope<PageRows<number>>
})
/**
 * Leaves the list on page 4, where "the same page" can't be mistaken for the first, and forgets
 * the two requests that led there.
 */
const open = async (days: DaysRule, more: { keepsPage?: boolean } = {}) => {
  const list = useList({ filters: { start: '2024-05-01', end: '2024-05-20', key: '' }, days, load, ...more })
  await vi.waitFor(() => expect(list.loaded).toBe(true))
  await list.turn(4)
  load.mockClear()
  return list
}

// The blank within the name stays, those around it go. The size of 10 outlives the search, because
// `begin` takes the size last wanted.
it('asks for page 1 by a new search, for the same page by a new size', async () => {
  const list = await open({})
  list.filters.key = ' 王 清 '
  await list.turn(list.page, 10)
  expect(load).toHaveBeenLastCalledWith(expect.objectContaining({ key: '王 清' }), 4, 10)
  await list.search()
  expect(load).toHaveBeenLastCalledWith(expect.anything(), 1, 10)
  const other = await open({}, { keepsPage: true })
  await other.search()
  expect(load).toHaveBeenLastCalledWith(expect.anything(), 4, 20)
})

// `then` decides what follows once the range has been set back; undefined stands for no request at
// all.
it.each([
  ['first', 1],
  ['same', 3],
  ['nothing', undefined]
] as const)('after a range that is too long asks for: %s', async (then, page) => {
  const list = await open({ then })
  // 140 days before the end, which is more than the 90 allowed.
  list.filters.start = '2024-01-01'
  await list.turn(3)
  expect(say.error).toHaveBeenCalledWith('查询时间区间不能超过90天，请重新选择日期。')
  expect(list.filters).toMatchObject({ start: '2024-05-13', end: '2024-05-20' })
  expect(load.mock.calls.map(([filters, page]) => [filters.start, page])).toEqual(page ? [['2024-05-13', page]] : [])
})

// These filters have no `start` and `end`, so no `days` are given and nothing but the order of the
// two dates is checked. Without `lazy` the refusal would be said on opening already. One and the
// same day at both ends is a valid range.
it('asks nothing by a range that ends before it begins, whatever its name', async () => {
  const filters = { first: '2024-05-02', last: '2024-05-01' }
  const ask = vi.fn(async () => ({ code: '1', result: { rows: [1], total: 1 } }) as Envelope<PageRows<number>>)
  const list = useList({ filters, ranges: [['first', 'last']], load: ask, lazy: true })
  await list.search()
  expect(say.error).toHaveBeenCalledWith('结束日期早于开始日期，请重新选择日期')
  expect(ask).not.toHaveBeenCalled()
  list.filters.last = '2024-05-02'
  await list.search()
  expect(ask).toHaveBeenCalledOnce()
})

// The search asked for page 1, yet page 4 stays along with its rows: an answer without a readable
// page changes neither.
it('keeps the rows when the answer can not be read', async () => {
  const list = await open({})
  load.mockResolvedValueOnce({ code: '1', result: '' as never })
  await list.search()
  expect(say.error).toHaveBeenCalledOnce()
  expect(list).toMatchObject({ rows: [4], page: 4, busy: false })
})

// The list watches `lateSaves` itself, so the count alone has to set off the request. The watcher
// runs after the change, hence the waiting.
it('reads its page again when a save without an answer turns out to be done', async () => {
  await open({})
  lateSaves.value++
  await vi.waitFor(() => expect(load).toHaveBeenLastCalledWith(expect.anything(), 4, 20))
})

// `turn` is not awaited: its page and size are already the wanted ones when `reload` asks without
// naming any, so both requests are for page 2.
it('a reload takes nobody back who is on the way to another page', async () => {
  const list = await open({})
  void list.turn(2, 10)
  await list.reload()
  expect(list).toMatchObject({ rows: [2], page: 2, size: 10 })
})

// `asked` is set before the request goes out, so even a failed search replaces it, while the page
// shown remains 4.
it('reads its page anew by what it was asked by, and a new page by what stands there', async () => {
  const list = await open({})
  const keys = () => load.mock.calls.map(([{ start, key }, page]) => [start, key, page])
  list.filters.key = '王'
  // the search is still under way, and fails: its words were asked all the same
  load.mockRejectedValueOnce(new Error('no line'))
  await list.search()
  // Neither change is searched for. A start in 2020 would be refused if it were read, so the
  // silence of `say.error` shows that rereading leaves the filters alone.
  Object.assign(list.filters, { key: '', start: '2020-01-01' })
  await list.refresh()
  await list.reload()
  expect(say.error).not.toHaveBeenCalled()
  expect(keys()).toEqual([
    ['2024-05-01', '王', 1],
    ['2024-05-01', '王', 4],
    ['2024-05-01', '王', 4]
  ])
  load.mockClear()
  // `turn` does read the filters, so the range must be valid again before it.
  list.filters.start = '2024-05-01'
  await list.turn()
  await list.reload()
  expect(keys()).toEqual(Array(2).fill(['2024-05-01', '', 4]))
})

// `isReread` compares the asked filters as an object, not by their content: each search or turn
// makes a new copy, and its first answer counts as new rows even if nothing was typed.
it('says whether its rows are those of before', async () => {
  const list = await open({})
  expect(list.isReread).toBe(false)
  await list.refresh()
  expect(list.isReread).toBe(true)
  // overtaken by a save: the rows are new all the same
  void list.search()
  await list.reload()
  expect(list).toMatchObject({ page: 1, isReread: false })
  await list.turn(5)
  // the last row of the last page has gone
  load.mockResolvedValueOnce({ code: '1', result: { rows: [], total: 80 } })
  // 80 records fill just four pages, so page 5 is gone and page 4 is read instead, whose rows are
  // others.
  await list.reload()
  expect(list).toMatchObject({ page: 4, isReread: false })
})

// `refresh` leaves `busy` alone if the list has loaded, but it must not uncover a page turn that
// is still under way.
it('keeps the next row within reach while it reads the page anew after an edit', async () => {
  const list = await open({})
  void list.refresh()
  expect(list.busy).toBe(false)
  // a page that somebody turns to meanwhile is covered until it comes
  void list.turn(2)
  const isRead = list.refresh()
  expect(list.busy).toBe(true)
  await isRead
  expect(list).toMatchObject({ rows: [2], page: 2, busy: false })
})

// `toEqual` tells '0' from 0, so this fails if the codes are not converted.
it('gives codes as numbers that a server has written as texts', async () => {
  const answer = { code: '1', result: { rows: [{ State: '0' as unknown as number }], total: 1 } } as const
  const list = useList({
    filters: {},
    load: async () => answer as unknown as Envelope<PageRows<{ State: number }>>,
    codes: ['State']
  })
  await vi.waitFor(() => expect(list.rows).toEqual([{ State: 0 }]))
})
