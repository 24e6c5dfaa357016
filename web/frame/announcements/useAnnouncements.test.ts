// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import type { Announcement } from '../../../contract'
import { post } from '../../core/requests'
import { muteList } from './announcements'
import { useAnnouncements } from './useAnnouncements'

vi.mock('../../core/requests')

/**
 * Read by the mocked request at each call, so a test changes the server's answer by assigning a
 * new list.
 */
let published: number[]
let shop: ReturnType<typeof useAnnouncements>
/**
 * A closed dialog counts as showing nothing, whatever rows it still holds.
 */
const shown = () => (shop.announceVisible.value ? shop.announceRows.value.map(({ Id }) => Number(Id)) : [])
const settle = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  localStorage.clear()
  sessionStorage.clear()
  sessionStorage.setItem('SessionKey', 'x')
  // The first part is the staff id, which names the mute list: the tests below look under 12.
  sessionStorage.setItem('UserInfo', '12|3|7')
  published = [1, 2]
  vi.mocked(post).mockReset()
  vi.mocked(post).mockImplementation(async () => {
    // Ids arrive as texts here, while the stored lists and the expectations hold numbers.
    const rows = published.map(Id => ({ Id: String(Id) }) as Announcement)
    return { code: '1', result: { rows } } as never
  })
  shop = useAnnouncements()
})

it('shows each announcement once in a session, and never again once it is muted', async () => {
  // A list that can't be parsed counts as empty, so it must neither stop the load nor hide
  // anything.
  localStorage.setItem('ql-announce-mute:12', '{"broken"')
  await shop.loadLoginAnnounce()
  expect(shown()).toEqual([1, 2])
  // Ticking alone isn't what is tested: the mute list is read after the dialog has closed and
  // pending work has run.
  shop.announceMute.value[2] = true
  shop.announceVisible.value = false
  await settle()
  expect(muteList(12).read()).toEqual([2])

  published = [3, 2, 1]
  await shop.loadLoginAnnounce()
  // 2 is muted and 1 was seen, which leaves 3.
  expect(shown()).toEqual([3])

  // Without the seen list and with a fresh instance, 1 and 3 are new again; 2 stays away because
  // its mute lies in localStorage.
  sessionStorage.removeItem('ql-announce-seen')
  shop = useAnnouncements()
  await shop.loadLoginAnnounce()
  expect(shown()).toEqual([3, 1])
})

it('keeps the open dialog up to date and closes it when nothing is left', async () => {
  await shop.loadLoginAnnounce()
  published = [3, 2]
  await shop.loadLoginAnnounce()
  // Rows already showing come first, so 2 stays ahead of the new 3, and 1 goes because it is no
  // longer published.
  expect(shown()).toEqual([2, 3])
  published = []
  await shop.loadLoginAnnounce()
  expect(shown()).toEqual([])
})

it('loads once more after any number of calls during a load', async () => {
  // The first call loads; the three that come meanwhile share one further load, so a change during
  // the first isn't missed.
  await Promise.all([1, 2, 3, 4].map(() => shop.loadLoginAnnounce()))
  expect(post).toHaveBeenCalledTimes(2)
})

it('leaves nothing seen to the next login when it comes after a logout', async () => {
  // Not awaited, so that the session is emptied while the answer is still on its way.
  const loaded = shop.loadLoginAnnounce()
  sessionStorage.clear()
  await loaded
  // The late answer must neither open the dialog nor write a seen list, which would hide
  // announcements from whoever logs in next.
  expect([shown(), sessionStorage.length]).toEqual([[], 0])
})
