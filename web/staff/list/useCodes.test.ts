// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { useCodes } from './useCodes'

/**
 * The factories of vi.mock run before the imports, so the mock they share has to be hoisted as
 * well.
 */
const post = vi.hoisted(() => vi.fn())
vi.mock('../../core/requests', async original => ({ ...(await original<object>()), post }))
vi.mock('../../core/say', () => ({ say: { success: vi.fn(), error: vi.fn() } }))

const holder = { Id: 1, MasterName: '陈立', RoleLabel: '店长', AuthCode: '6666' }

it('a code that is typed while another one is saved is the next to be saved', async () => {
  post.mockResolvedValueOnce({ code: '1', result: [holder] })
  const { holders, typed, loadAuthHolders, saveAuthCode } = useCodes()
  await loadAuthHolders()
  post.mockResolvedValue({ code: '1' })
  typed.set(1, '1111')
  // Not awaited yet: '1111' is read before the request goes out, and '2222' is typed while it is
  // under way. The first save must then leave the newer code in the map.
  const saving = saveAuthCode(holders.value[0]!)
  typed.set(1, '2222')
  await saving
  await saveAuthCode(holders.value[0]!)
  // The first call was the one that read the holders.
  expect(post.mock.calls.slice(1).map(([, { Code }]) => Code)).toEqual(['1111', '2222'])
  expect(typed.size).toBe(0)
})

// A rejected request leaves the list alone, while code '0' is an answer and empties it.
it('the codes stay when no answer comes, and go when the server keeps them to itself', async () => {
  const { holders, loadAuthHolders } = useCodes()
  post.mockResolvedValueOnce({ code: '1', result: [holder] })
  await loadAuthHolders()
  post.mockRejectedValueOnce(new Error('no line'))
  await loadAuthHolders()
  expect(holders.value).toEqual([holder])
  post.mockResolvedValueOnce({ code: '0' })
  await loadAuthHolders()
  expect(holders.value).toEqual([])
})
