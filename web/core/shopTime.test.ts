// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { formatDate } from './dates'

/**
 * `vi.mock` is lifted above the imports, so its factory needs a `post` that exists by then;
 * `vi.hoisted` lifts this one as well.
 */
const post = vi.hoisted(() => vi.fn())
vi.mock('./requests', () => ({ post }))
import { everyHour, keepShopTime, readShopTime, shopNow } from './shopTime'

beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 1, 12, 30) }))
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})
const shown = () => formatDate('HH:MM:SS', shopNow())

it('is the server’s, however wrong the desk’s own clock goes, and stays when nobody answers', async () => {
  // Nothing has been read yet, so the desk's own time shows. The module keeps its offset from one
  // test to the next, which is why this must stay the first test.
  expect(shown()).toBe('12:30:00')
  post.mockImplementation(async () => {
    // The answer takes 4 s: asked at 12:30:00, read at 12:30:04, telling 12:00:02. The offset
    // becomes time minus read, -30:02, so the clock shows 12:00:02 at the moment of reading.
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
  // After 900 ms the server still tells 12:00:00. That allows offsets from -30:00.9 to -29:59.9,
  // and the present -30:00 lies between, so it stays. Taking the lower end would set the clock
  // back by 0.9 s.
  await vi.advanceTimersByTimeAsync(900)
  const before = shopNow().getTime()
  await readShopTime()
  expect(shopNow().getTime()).toBe(before)
  // Now the highest offset allowed is -30:59.9. The present one lies above it, so the clock does
  // go back.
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
    // The look after one minute finds a new hour and reads; the next two find the same hour and
    // don't.
    await vi.advanceTimersByTimeAsync(3 * 60_000)
    expect(read).toHaveBeenCalledTimes(1)
    page.stop()
    await vi.advanceTimersByTimeAsync(24 * 60 * 60_000)
    expect(read).toHaveBeenCalledTimes(1)
  }
)

// Each case gets `sleep` as an argument, but only the last one uses it; the others change the
// computer's clock or zone themselves.
it.each([
  ['set right by 40 minutes', () => vi.setSystemTime(Date.now() + 40 * 60_000)],
  ['set back by 13 hours', () => vi.setSystemTime(Date.now() - 13 * 3_600_000)],
  ['put into another zone', () => vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(300)],
  ['behind after a night of sleep', (sleep: () => void) => sleep()]
])('is right again within a second on a computer whose clock was %s, whatever is shown', async (_how, happens) => {
  // The shop's true time follows `performance.now()`, which setting the system time does not move.
  // That counter does not run on during the sleep played here, so the hours slept are added by
  // hand.
  let slept = 0
  const time = new Date(2027, 0, 1, 12).getTime() - performance.now()
  const shopClock = () => new Date(time + performance.now() + slept)
  post
    .mockReset()
    .mockImplementation(async () => ({ code: '1', result: formatDate('YYYY-mm-dd HH:MM:SS', shopClock()) }))
  const frame = effectScope()
  await frame.run(keepShopTime)
  const isRight = () => expect(Math.abs(shopNow().getTime() - shopClock().getTime())).toBeLessThanOrEqual(1000)
  isRight()
  await vi.advanceTimersByTimeAsync(60 * 60_000)
  // While both clocks of the computer run evenly, an hour passes without a second request.
  expect(post).toHaveBeenCalledTimes(1)
  happens(() => {
    slept = 8 * 3_600_000
    // the clock by which it is seen stands still as well
    vi.setSystemTime(Date.now() + slept - 5000)
  })
  await vi.advanceTimersByTimeAsync(1000)
  isRight()
  expect(post).toHaveBeenCalledTimes(2)
  frame.stop()
  // Such a jump would bring a new request if the interval were still running.
  vi.setSystemTime(0)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(post).toHaveBeenCalledTimes(2)
})

it('asks a server that does not tell, or only late, every few seconds, one request at a time', async () => {
  post.mockReset().mockRejectedValue(new Error('no answer'))
  const frame = effectScope()
  await frame.run(keepShopTime)
  // Asked at once and then again 5 s after each failure: at about 0, 5, 10 and so on up to 30 s,
  // which makes seven at most.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(post.mock.calls.length).toBeGreaterThanOrEqual(5)
  expect(post.mock.calls.length).toBeLessThanOrEqual(7)

  const shopClock = () => new Date(Date.now() - 3 * 3_600_000)
  // Longer than the 5 s between two requests, so a second one would show if they could overlap. It
  // also exceeds the 2 s of a prompt answer: the time is taken, but asked for once more.
  let pause = 26_000
  post.mockReset().mockImplementation(async () => {
    const result = formatDate('YYYY-mm-dd HH:MM:SS', shopClock())
    await new Promise(resolve => setTimeout(resolve, pause))
    return { code: '1', result }
  })
  await vi.advanceTimersByTimeAsync(30_000)
  expect(post).toHaveBeenCalledTimes(1)
  pause = 100
  await vi.advanceTimersByTimeAsync(60_000)
  expect(post).toHaveBeenCalledTimes(2)
  // The answer is cut to whole seconds, up to 1000 ms, and was 100 ms under way.
  expect(Math.abs(shopNow().getTime() - shopClock().getTime())).toBeLessThanOrEqual(1100)
  frame.stop()
})

it('does not go by an answer that was under way while the clock was set', async () => {
  const tell = (then = () => {}) =>
    post.mockReset().mockImplementation(async () => (then(), { code: '1', result: '2027-01-01 12:00:00' }))
  tell()
  const frame = effectScope()
  await frame.run(keepShopTime)
  // The clock jumps between asking and reading, so this answer is dropped. The old offset is then
  // 40 minutes wrong until the next look, within a second, sees the jump and asks again.
  tell(() => vi.setSystemTime(Date.now() + 40 * 60_000))
  await readShopTime()
  tell()
  await vi.advanceTimersByTimeAsync(1000)
  expect(formatDate('HH:MM', shopNow())).toBe('12:00')
  frame.stop()
})

it('goes on when the clock is set back, before the server has told', async () => {
  post.mockReset().mockResolvedValue({ code: '1', result: '2027-01-01 12:00:00' })
  await readShopTime()
  vi.setSystemTime(Date.now() - 13 * 3_600_000)
  // Nobody asks the server here. The time by the desk's clock is 13 hours behind, so `shopNow()`
  // takes the later one, which `performance.now()` has carried on by 30 s.
  await vi.advanceTimersByTimeAsync(30_000)
  expect(shown()).toBe('12:00:30')
})
