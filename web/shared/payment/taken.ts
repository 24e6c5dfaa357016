import { shallowReactive } from 'vue'
import type { Answered } from '../../core/accepted'
import { carryOut, refusedBy, type Booking, type Operation } from '../../core/carryOut'
import { roundMoney, summed } from '../../core/money'
import { say } from '../../core/say'
import { session } from '../../core/session'
import type { Charge } from './charge'
import { confirmed, emptyEntry, isConfirmed, type Entry, type PayLine } from './entry'
import type { WalletCode } from './payTypes'
import { byClock } from './sent'
import {
  drop,
  isMade,
  isOfThisShop,
  keep,
  keyOf,
  tell,
  tellOpen,
  till,
  type Beside,
  type PaidFor,
  type Payment
} from './till'
import { ownWindow } from './windows'

export { keyOf, letGo, type PaidFor, type Payment } from './till'

/** Bills that are paid together. */
export type Keys = readonly string[]

/** What was taken for something and is not saved. */
export interface Taken extends Partial<Beside>, Pick<PaidFor, 'record' | 'form'> {
  payments: readonly Payment[]
  /** The same as a form counts them: one line for each wallet. */
  lines: PayLine[]
}

/** The payments that were made for these, one by one. */
export const unsaved = (keys: Keys) =>
  [...till.values()].filter(payment => isMade(payment) && keys.includes(payment.key))

/** The same for everything of one kind. */
export const unsavedOf = (kind: keyof typeof keyOf) =>
  [...till.values()].filter(payment => isMade(payment) && payment.key.startsWith(keyOf[kind]('')))

const together = (keys: Keys) => [...keys].sort().join()

/** What was entered beside the money of bills that are paid together: as it stood for all of them, or for each alone. */
function besideOf(keys: Keys): Beside | undefined {
  const of = together(keys)
  const own = unsaved(keys).findLast(({ beside }) => beside?.[of])?.beside![of]
  if (own || keys.length < 2) return own
  const each = keys.flatMap(key => besideOf([key]) ?? [])
  return each.length ? each.reduce(added) : undefined
}

function added(one: Beside, other: Beside): Beside {
  const typed = [...one.entry.lines, ...other.entry.lines].filter(line => !isConfirmed(line))
  const lines = [...new Set(typed.map(({ paytype }) => paytype))].map((paytype): PayLine => {
    const payValue = roundMoney(summed(...typed.map(line => (line.paytype === paytype ? line.payValue : 0))))
    return { paytype, payValue, realValue: payValue, barcode: '' }
  })
  const yhmoney = roundMoney(one.entry.yhmoney + other.entry.yhmoney)
  return { entry: { ...one.entry, lines, yhmoney }, agreed: roundMoney(one.agreed + other.agreed) }
}

/** Payments as a form counts them. */
export const linesOf = (payments: readonly Payment[]) =>
  payments.reduce((entry, { payway, amount, log_no = '' }) => confirmed(entry, payway, amount, log_no), emptyEntry())
    .lines

/** What was taken for these and is not saved, if anything was. */
export function takenFor(keys: Keys): Taken | undefined {
  const payments = unsaved(keys)
  if (!payments.length) return
  const { record, form } = payments.at(-1)!
  return { payments, lines: linesOf(payments), record, form, ...besideOf(keys) }
}

/** Keeps what is entered beside money that was taken. */
export function noteEntry(keys: Keys, entry: Entry) {
  const last = unsaved(keys).at(-1)
  const agreed = besideOf(keys)?.agreed ?? 0
  if (last) void keep(last, { beside: { ...last.beside, [together(keys)]: { entry, agreed } } })
}

const scannedSum = (lines: readonly PayLine[]) =>
  roundMoney(summed(...lines.map(line => (isConfirmed(line) ? line.realValue : 0))))

/** How much more was taken for these than a form counts; below 0 where some of it was saved or seen to elsewhere. */
export const takenSince = (keys: Keys, counted: readonly PayLine[]) =>
  roundMoney(scannedSum(takenFor(keys)?.lines ?? []) - scannedSum(counted))

export const tellPaidBefore = (since = 1) =>
  say.warning(since > 0 ? '客户已经扫码付款，请核对后再保存' : '已收的款已经保存或处理过，请核对后再收款')

/** Whether nothing was taken or seen to `since` a form has counted the money. If something was, it is said. */
export function isCounted(since: number) {
  if (since) tellPaidBefore(since)
  return !since
}

/** Notes a payment before its code is sent: from then on the customer may be charged. */
export async function notePayment(
  of: PaidFor & { entry?: Entry; keys: Keys },
  payway: WalletCode,
  amount: number
): Promise<Payment> {
  const { key, name, record, form, entry, keys } = of
  const at = Date.now()
  const payment = shallowReactive<Payment>({
    ...{ id: `${ownWindow}:${key}:${at}`, key, name, record, form },
    ...{ payway, amount, at, window: ownWindow, by: session.get('MasterName') },
    beside: entry && { [together(keys)]: { entry, agreed: entry.yhmoney } }
  })
  await keep(payment)
  return payment
}

/** Waits for the outcome of a payment and keeps what it brings; one that stays unknown is told. */
export async function follow(payment: Payment, outcome: Promise<Charge>): Promise<Charge> {
  const result = await outcome
  // somebody has asked for it meanwhile, and it may be saved by now
  if (isMade(payment)) return result
  // also one that was given up
  if (result.state === 'paid') await keep(payment, { log_no: result.log_no, reason: undefined })
  else if (result.state === 'refused') await drop(payment)
  else if (till.has(payment.id)) {
    await keep(payment, { reason: result.reason })
    tell(payment)
  }
  return result
}

/**
 * Carries out a save that records these payments: until that is done they are kept and told. An answer that nobody can
 * read counts as none.
 */
export async function saveTaken<Answer extends Answered>(
  payments: readonly Payment[],
  operation: Operation<Answer> & {
    booking: Booking
    /** The bill that pays for all, where others are merged into it. */
    on?: string
  }
) {
  const { booking, late, on } = operation
  const refused = refusedBy(operation)
  const made = payments.filter(isMade)
  const earlier = made.find(({ tried }) => tried)?.tried
  const end = () => Promise.all(payments.map(drop))
  /** Those that somebody has seen to meanwhile stay away. */
  const note = (changes: Partial<Payment>) =>
    Promise.all(made.filter(({ id }) => till.has(id)).map(payment => keep(payment, changes)))
  // it is recorded once, also where two forms have counted it
  if (made.some(({ id }) => !till.has(id))) return void tellPaidBefore(-1)
  const done = await carryOut<Answer>({
    ...operation,
    // one payment is recorded once
    booking: { ...booking, earlier, isOnly: booking.isOnly || earlier !== undefined },
    async late(done) {
      await end()
      return late?.(done)
    },
    ...(made.length && {
      async send() {
        // should the window or the operator go now, nobody knows whether it was saved
        const by = session.get('MasterName')
        const began = performance.now()
        const tried = {
          name: booking.name,
          by,
          on,
          lines: linesOf(made),
          get at() {
            return byClock(began)
          }
        }
        await note({ tried, reason: '还没有收到保存的结果' })
        const answer = await operation.send()
        // also where nobody waits for it any more
        const reason = refused(answer)
        await (reason === undefined ? end() : note({ reason, tried: undefined }))
        return answer
      },
      tell(reason, { isUnknown, isLate }) {
        void note({ reason, ...(!isUnknown && { tried: undefined }) })
        made.forEach(tell)
        // over the form that has sent it their notices are one line at the window's lower end
        if (!isLate && made.some(({ key }) => isOfThisShop(key))) say.error(reason)
      }
    })
  })
  if (done) await end()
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
    tellOpen(isPending)
  }
}
