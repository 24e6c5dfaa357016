// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest'
import { shallowRef } from 'vue'
import { root } from '../core/root'
import { useRange } from './useRange'

const route = shallowRef({ fullPath: '/index3' })
vi.mock('../core/router', () => ({ currentRoute: () => route.value }))
afterEach(() => void vi.useRealTimers())

it('a window that stays open goes on with the day, but for what somebody chose', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 23, 50) })
  useRange()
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
  Object.assign(root, { sdt: '2026-12-27', edt: '2027-01-02' })
  vi.setSystemTime(new Date(2027, 0, 3))
  route.value = { fullPath: '/yg_cztj' }
  expect(root).toMatchObject({ sdt: '2026-12-28', edt: '2027-01-03' })
})
