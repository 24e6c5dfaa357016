import type { Answered } from '../../core/accepted'
import { carryOut, refusedBy, type Booking, type Operation } from '../../core/carryOut'
import { parseTime } from '../../core/dates'
import { roundMoney, summed } from '../../core/money'
import { ask, say } from '../../core/say'
import { session } from '../../core/session'
import { paidTrade, type Charge } from './charge'
import { confirmed, emptyEntry, isConfirmed, type Entry, type PayLine } from './entry'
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

const scannedSum = (lines: readonly PayLine[]) =>
  roundMoney(summed(...lines.map(line => (isConfirmed(line) ? line.realValue : 0))))

/** Whether more was taken for this than a form counts: a closed window has left it behind since that was opened. */
export const isMoreTaken = (key: string, counted: readonly PayLine[]) =>
  scannedSum(takenFor(key)?.lines ?? []) > scannedSum(counted)

export const tellPaidBefore = () => say.warning('客户已经扫码付款，请核对后再保存')

/** The same for everything of one kind. */
export const takenForAny = (kind: keyof typeof keyOf): Taken[] =>
  [...till.values()].filter(({ key, lines }) => lines.length && key.startsWith(keyOf[kind]('')))

/** Keeps what is entered beside money that was taken: without it the customer would pay that part twice. */
export function noteEntry(key: string, entry: Entry) {
  const money = till.get(key)
  if (money?.lines.length) void keep(money, { entry })
}

/** Payments with others beside them. Those that are among them already, by the provider's numbers, don't count twice. */
const withLines = (lines: PayLine[], more: PayLine[]) =>
  more.reduce((all, { paytype, realValue, scanned = '' }) => {
    const isThere = scanned && all.some(line => `,${line.scanned},`.includes(`,${scanned},`))
    return isThere ? all : confirmed({ ...emptyEntry(), lines: all }, paytype, realValue, scanned).lines
  }, lines)

/** What was entered beside the money of two bills that are paid together from now on. */
function withEntry(one: Entry | undefined, other: Entry | undefined): Entry | undefined {
  if (!one || !other) return one ?? other
  const typed = [...one.lines, ...other.lines].filter(line => !isConfirmed(line))
  const lines = [...new Set(typed.map(({ paytype }) => paytype))].map((paytype): PayLine => {
    const payValue = roundMoney(summed(...typed.map(line => (line.paytype === paytype ? line.payValue : 0))))
    return { paytype, payValue, realValue: payValue, barcode: '' }
  })
  return { ...one, lines, yhmoney: roundMoney(one.yhmoney + other.yhmoney) }
}

/** Puts money into the till, for `to`. Together with what was taken for that already it is one from then on. */
export async function bring(money: Money, to: PaidFor = money) {
  const there = till.get(to.key)
  if (there === money) return
  if (!there) {
    if (till.get(money.key) === money) till.delete(money.key)
    till.set(to.key, money)
    return keep(money, to)
  }
  await keep(there, {
    lines: withLines(there.lines, money.lines),
    entry: withEntry(there.entry, money.entry),
    agreed: roundMoney((there.agreed ?? 0) + (money.agreed ?? 0)),
    reason: there.reason ?? money.reason,
    awaited: there.awaited ?? money.awaited
  })
  // of two payments without an outcome one is told where it was
  await keep(money, { lines: [], awaited: there.awaited === money.awaited ? undefined : money.awaited })
  tell(there)
}

/** The money belongs to something else from now on, and is kept, told and saved with that. */
export async function moveTaken(key: string, to: PaidFor) {
  const money = till.get(key)
  if (money) await bring(money, to)
}

function newMoney(of: PaidFor): Money {
  const by = session.get('MasterName')
  return { ...of, id: `${ownWindow}:${of.key}:${Date.now()}`, window: ownWindow, by, lines: [], notices: new Set() }
}

/** Each payment of it is kept and saved by itself from now on. */
export async function splitTaken(key: string, toEach: (line: PayLine) => PaidFor) {
  const money = till.get(key)
  for (const line of money?.lines ?? []) {
    const { by, reason } = money!
    const part = { ...newMoney(toEach(line)), by }
    till.set(part.key, part)
    await keep(part, { lines: [line], reason })
    await keep(money!, { lines: money!.lines.filter(other => other !== line) })
    tell(part)
  }
}

/** Notes a payment before its code is sent: from then on the customer may be charged. */
export async function notePayment(of: PaidFor, payway: WalletCode, amount: number): Promise<Money> {
  const money = till.get(of.key) ?? newMoney(of)
  Object.assign(money, of)
  till.set(of.key, money)
  await keep(money, { awaited: { payway, amount, at: Date.now() } })
  return money
}

/** Waits for the outcome of a payment and keeps what it brings; one that stays unknown is told. */
export async function follow(money: Money, outcome: Promise<Charge>): Promise<Charge & { payment?: ScannedPayment }> {
  const sent = money.awaited!
  const result = await outcome
  if (result.state === 'paid') return { ...result, payment: await take(money, sent, result.log_no) }
  // somebody has seen to it meanwhile
  if (money.awaited?.at !== sent.at) return result
  const awaited = result.state === 'unknown' ? { ...money.awaited, reason: result.reason } : undefined
  await keep(money, { awaited })
  if (awaited) tell(money)
  return result
}

/** Also one that was given up meanwhile, or that was found already. */
async function take(
  money: Money,
  { payway, amount, at }: NonNullable<Money['awaited']>,
  log_no: string
): Promise<ScannedPayment> {
  const paid: PayLine = { paytype: payway, payValue: amount, realValue: amount, barcode: '', scanned: log_no }
  await keep(money, {
    awaited: money.awaited?.at === at ? undefined : money.awaited,
    lines: withLines(money.lines, [paid]),
    agreed: money.entry?.yhmoney ?? money.agreed
  })
  await bring(money)
  return { payway, amount, log_no }
}

/** Payments without an outcome that whoever pays now may have made. A sale is on no record yet: it may be any of them. */
const doubtful = (key: string) => {
  const sale = keyOf.sale('')
  const isSale = (other: string) => other.startsWith(sale)
  return [...till.values()].filter(money => money.awaited && (money.key === key || (isSale(key) && isSale(money.key))))
}

/**
 * Whether the customer can be charged. An earlier payment for the same thing without an outcome may have been made after
 * all: then it is given, in place of another one.
 */
export async function mayCharge(key: string): Promise<boolean | ScannedPayment> {
  for (const money of doubtful(key)) {
    const sent = money.awaited!
    const isOwn = money.key === key
    const earlier = `${parseTime(sent.at, '{h}:{i}')}的${nameAwaited(money)}`
    const paid = sent.trade && (await paidTrade(sent.trade))
    if (paid) {
      const payment = await take(money, sent, paid.log_no)
      if (isOwn) return payment
      // it pays for its own goods alone
      await keep(money, { reason: '客户后来付了款' })
      tell(money)
      say.warning(`${earlier}已经收到，没有再收款。如果是同一位客户，请重新打开“商品销售”，继续那一笔`)
      return false
    }
    const text = `${earlier}没有结果，客户可能已经付款。请先核实，确认没有付款再重新收款。`
    const other = isOwn ? undefined : '这是另一位顾客'
    const answer = await ask(text, '提示', { type: 'warning', button: '没有付款，重新收款', other })
    if (!answer) return false
    if (answer !== 'other' && money.awaited?.at === sent.at) await keep(money, { awaited: undefined })
  }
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
  const { booking, late } = operation
  const refused = refusedBy(operation)
  const money = till.get(key)
  const isTaken = money !== undefined && money.lines.length > 0
  const done = await carryOut<Answer>({
    ...operation,
    // one payment is recorded once
    booking: { ...booking, earlier: money?.tried, isOnly: booking.isOnly || money?.tried !== undefined },
    async late(done) {
      if (isTaken) await clear(money)
      return late?.(done)
    },
    ...(isTaken && {
      async send() {
        // should the window or the operator go now, nobody knows whether it was saved
        const tried = { name: booking.name, at: Date.now(), by: session.get('MasterName') }
        await keep(money, { tried, reason: '还没有收到保存的结果' })
        const answer = await operation.send()
        // also where nobody waits for it any more
        const reason = refused(answer)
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
