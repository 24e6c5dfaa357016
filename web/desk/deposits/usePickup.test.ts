// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { RoomVisit } from '../visit'
import { usePickup } from './usePickup'

type Answer = (result: unknown, code?: string) => Promise<void>
const sent = vi.hoisted(() => [] as { path: string; answer: Answer }[])
// Only `post` is replaced. Each request hangs until the test answers it, so the test decides which
// answer comes first.
vi.mock('../../core/requests', async actual => ({
  ...(await actual<object>()),
  post: (path: string) =>
    new Promise(resolve => {
      const answer: Answer = async (result, code = '1') => {
        resolve({ code, result })
        await vi.advanceTimersByTimeAsync(0)
      }
      sent.push({ path, answer })
    })
}))
/**
 * Moving the timers by nothing lets waiting promises get as far as `post`; `splice` empties the
 * list, so each call gives only the requests made since the last one.
 */
const asked = async () => (await vi.advanceTimersByTimeAsync(0), sent.splice(0))

beforeEach(() => void vi.useFakeTimers())

it.each(['while it is saved', 'while it is looked at again'])(
  'another depositor can be chosen %s, though the save is refused',
  async when => {
    const change = (about: string, name: string) => ({ about, name })
    const pickup = usePickup({ bill: { Id: 55 }, change } as unknown as RoomVisit, vi.fn())
    const choose = (name: string) => void pickup.chooseHolder({ name, telphone: '1' })
    const of = (goodsname: string) => ({ dt: [{ Id: 1, goodsname, leftqty: 2 }], dt2: [{ Id: 3, telphone: '1' }] })
    choose('周')
    await (await asked())[0]!.answer(of('龙井'))
    pickup.holder.value!.data[0]!.toTake = 1

    const ended = vi.fn()
    void pickup.handOut().then(ended)
    const [save] = await asked()
    if (when === 'while it is saved') choose('吴')
    await save!.answer('数量不足', '0')
    // By now the refused save has already asked for the first person's deposits again, so two
    // readings are open and the older one must not touch the new holder.
    if (when !== 'while it is saved') choose('吴')
    for (const { answer } of await asked()) await answer(of('白茶'))
    expect(ended).toHaveBeenCalledOnce()
    expect(pickup.busy.value).toBe(false)
    // Both people have a deposit with Id 1, so an empty `toTake` shows that the typed 1 was not
    // carried over.
    expect(pickup.holder.value?.data).toMatchObject([{ goodsname: '白茶', toTake: '' }])
  }
)
