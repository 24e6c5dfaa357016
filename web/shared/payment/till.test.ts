// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest'
import { ask, say } from '../../core/say'
import { earlierPayments } from './earlierMoney'
import { emptyEntry, pay, type Entry } from './entry'
import { bookedBy, mayCharge } from './paidBefore'
import { noteEntry, takenFor, takenSince } from './taken'
import { drop, keep, letGo, till, type Payment } from './till'

// Without a factory its functions become mocks that return undefined: ask is a no until a test
// says otherwise, and say.warning can be examined.
vi.mock('../../core/say')
// this computer's clock is 40 minutes slow
vi.mock('../../core/shopTime', () => ({ shopTimeAt: (moment: number) => new Date(moment + 40 * 60_000) }))

const [a1, a5] = ['1:bill:1', '1:bill:5']
/**
 * The log_no doubles as the id, so each payment of a test needs its own number: till would replace
 * one by the other.
 */
const take = (key: string, payway: 2 | 3, amount: number, log_no: string, entry?: Entry): Payment => ({
  ...{ id: log_no, key, name: key, payway, amount, log_no, at: 0, window: 'this' },
  beside: entry && { [key]: { entry, agreed: entry.yhmoney } }
})
const withCash = (cash: number, yhmoney = 0) => pay(1000, { ...emptyEntry(), yhmoney }, 0, cash)
beforeEach(() => till.clear())

it('the money of merged bills counts together, and stays with its bill when they are parted again', async () => {
  // keep puts a payment into till before it first awaits, so the map holds L1, L2, L3 in this
  // order although all three are stored at once.
  await Promise.all(
    [
      take(a5, 2, 48, 'L1', withCash(10, 5)),
      take(a1, 2, 150, 'L2', withCash(20, 3)),
      take(a1, 3, 30, 'L3', withCash(20, 3))
    ].map(payment => keep(payment))
  )
  const both = takenFor([a5, a1])!
  expect(both.lines.map(({ realValue, scanned }) => [realValue, scanned])).toEqual([
    [198, 'L1,L2'],
    [30, 'L3']
  ])
  // L2 and L3 both carry the entry of a1, which counts once: cash 10 + 20 = 30 and discount 5 + 3
  // = 8, not 50 and 11.
  expect([both.entry!.lines[0]!.payValue, both.entry!.yhmoney, both.agreed]).toEqual([30, 8, 8])

  // what is entered for both holds for both alone
  noteEntry([a5, a1], withCash(70))
  expect(takenFor([a1, a5])!.entry!.lines[0]!.payValue).toBe(70)
  expect([a1, a5].map(key => takenFor([key])!.entry!.lines[0]!.payValue)).toEqual([20, 10])
  expect([a1, a5].map(key => takenSince([key], []))).toEqual([180, 48])
})

it('an answer that comes very late lets go of its own payment, and of none that was taken since', async () => {
  const [first, second] = [take(a1, 2, 10, 'L1'), take(a1, 2, 10, 'L2')]
  await keep(first)
  await drop(first)
  await keep(second)
  // The two are alike but for their id, by which drop deletes: L1 is gone already, so this call
  // must leave L2.
  await drop(first)
  expect([...till.values()]).toEqual([second])
})

it('what the version before has stored is read payment by payment', async () => {
  const line = (paytype: 2 | 3, realValue: number, scanned: string) =>
    ({ paytype, payValue: realValue, realValue, barcode: '', scanned }) as const
  const payments = earlierPayments({
    ...{ id: 'old', key: a1, name: 'A1', window: 'gone', by: '沈岚', reason: '系统繁忙', agreed: 60 },
    // a provider may give no number
    lines: [line(2, 90, ''), line(3, 5, '')],
    entry: withCash(20, 60),
    awaited: { payway: 2, amount: 7, at: 9, trade: 'T1' }
  })
  for (const payment of payments) await keep(payment)
  const { lines, entry, agreed } = takenFor([a1])!
  expect(lines).toEqual([line(2, 90, ''), line(3, 5, '')])
  expect([entry!.lines[0]!.payValue, agreed]).toEqual([20, 60])
  // An empty log_no still means made, as isMade looks only for undefined. The awaited payment has
  // none, so its 7 is in none of the lines above.
  expect([...till.values()].map(({ log_no, reason, trade }) => [log_no, reason, trade])).toEqual([
    ['', '系统繁忙', undefined],
    ['', '系统繁忙', undefined],
    [undefined, undefined, 'T1']
  ])
})

it('money that was taken is let go of only by whoever says that it was seen to', async () => {
  const payment = take(a1, 2, 10, 'L1')
  await keep(payment)
  // The no comes first: tell leaves the payment in till, so the same one can then be dropped by
  // the yes.
  for (const isSeenTo of [false, true]) {
    vi.mocked(ask).mockResolvedValueOnce(isSeenTo)
    await letGo([payment])
    expect(till.size).toBe(isSeenTo ? 0 : 1)
  }
})

it('a payment without an outcome is the one whose very amount is typed for its wallet', async () => {
  const { log_no: _none, ...payment } = take(a1, 2, 10, 'L1')
  await keep(payment)
  const typed = (payway: 2 | 3, amount: number) => bookedBy([a1], pay(1000, emptyEntry(), payway, amount).lines)
  // Wallet and amount both have to match: 12 by the same wallet, or 10 by the other, finds
  // nothing.
  expect([typed(2, 10), typed(2, 12), typed(3, 10)].map(({ length }) => length)).toEqual([1, 0, 0])
})

it('money that waits for its bill is told with the time of the shop', async () => {
  // Noon by the computer; the mocked shop clock adds 40 minutes, hence 12:40 in the warning.
  const at = new Date(2027, 0, 1, 12).getTime()
  await keep({ ...take(a1, 2, 10, 'L1'), at, record: '预付款' })
  expect(await mayCharge([a5], { beside: [a1] })).toBe(false)
  expect(say.warning).toHaveBeenCalledWith(expect.stringMatching(/^12:40的.*10元已经收到/))
})
