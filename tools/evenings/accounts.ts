import { payType } from '../../contract'
import { received, type Received } from '../../stand-ins/server/provider'
import { shop, type Booked } from './shop'

/** A payment by phone that somebody was asked for. */
export interface Attempt {
  /** The code on the customer's phone: by it the provider's account is found again. */
  code: string
  /** What was paid for. */
  thing: string
  /** How the page names it in every question and notice. */
  text: string
  /** The form that has asked for it. */
  kind: string
  /** When the page has heard how it ended, in milliseconds. */
  isKnown?: number
  /** A person was asked about it since its outcome got lost. */
  isAsked?: boolean
  /** A person has said that it was not made, or that it was seen to. */
  isSeenTo?: boolean
  /** The bills that were settled with it, and what they came to. Nothing once somebody has changed that. */
  covered?: { things: string; toPay: number } | 0
}

export const isWallet = (code: number) => 'isWallet' in payType(code as 0)
const sumOf = (payments: readonly { amount: number }[]) => payments.reduce((sum, { amount }) => sum + amount, 0)

/** What the provider has taken, what the shop has booked, and what the page says of it; and where the three disagree. */
export function makeAccounts(
  fail: (text: string) => void,
  notices: () => readonly { title: string; message: string }[]
) {
  const attempts: Attempt[] = []
  const booked: Booked[] = []
  /** Codes by the provider's numbers of payments that wait for the customer. */
  const waiting = new Map<string, string>()

  const paymentBy = ({ code }: Attempt) => received(shop()).find(payment => payment.code === code)
  const isUnknown = (title: string) => title.startsWith('付款结果未知')
  const isNamedBy = (attempt: Attempt, { title, message }: { title: string; message: string }) =>
    message.includes(attempt.text) && (isUnknown(title) || message.includes(paymentBy(attempt)?.log_no ?? '?'))
  /** Whether a notice names it, with these words in its title. */
  const isNamed = (attempt: Attempt, words = '') =>
    notices().some(notice => notice.title.includes(words) && isNamedBy(attempt, notice))

  /** What was paid for together is one. */
  function togetherWith(thing: string) {
    const all = new Set([thing])
    for (let size = 0; size !== all.size;) {
      size = all.size
      for (const { things } of booked) if (things.some(one => all.has(one))) things.forEach(one => all.add(one))
    }
    return all
  }
  const bookedOn = (things: ReadonlySet<string>) =>
    sumOf(
      booked
        .filter(({ things: [thing] }) => things.has(thing!))
        .flatMap(({ payments }) => payments.filter(({ paytype }) => isWallet(paytype)))
    )
  /** The same for all that was ever paid for together with these. */
  const bookedBeside = (things: readonly string[]) =>
    bookedOn(new Set(things.flatMap(thing => [...togetherWith(thing)])))

  return {
    attempts,
    book: (brought: Booked) => void booked.push(brought),
    isPaid: (attempt: Attempt) => paymentBy(attempt) !== undefined,
    /** The payments that a text of the page is about. */
    about: (text: string) => attempts.filter(attempt => text.includes(attempt.text) && !attempt.isSeenTo),
    toldBy: (notice: { title: string; message: string }) => attempts.filter(attempt => isNamedBy(attempt, notice)),
    isNamed,

    /** What the page hears of a payment. */
    noteOutcome(ask: unknown, answer: unknown) {
      const { auth_code: code, out_trade_no } = (ask ?? {}) as { auth_code?: string; out_trade_no?: string }
      const { result } = answer as {
        result?: { trade_state?: string; resp_data?: { out_trade_no?: string } }
      }
      const trade = result?.resp_data?.out_trade_no
      if (code && trade) return void waiting.set(trade, code)
      const known = code ?? (result?.trade_state === 'SUCCESS' ? waiting.get(out_trade_no!) : undefined)
      for (const attempt of attempts) if (attempt.code === known) attempt.isKnown ??= Date.now()
    },

    /** Whoever pays in another way is asked first about a payment by phone that nobody knows the outcome of. */
    checkAsked({ things, payments }: Booked) {
      if (!payments.some(({ paytype, amount }) => amount && !isWallet(paytype) && paytype < 6)) return
      for (const attempt of attempts)
        if (
          things.includes(attempt.thing) &&
          !(attempt.isAsked || attempt.isKnown || attempt.isSeenTo) &&
          notices().some(({ title, message }) => isUnknown(title) && message.includes(attempt.text))
        )
          fail(`nobody was asked about ${attempt.thing} ${attempt.text} before other money was taken`)
    },

    /** Nobody is asked for a code for what another code has paid, also where several are paid for together. */
    checkAmount(things: readonly string[], amount: number, toPay: number) {
      if (bookedBeside(things)) return
      const paid = attempts.filter(({ thing, isKnown, isSeenTo }) => things.includes(thing) && isKnown && !isSeenTo)
      const all = amount + sumOf(paid.map(attempt => paymentBy(attempt) ?? { amount: 0 }))
      if (all > toPay) fail(`${things.join('+')}: ${all} are taken by phone for ${toPay}`)
    },

    /**
     * What phones have paid for these bills counts for them. Whoever has paid all that was asked owes no more than what has
     * come onto the bill since.
     */
    checkOwed(things: readonly string[], due: number, toPay: number) {
      const prepaid = attempts.find(attempt => things.includes(attempt.thing) && isNamed(attempt, '预付款'))
      if (prepaid) fail(`${things.join('+')}: ${prepaid.text} are prepaid and not booked, and all is owed`)
      const unsaved = attempts.filter(attempt => things.includes(attempt.thing) && isNamed(attempt, '账单'))
      const sum = sumOf(unsaved.map(attempt => paymentBy(attempt) ?? { amount: 0 }))
      if (due > Math.max(0, toPay - sum)) fail(`${things.join('+')}: ${sum} are paid, and ${due} are owed for ${toPay}`)
      const [thing] = things
      const paid = attempts.findLast(
        attempt => attempt.thing === thing && attempt.isKnown && paymentBy(attempt) && isNamed(attempt)
      )
      // what lay beside it paid for all of them, and for none of them alone
      if (!paid?.covered || paid.covered.things !== things.join() || bookedBeside(things)) return
      if (due > Math.max(0, toPay - paid.covered.toPay))
        fail(`${thing}: ${paid.text} had settled ${paid.covered.toPay}, and now ${due} are owed for ${toPay}`)
    },

    /** Whoever has paid at a checkout pays no other desk, which is told. What a guest prepays who stays is no hindrance. */
    checkTold(thing: string, calm: number) {
      const paid = attempts.find(
        attempt =>
          attempt.thing === thing &&
          attempt.kind === 'checkout' &&
          isNamed(attempt, '款已收到') &&
          Math.min(calm, Date.now() - attempt.isKnown!) > 60_000
      )
      if (paid) fail(`another desk takes the money for ${thing}, and nobody has told it of ${paid.text}`)
    },

    /** Every yuan that a phone has paid is booked once, or the screen names it, or somebody has seen to it. */
    checkAll(when: string) {
      const checked = new Set<string>()
      for (const { thing } of attempts) {
        if (checked.has(thing)) continue
        const things = togetherWith(thing)
        things.forEach(one => checked.add(one))
        const made = attempts.filter(attempt => things.has(attempt.thing) && paymentBy(attempt))
        const paid = (of: Attempt[]) => sumOf(of.map(attempt => paymentBy(attempt) as Received))
        const silent = paid(made.filter(attempt => !attempt.isSeenTo && !isNamed(attempt)))
        const name = [...things].join('+')
        const saved = bookedOn(things)
        if (silent > saved) fail(`${when}: ${saved} of ${silent} that phones have paid for ${name} are booked or told`)
        if (saved > paid(made)) fail(`${when}: phones have paid ${paid(made)} for ${name}, and ${saved} are booked`)
        const unsaved = paid(made.filter(attempt => isNamed(attempt, '还没有保存')))
        if (saved + unsaved > paid(made)) fail(`${when}: ${unsaved} for ${name} are told as not saved, but they are`)
      }
    }
  }
}
export type Accounts = ReturnType<typeof makeAccounts>
