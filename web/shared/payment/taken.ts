import { readable, type Answered } from '../../core/accepted'
import { carryOut, refusedBy, type Booking, type Operation } from '../../core/carryOut'
import { parseTime } from '../../core/dates'
import { ask } from '../../core/say'
import { paidTrade, type Charge } from './charge'
import { confirmed, emptyEntry, type Entry } from './entry'
import type { WalletCode } from './payTypes'
import { clear, keep, keyOf, nameAwaited, tell, till, type Money, type PaidFor, type Taken } from './till'
import { ownWindow } from './windows'

export { keyOf, letGo, type PaidFor, type Taken } from './till'

export interface ScannedPayment {
  payway: WalletCode
  amount: number
  /** The provider's number of this payment. */
  log_no: string
}

/** What was taken for this and is not saved, if anything was. */
export function takenFor(key: string): Taken | undefined {
  const money = till.get(key)
  return money?.lines.length ? money : undefined
}

/** The same for everything of one kind. */
export const takenForAny = (kind: keyof typeof keyOf): Taken[] =>
  [...till.values()].filter(({ key, lines }) => lines.length && key.startsWith(keyOf[kind]('')))

/** Keeps what is entered beside money that was taken: without it the customer would pay that part twice. */
export function noteEntry(key: string, entry: Entry) {
  const money = till.get(key)
  if (money?.lines.length) void keep(money, { entry })
}

/** The money belongs to something else from now on, and is kept, told and saved with that. */
export async function moveTaken(key: string, to: PaidFor) {
  const money = till.get(key)
  if (!money || till.has(to.key)) return
  till.delete(key)
  till.set(to.key, money)
  await keep(money, to)
}

/** Notes a payment before its code is sent: from then on the customer may be charged. */
export async function notePayment(of: PaidFor, payway: WalletCode, amount: number): Promise<Money> {
  const id = `${ownWindow}:${of.key}:${Date.now()}`
  const money: Money = till.get(of.key) ?? { ...of, id, window: ownWindow, lines: [], notices: new Set() }
  Object.assign(money, of)
  till.set(of.key, money)
  await keep(money, { awaited: { payway, amount, at: Date.now() } })
  return money
}

/** Waits for the outcome of a payment and keeps what it brings; one that stays unknown is told. */
export async function follow(money: Money, outcome: Promise<Charge>): Promise<Charge & { payment?: ScannedPayment }> {
  const result = await outcome
  if (result.state === 'paid') return { ...result, payment: await take(money, result.log_no) }
  const awaited = result.state === 'unknown' ? { ...money.awaited!, reason: result.reason } : undefined
  await keep(money, { awaited })
  if (awaited) tell(money)
  return result
}

async function take(money: Money, log_no: string): Promise<ScannedPayment> {
  const { payway, amount } = money.awaited!
  const { lines } = confirmed({ ...emptyEntry(), lines: money.lines }, payway, amount, log_no)
  await keep(money, { awaited: undefined, lines })
  return { payway, amount, log_no }
}

/**
 * Whether the customer can be charged. An earlier payment for the same thing without an outcome may have been made after
 * all: then it is given, in place of another one.
 */
export async function mayCharge(key: string): Promise<boolean | ScannedPayment> {
  const money = till.get(key)
  if (!money?.awaited) return true
  const { trade, at } = money.awaited
  const paid = trade && (await paidTrade(trade))
  if (paid) return take(money, paid.log_no)
  const earlier = `${parseTime(at, '{h}:{i}')}的${nameAwaited(money)}`
  const text = `${earlier}没有结果，客户可能已经付款。请先核实，确认没有付款再重新收款。`
  if (!(await ask(text, '提示', { type: 'warning', button: '没有付款，重新收款' }))) return false
  await keep(money, { awaited: undefined })
  return true
}

/**
 * Carries out the save of what money may have been taken for: until that is done, the money is kept and told. An answer
 * that nobody can read counts as none.
 */
export async function saveTaken<Answer extends Answered>(
  key: string,
  operation: Operation<Answer> & { booking: Booking }
) {
  const { refused = refusedBy(operation), booking, late } = operation
  const money = till.get(key)
  const isTaken = money !== undefined && money.lines.length > 0
  const done = await carryOut<Answer>({
    ...operation,
    refused: answer => refused(readable(answer)),
    // one payment is recorded once
    booking: { ...booking, earlier: money?.tried, isOnly: booking.isOnly || money?.tried !== undefined },
    async late(done) {
      if (isTaken) await clear(money)
      return late?.(done)
    },
    ...(isTaken && {
      async send() {
        // should the window or the operator go now, nobody knows whether it was saved
        await keep(money, { tried: { name: booking.name, at: Date.now() }, reason: '还没有收到保存的结果' })
        const answer = await operation.send()
        // also where nobody waits for it any more
        const reason = refused(readable(answer))
        await (reason === undefined ? clear(money) : keep(money, { reason, tried: undefined }))
        return answer
      },
      tell(reason, { isUnknown }) {
        void keep(money, { reason, ...(!isUnknown && { tried: undefined }) })
        tell(money)
      }
    })
  })
  if (done && isTaken) await clear(money)
  return done
}

/** What has a payment or a save under way, which may outlive the dialog that has started it. */
const pending = new Set<string>()
export const isPending = (key: string) => pending.has(key)
export async function whilePending<Result>(key: string, work: () => Promise<Result>) {
  pending.add(key)
  try {
    return await work()
  } finally {
    pending.delete(key)
  }
}
