// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { root } from '../core/root'
import { useRange } from './useRange'

/**
 * The factory below is hoisted above this constant, which works because route is read only when
 * currentRoute is called. A shallowRef notices a new object, not a changed field, so the tests
 * replace the whole value.
 */
const route = shallowRef({ fullPath: '/index3' })
vi.mock('../core/router', () => ({ currentRoute: () => route.value }))
/** How far the shop's clock is ahead, once it has been read. */
let ahead = 0
// Until keepShopTime has run, known is 0 and shopNow follows the computer's clock.
vi.mock('../core/shopTime', () => {
  let known = 0
  const keepShopTime = async () => void (known = ahead)
  return { keepShopTime, shopNow: () => new Date(Date.now() + known) }
})
afterEach(() => void vi.useRealTimers())

it('a window that stays open goes on with the day, but for what somebody chose', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 50) })
  useRange()
  // This differs from the default 2026-12, so the pair counts as chosen and emonth stays too,
  // while the untouched pairs move to 2027.
  root.smonth = '2026-11'
  vi.setSystemTime(new Date(2027, 0, 1, 0, 10))
  route.value = { fullPath: '/yybbindex' }
  expect(root).toMatchObject({
    sdt: '2026-12-26',
    edt: '2027-01-01',
    eyear: '2027',
    smonth: '2026-11',
    emonth: '2026-12'
  })
})

it('goes on after a page has moved the days on itself', () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 1) })
  useRange()
  vi.setSystemTime(new Date(2027, 0, 2))
  // These are the defaults of the 2nd, so the synchronous watcher takes them as given and the 3rd
  // can still replace them.
  Object.assign(root, { sdt: '2026-12-27', edt: '2027-01-02' })
  vi.setSystemTime(new Date(2027, 0, 3))
  route.value = { fullPath: '/yg_cztj' }
  expect(root).toMatchObject({ sdt: '2026-12-28', edt: '2027-01-03' })
})

it('today is the shop’s day, whatever this computer shows', async () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 1, 12) })
  // One day in milliseconds: the range first ends on 1 January and moves to the 2nd once
  // keepShopTime is done.
  ahead = 86_400_000
  await useRange()
  expect(root).toMatchObject({ sdt: '2026-12-27', edt: '2027-01-02' })
})
