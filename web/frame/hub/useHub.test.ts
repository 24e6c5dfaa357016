// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { shown } from '../../core/page'
import { post } from '../../core/requests'
import { notice, say } from '../../core/say'
import { useHub } from './useHub'

/** The network, and when the page has tried to connect by a client of its own. */
const line = vi.hoisted(() => ({
  is: 'up' as 'up' | 'down' | 'dead',
  // Does nothing until a client has started on a line that is up; that start puts its own loss
  // here.
  drop: () => {},
  tries: [] as number[]
}))

vi.mock('@microsoft/signalr', () => {
  type Heard = () => void
  /** As the real one: after a loss it tries again by itself for as long as its delays last. */
  class Client {
    private delays: number[] = []
    private timer?: ReturnType<typeof setTimeout>
    private heard: Record<string, Heard> = {}
    withUrl = () => this
    withHubProtocol = () => this
    configureLogging = () => this
    withAutomaticReconnect(delays: number[]) {
      this.delays = delays
      return this
    }
    build = () => this
    on() {}
    onreconnecting = (heard: Heard) => void (this.heard.reconnecting = heard)
    onreconnected = (heard: Heard) => void (this.heard.reconnected = heard)
    onclose = (heard: Heard) => void (this.heard.close = heard)
    async invoke() {}
    async send() {}
    /**
     * The try is noted before its outcome, so refused and hanging ones count too. A dead line
     * never settles the promise, and a line that is down rejects it.
     */
    async start() {
      line.tries.push(performance.now())
      if (line.is === 'dead') await new Promise(() => {})
      if (line.is === 'down') throw new Error('no line')
      line.drop = () => {
        this.heard.reconnecting!()
        this.tryAgain(this.delays)
      }
    }
    /**
     * With the hub's delays of 0, 1, 2 and 5 s, a line that is down is tried at 0, 1, 3 and 8 s
     * after the loss, and then close is heard. On a dead line the chain just stops, without close,
     * so only the page's own 30 s limit goes on.
     */
    private tryAgain([delay, ...later]: number[]) {
      if (delay === undefined) return this.heard.close!()
      this.timer = setTimeout(() => {
        if (line.is === 'up') this.heard.reconnected!()
        if (line.is === 'down') this.tryAgain(later)
      }, delay)
    }
    /**
     * Without this a pending retry would outlive the client and spoil the checks that no timer is
     * left.
     */
    async stop() {
      clearTimeout(this.timer)
    }
  }
  return { HubConnectionBuilder: Client, JsonHubProtocol: class {}, LogLevel: {} }
})
vi.mock('./pushes', () => ({ pushHandlers: () => ({}) }))
vi.mock('../../core/requests')
vi.mock('../../core/page')
vi.mock('../../core/say')

const readBoard = vi.fn()
const frame = { logout: vi.fn(), loadMessageCount: vi.fn(), loadLoginAnnounce: vi.fn(), openMessages: vi.fn() }
/**
 * Grouped by kind and not by time: errors first, then successes, then infos.
 */
const said = () => [say.error, say.success, say.info].flatMap(say => vi.mocked(say).mock.calls.map(([text]) => text))
/** The open notices, each with the press on it. */
const notices = new Map<string, () => void>()
const lost = '与服务器的连接已中断'
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000)
/** Seconds from a moment to each of the page's own tries since then. */
const triesSince = (start: number) =>
  line.tries.filter(time => time >= start).map(time => Math.round((time - start) / 1000))

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  notices.clear()
  line.is = 'up'
  line.tries = []
  vi.mocked(post).mockResolvedValue({ code: '1', result: { rows: [], total: 0 } } as never)
  vi.mocked(shown).mockImplementation(name => (name === 'updateRooms' ? readBoard : undefined))
  // Keeps the open notices by title, so closing one takes it out and an empty map means that none
  // is shown.
  vi.mocked(notice).mockImplementation(({ title, onClick }) => {
    notices.set(title, onClick!)
    return { close: () => void notices.delete(title) }
  })
})
afterEach(() => vi.useRealTimers())

// Down for 20 s: the client gives up at 8 s, the page tries 5 s later at 13 and 10 s after that at
// 23. The notice also starts at 8 s, so in the 300 s case the board is read at 68, 128, 188, 248
// and 308 s, five times. On a dead line the notice comes at 30 s and the one reading at 90.
it.each([
  { away: 2, is: 'down', tries: [], isTold: false, boards: 0 },
  { away: 20, is: 'down', tries: [13, 23], isTold: true, boards: 0 },
  { away: 300, is: 'down', tries: [13, 23, 43, 73, 103, 133, 163, 193, 223, 253, 283, 313], isTold: true, boards: 5 },
  // nobody refuses, and so no try ends by itself
  { away: 70, is: 'dead', tries: [30, 60, 90], isTold: true, boards: 1 }
] as const)('a line that is $is for $away s comes back by itself, with one notice at most', async given => {
  const { away, is, tries, isTold, boards } = given
  const hub = useHub(frame)
  await hub.start()
  // Forgets the first start, so that only tries after the loss are compared.
  line.tries = []
  const start = performance.now()
  line.is = is
  line.drop()
  await pass(away)
  expect([...notices.keys()]).toEqual(isTold ? [lost] : [])
  expect(said()).toEqual(['服务器已断开'])
  line.is = 'up'
  // The page's waits are at most 30 s, so one more try is sure to fall within this time.
  await pass(30)
  expect(notices.size).toBe(0)
  expect(said()).toEqual(['服务器已断开', '服务器重连成功'])
  expect(triesSince(start)).toEqual(tries)
  expect(readBoard.mock.calls).toEqual(Array(boards).fill([true]))
  await hub.leave()
  expect(vi.getTimerCount()).toBe(0)
})

it('hears the shop only while it is in its group, and tries at once when the computer has its line again', async () => {
  const hub = useHub(frame)
  const heard: boolean[] = []
  // Passing 0 s lets settled promises and timers without delay run, so the joining of the group
  // has its outcome before it is read.
  const hear = async () => {
    await pass(0)
    heard.push(hub.isJoined())
  }
  await hub.start()
  await hear()
  line.is = 'down'
  line.drop()
  await hear()
  // By now the client has given up and the page's own tries have failed, so none is under way when
  // the line returns.
  await pass(60)
  for (const is of ['dead', 'up'] as const) {
    const start = performance.now()
    line.is = is
    // one that is under way is not begun anew
    for (let times = 0; times < 2; times++) dispatchEvent(new Event('online'))
    await hear()
    expect(triesSince(start)).toEqual([0])
    line.is = 'down'
    // After 30 s the hanging try is replaced by a new one, which the line refuses at once. Only
    // then can the next online event start a try.
    if (is === 'dead') await pass(31)
  }
  expect(notices.size).toBe(0)
  await hub.leave()
  await hear()
  // In order: joined, line lost, a try that hangs, joined again, left.
  expect(heard).toEqual([true, false, false, true, false])
})

it('after a first start that failed it tries on, and at once for who presses the notice', async () => {
  const hub = useHub(frame)
  line.is = 'down'
  const start = performance.now()
  await hub.start()
  expect(said()).toEqual(['连接服务器出错'])
  // The failed start sets the next try 5 s later. That one fails without a message, since the
  // notice is already open, but asks for the message count a second time.
  await pass(6)
  // a login that has expired shows itself by the answer to any request
  expect(frame.loadMessageCount).toHaveBeenCalledTimes(2)
  notices.get(lost)!()
  await pass(1)
  // A press makes its failure heard, hence the second error; the info is last only because said
  // groups by kind.
  expect(said()).toEqual(['连接服务器出错', '连接服务器出错', '正在重新连接'])
  line.is = 'up'
  notices.get(lost)!()
  await pass(1)
  expect(notices.size).toBe(0)
  // At 0 the start, at 5 the page's own try, at 6 and 7 the two presses.
  expect(triesSince(start)).toEqual([0, 5, 6, 7])
  await hub.leave()
})

it('who leaves without a line takes its tries and notices along', async () => {
  const hub = useHub(frame)
  await hub.start()
  line.is = 'dead'
  line.drop()
  // Tries at 30, 60 and 90 s all hang, so leaving must clear the timers without any of them ever
  // ending.
  await pass(100)
  await hub.leave()
  expect(vi.getTimerCount()).toBe(0)
  expect(notices.size).toBe(0)
})
