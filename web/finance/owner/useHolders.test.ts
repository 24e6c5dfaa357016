// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { Shareholder } from '../../../contract'
import { makeDialogs } from '../../core/dialogs'
import { post, RequestFailure } from '../../core/requests'
import { say } from '../../core/say'
import { useHolders } from './useHolders'

// Only post is replaced. RequestFailure stays the real class, so what a test throws is the same
// kind of failure that the module itself exports.
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post: vi.fn() }))

const said = { success: vi.spyOn(say, 'success'), error: vi.spyOn(say, 'error') }

let stored: Shareholder[]
/**
 * Makes a new array and a new holder. Changing them in place would also change the list that was
 * handed out before, and load would see no difference.
 */
const change = (Id: number, Bili: number) =>
  (stored = stored.map(holder => (holder.Id === Id ? { ...holder, Bili } : holder)))

beforeEach(() => {
  vi.clearAllMocks()
  stored = [1, 2].map(Id => ({ Id, Name: `股东${Id}`, Bili: 40 }))
  // Plays the server: a save changes the stored ratios, and each path is answered with the list as
  // it then stands.
  vi.mocked(post).mockImplementation((async (path: string, ask: Shareholder) => {
    if (path === 'Shareholder/AddShareholder') change(ask.Id, ask.Bili)
    return { code: '1', result: stored }
  }) as never)
})

it('a list that comes late takes away no ratio that is being typed, unless it is another one now', async () => {
  const { list, typed, load } = useHolders(makeDialogs())
  await load()
  typed.value = { 1: { ratio: '5' }, 2: { ratio: '2' } }
  // Holder 2 goes from 40 to 35 between the two loads, so its box is dropped; holder 1 is still at
  // 40 and keeps what was typed.
  change(2, 35)
  await load()
  expect(typed.value).toEqual({ 1: { ratio: '5' } })
  expect(list.value.map(({ Bili }) => Bili)).toEqual([40, 35])
})

it.each([
  ['had arrived', 55, '已经保存', 1],
  ['had not arrived', 40, '修改成功!', 2]
])('a ratio whose answer was lost and that %s, entered once more', async (_what, kept, told, times) => {
  const { list, typed, load, submit } = useHolders(makeDialogs())
  await load()
  typed.value = { 1: { ratio: '55' } }
  const answers = vi.mocked(post).getMockImplementation()!
  // A save whose answer is lost: kept is what the server holds afterwards, 55 if the request had
  // arrived and 40 if not.
  const save = vi.fn(async () => {
    change(1, kept)
    throw new RequestFailure()
  })
  // Only the first save fails. Once it has been called, the second try gets the usual answers.
  vi.mocked(post).mockImplementation(((path: 'Shareholder/AddShareholder', ask: Shareholder) =>
    path === 'Shareholder/AddShareholder' && !save.mock.calls.length ? save() : answers(path, ask)) as never)
  await submit(list.value[0]!)
  expect([said.error.mock.lastCall, typed.value[1]?.ratio]).toEqual([['网络连接失败，请检查网络后重试'], '55'])
  await submit(list.value[0]!)
  // If 55 is already stored, the second try finds it in the fresh list and sends nothing, so one
  // save was sent; otherwise it sends again, which makes two.
  const sent = vi.mocked(post).mock.calls.filter(([path]) => path === 'Shareholder/AddShareholder')
  expect([said.success.mock.lastCall, sent.length, typed.value]).toEqual([[told], times, {}])
})

it('two ratios that are changed one right after the other share no more than there is', async () => {
  const { list, typed, load, submit } = useHolders(makeDialogs())
  await load()
  typed.value = { 1: { ratio: '55' }, 2: { ratio: '50' } }
  // Both start at once but are saved in turn. The second finds 55 stored, and 55 + 50 is above
  // 100, so it is refused and its box stays open with the fault.
  await Promise.all(list.value.map(submit))
  expect(stored.map(({ Bili }) => Bili)).toEqual([55, 40])
  expect(typed.value).toEqual({ 2: { ratio: '50', saving: false, fault: expect.stringContaining('100%') } })
})
