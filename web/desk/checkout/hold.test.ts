// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, shallowReactive } from 'vue'
import type { Board } from '../desk'
import { till, type Payment } from '../../shared/payment/till'
import { holdForLeft } from './heldForMoney'
import { holdClock } from './hold'

/**
 * Requests that the code under test has sent, open until a test answers them. Hoisted, because the
 * mock factories below run before ordinary constants are set.
 */
const sent = vi.hoisted(() => [] as { path: string; answer: (code: string, result?: unknown) => Promise<void> }[])
vi.mock('../../core/requests', () => ({
  inTime: (work: () => unknown) => work(),
  RequestFailure: Error,
  post: (path: string) =>
    new Promise((resolve, reject) => {
      const answer = async (code: string, result?: unknown) => {
        // A request that never left the computer grants nothing, while other failures leave it
        // open whether the clock was granted.
        if (code === 'unsent') reject(Object.assign(new Error(), { isUnsent: true }))
        else resolve({ code, result })
        // Lets the code that awaited this answer run on before the test looks at what it did.
        await vi.advanceTimersByTimeAsync(0)
      }
      sent.push({ path: path.replace('Tea/deliver', ''), answer })
    })
}))
vi.mock('../../shared/payment/taken', () => ({ isPending: () => false }))
// The map has to be reactive: the holds watch it, and `till.clear()` would otherwise go unnoticed
// until their next look after 20 s.
vi.mock('../../shared/payment/till', async () => ({
  till: (await import('vue')).shallowReactive(new Map()),
  keyOf: { bill: (id: number | string) => `bill:${id}`, prepaid: (id: number | string) => `prepaid:${id}` },
  // A payment with a `log_no` counts as taken; one without has no outcome yet.
  isMade: ({ log_no }: Payment) => log_no !== undefined,
  isOfThisShop: () => true
}))
// The bill stays open at table 7, so a hold ends here only when its money is gone from the till.
vi.mock('../../shared/bill/place', () => ({ placeOf: async () => ({ state: 0, roomid: 7 }) }))

/**
 * A scope is there for `onScopeDispose`. The board can be empty, since these tests never mark a
 * room.
 */
const open = () => effectScope().run(() => holdClock({} as Board, 7, 55))!
/** The requests since the last look. */
const asked = () => sent.splice(0)
const paths = () => asked().map(({ path }) => path)

beforeEach(() => void vi.useFakeTimers())

// The second clock takes the place of the first in `clocks`. When the first is released, it passes
// on what it was granted and sends nothing. So the second counts as held although its own request
// was refused, and its release gives the clock back.
it('a clock stands on for a checkout that opens while the one before still ends, and is given back by that', async () => {
  const [first, second] = [open(), open()]
  void first.ask()
  const ends = first.release()
  void second.ask()
  const [one, other] = asked()
  await one!.answer('1')
  // it is held already
  await other!.answer('0')
  expect([await ends, paths()]).toEqual([false, []])
  void second.release()
  await vi.advanceTimersByTimeAsync(0)
  expect(paths()).toEqual(['ResumeTime'])
})

// The new checkout's request may reach the server before the return does, which would undo it.
// Once the return is answered, the clock now in `clocks` is therefore asked for a second time.
it('a clock that was on its way back is asked for again', async () => {
  const first = open()
  void first.ask()
  await asked()[0]!.answer('1')
  void first.release()
  await vi.advanceTimersByTimeAsync(0)
  void open().ask()
  const [back] = asked()
  await back!.answer('1')
  expect(paths()).toEqual(['pauseTime'])
})

// Only a code of 1 without a `status` of 0 holds the clock. Refusals without a message get a
// standard text, which names the other desk too. What was not granted is not given back.
it.each([
  ['1', null, true],
  ['2', null, false],
  ['0', '另一收银台正在结账', false],
  ['1', { status: 0 }, false],
  ['1', { status: 0, msg: '另一收银台正在结账' }, false]
])('a code of %s with %o: the clock is held, or another desk is told of (%s)', async (code, result, isHeld) => {
  const only = open()
  void only.ask()
  await asked()[0]!.answer(code, result)
  expect([only.isHeld, only.refused]).toEqual([isHeld, isHeld ? undefined : expect.stringContaining('另一收银台')])
  void only.release()
  await vi.advanceTimersByTimeAsync(0)
  expect(paths()).toEqual(isHeld ? ['ResumeTime'] : [])
})

it('a refused clock is asked for before each payment, and told of until somebody has denied one there', async () => {
  const only = open()
  void only.ask()
  await asked()[0]!.answer('0', '另一收银台正在结账')
  const told: unknown[] = []
  // The denial comes after the second telling, so the third request is still sent and refused, but
  // no longer told of.
  for (const next of [() => {}, only.deny, () => {}]) {
    const telling = only.heldElsewhere()
    await asked()[0]!.answer('0', '另一收银台正在结账')
    told.push(await telling)
    next()
  }
  expect(told).toEqual(['另一收银台正在结账', '另一收银台正在结账', undefined])
})

// Released with money in the till, the clock is passed on to `holdForPaid` instead of being given
// back. Granted at 0, it is asked for again after 3 and 6 minutes, provided that the payment was
// made.
it.each([
  ['is renewed until money that was taken is saved or seen to', { log_no: 'LOG1' }, ['pauseTime', 'pauseTime']],
  ['runs out for a payment without an outcome', {}, []],
  [
    'stands for what was paid at the checkout of a bill that has shrunk since',
    { log_no: 'LOG1', key: 'prepaid:55', isFromCheckout: true },
    ['pauseTime', 'pauseTime']
  ]
] as const)('a hold %s', async (_what, payment, renewed) => {
  till.set('L1', { key: 'bill:55', ...payment } as Payment)
  const only = open()
  void only.ask()
  await asked()[0]!.answer('1')
  expect([await only.release(), paths()]).toEqual([false, []])
  for (const _ of [1, 2]) {
    await vi.advanceTimersByTimeAsync(3 * 60_000)
    // Nothing is taken out of `sent` in between, so the first request is answered twice; a settled
    // promise ignores that. Without an answer the hold would wait and never renew.
    for (const { path, answer } of sent) if (path === 'pauseTime') await answer('1')
  }
  expect(paths()).toEqual(renewed)
  // somebody has answered for it
  till.clear()
  await vi.advanceTimersByTimeAsync(0)
  const [back] = asked()
  expect(back!.path).toBe('ResumeTime')
  // Only after this answer does the hold drop its entry for bill 55. A later test would otherwise
  // join the old hold instead of starting its own.
  await back!.answer('1')
})

it('money that a closed window has left behind is held for, also where its outcome comes later', async () => {
  const payment = { key: 'bill:56' } as Payment
  till.set('L1', payment)
  const stop = holdForLeft()
  await vi.advanceTimersByTimeAsync(3 * 60_000)
  expect(paths()).toEqual([])
  // This payment is a plain object, so no watcher sees the change: the hold finds it when its wait
  // of at most 20 s is over. Its request stays unanswered, hence just one in three minutes.
  payment.log_no = 'LOG1'
  await vi.advanceTimersByTimeAsync(3 * 60_000)
  expect(paths()).toEqual(['pauseTime'])
  stop()
})

it('a hold for money is renewed in time, also once the clock of this computer was set back', async () => {
  till.set('L1', { key: 'bill:55', log_no: 'LOG1' } as Payment)
  const only = open()
  void only.ask()
  await asked()[0]!.answer('1')
  void only.release()
  await vi.advanceTimersByTimeAsync(30_000)
  // The renewal now seems over 13 hours away. As that is more than the 3 minutes a renewal can be
  // put off, the hold takes it as due.
  vi.setSystemTime(Date.now() - 13 * 3_600_000)
  for (const _ of [1, 2]) {
    // The 20 s on top are the longest that the hold sleeps before it looks at the time again.
    await vi.advanceTimersByTimeAsync(3 * 60_000 + 20_000)
    const requests = asked()
    expect(requests.map(({ path }) => path)).toEqual(['pauseTime'])
    await requests[0]!.answer('1')
  }
  till.clear()
  await vi.advanceTimersByTimeAsync(0)
  await asked()[0]!.answer('1')
})

it.each([
  ['granted', '1', ['ResumeTime']],
  ['refused to the end', '0', []],
  ['offline in the end', 'unsent', []]
])('money asks at once for a clock that another desk has, then every 20 s: %s', async (_what, code, back) => {
  // Reactive, so that setting `log_no` wakes the hold at once. The open checkout then asks on its
  // behalf; after the release the hold asks by itself.
  const payment = shallowReactive({ key: 'bill:55' } as Payment)
  till.set('L1', payment)
  const stop = holdForLeft()
  const only = open()
  void only.ask()
  await asked()[0]!.answer('0', '另一收银台正在结账')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(paths()).toEqual([])
  payment.log_no = 'LOG1'
  await vi.advanceTimersByTimeAsync(0)
  await asked()[0]!.answer('0', '另一收银台正在结账')
  // also when its checkout has closed
  void only.release()
  for (const answer of ['0', code]) {
    await vi.advanceTimersByTimeAsync(20_000)
    const requests = asked()
    expect(requests.map(({ path }) => path)).toEqual(['pauseTime'])
    await requests[0]!.answer(answer)
  }
  till.clear()
  await vi.advanceTimersByTimeAsync(0)
  const requests = asked()
  // Given back only if the last request was granted: a refused or unsent one leaves nothing to
  // return.
  expect(requests.map(({ path }) => path)).toEqual(back)
  await requests[0]?.answer('1')
  stop()
})

// A prepaid key without `isFromCheckout` settles no bill, so the release gives the clock back at
// once and nothing renews it.
it('what a guest prepays who stays holds no clock', async () => {
  till.set('L1', { key: 'prepaid:55', log_no: 'LOG1' } as Payment)
  const stop = holdForLeft()
  const only = open()
  void only.ask()
  await asked()[0]!.answer('1')
  void only.release()
  await vi.advanceTimersByTimeAsync(4 * 60_000)
  expect(paths()).toEqual(['ResumeTime'])
  stop()
})
