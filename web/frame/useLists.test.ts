// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest'
import { post, RequestFailure } from '../core/requests'
import { root } from '../core/root'
import { useLists } from './useLists'

// Replaces post alone; RequestFailure stays the real class, so the failures below are genuine
// ones.
vi.mock('../core/requests', async actual => ({ ...(await actual<object>()), post: vi.fn() }))

it('asks for the staff until they have come, and not after a logout', async () => {
  vi.useFakeTimers()
  // A failed load is tried again just while there is a session key.
  sessionStorage.setItem('SessionKey', 'x')
  vi.mocked(post).mockRejectedValue(new RequestFailure())
  const { loadStaff } = useLists()
  await loadStaff()
  vi.mocked(post).mockResolvedValue({ code: '1', result: [{ Id: '5', MasterName: '顾青' }] } as never)
  // The second try is due 10 seconds after the failed one. The Id that came as '5' is then stored
  // as the number 5.
  await vi.advanceTimersByTimeAsync(10_000)
  expect(root.stafflist).toMatchObject([{ Id: 5, MasterName: '顾青' }])

  vi.mocked(post).mockClear().mockRejectedValue(new RequestFailure(401))
  // With the key gone, the failure must set no timer; a minute would have room for six more
  // requests.
  sessionStorage.clear()
  await loadStaff()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(post).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
