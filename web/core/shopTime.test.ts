// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { formatDate } from './dates'

const post = vi.hoisted(() => vi.fn())
vi.mock('./requests', () => ({ post }))
import { everyHour, readShopTime, shopNow } from './shopTime'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 1, 12, 30) }))
afterEach(() => vi.useRealTimers())
const shown = () => formatDate('HH:MM:SS', shopNow())

it('is the server’s, however wrong the desk’s own clock goes, and stays when nobody answers', async () => {
  expect(shown()).toBe('12:30:00')
  post.mockImplementation(async () => {
    await vi.advanceTimersByTimeAsync(4000)
    return { code: '1', result: '2027-01-01 12:00:02' }
  })
  await readShopTime()
  expect(shown()).toBe('12:00:02')
  await vi.advanceTimersByTimeAsync(60_000)
  post.mockResolvedValue({ code: '0', result: '没有权限' })
  await readShopTime()
  expect(shown()).toBe('12:01:02')
})

it('is never set back by what an answer leaves open, only by a clock that went wrong', async () => {
  const tell = (result: string) => post.mockResolvedValue({ code: '1', result })
  tell('2027-01-01 12:00:00')
  await readShopTime()
  await vi.advanceTimersByTimeAsync(900)
  const before = shopNow().getTime()
  await readShopTime()
  expect(shopNow().getTime()).toBe(before)
  tell('2027-01-01 11:59:00')
  await readShopTime()
  expect(shown()).toBe('11:59:00')
})

it.each(['05:59:00', '23:59:00'])(
  'a page of today is read again when the day ends after %s, until it is left',
  async time => {
    post.mockResolvedValue({ code: '1', result: `2027-01-01 ${time}` })
    await readShopTime()
    const read = vi.fn()
    const page = effectScope()
    page.run(() => everyHour(read))
    await vi.advanceTimersByTimeAsync(3 * 60_000)
    expect(read).toHaveBeenCalledTimes(1)
    page.stop()
    await vi.advanceTimersByTimeAsync(24 * 60 * 60_000)
    expect(read).toHaveBeenCalledTimes(1)
  }
)
