// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { Shareholder } from '../../../contract'
import { makeDialogs } from '../../core/dialogs'
import { post } from '../../core/requests'
import { useHolders } from './useHolders'

vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post: vi.fn() }))

let stored: Shareholder[]
const change = (Id: number, Bili: number) =>
  (stored = stored.map(holder => (holder.Id === Id ? { ...holder, Bili } : holder)))

beforeEach(() => {
  stored = [1, 2].map(Id => ({ Id, Name: `股东${Id}`, Bili: 40 }))
  vi.mocked(post).mockImplementation((async (path: string, ask: Shareholder) => {
    if (path === 'Shareholder/AddShareholder') change(ask.Id, ask.Bili)
    return { code: '1', result: stored }
  }) as never)
})

it('a list that comes late takes away no ratio that is being typed, unless it is another one now', async () => {
  const { list, typed, load } = useHolders(makeDialogs())
  await load()
  typed.value = { 1: { ratio: '5' }, 2: { ratio: '2' } }
  change(2, 35)
  await load()
  expect(typed.value).toEqual({ 1: { ratio: '5' } })
  expect(list.value.map(({ Bili }) => Bili)).toEqual([40, 35])
})

it('two ratios that are changed one right after the other share no more than there is', async () => {
  const { list, typed, load, submit } = useHolders(makeDialogs())
  await load()
  typed.value = { 1: { ratio: '55' }, 2: { ratio: '50' } }
  await Promise.all(list.value.map(submit))
  expect(stored.map(({ Bili }) => Bili)).toEqual([55, 40])
  expect(typed.value).toEqual({ 2: { ratio: '50', saving: false } })
})
