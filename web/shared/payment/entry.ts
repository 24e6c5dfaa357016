import { FREE, HUNG, type PaymentEntry, type PayTypeCode } from '../../../contract'
import { roundMoney } from '../../core/money'

/**
 * What the cashier has entered on a checkout: coupon, points, manual discount and payments, as values. Every change
 * gives a new entry in which no line and no due is below 0.
 */

export interface PayLine extends PaymentEntry {
  /** Log number of a payment that the provider has confirmed, even an empty one. Such a line is never cut. */
  scanned?: string
}

interface AppliedCoupon {
  /** The member's coupon. */
  id: number
  /** Its record as the server checked it. */
  couponId: number
  /** Its number, to check it again. */
  code: string
  label: string
  /** What it may take off: what was due when it was applied limits it. */
  worth: number
  /** What it takes off now: a later discount may leave less to it. */
  value: number
}

export interface Entry {
  lines: PayLine[]
  coupon?: AppliedCoupon
  points: number
  discountpoint: number
  yhmoney: number
}

export const emptyEntry = (): Entry => ({ lines: [], points: 0, discountpoint: 0, yhmoney: 0 })

export const lineOf = (entry: Entry, code: PayTypeCode) => entry.lines.find(line => line.paytype === code)
export const isConfirmed = (line: PayLine | undefined) => line?.scanned !== undefined
export const isLocked = (entry: Entry) => entry.lines.some(isConfirmed)

const paid = (entry: Entry, except?: PayTypeCode) =>
  entry.lines.reduce((sum, line) => (line.paytype === except ? sum : sum + line.realValue), 0)

/** What is still to pay of `toPay`; below 0 only in the middle of a change. */
const left = (toPay: number, entry: Entry, except?: PayTypeCode) =>
  roundMoney(toPay - (entry.coupon?.value ?? 0) - entry.discountpoint - entry.yhmoney - paid(entry, except))

export const dueOf = (toPay: number, entry: Entry) => Math.max(0, left(toPay, entry))
/** What was paid beyond the due. Stays above 0 only for confirmed payments of a bill that has become smaller since. */
export const overpaidOf = (toPay: number, entry: Entry) => Math.max(0, -left(toPay, entry))

/** Cash beyond what it pays. */
export function changeOf(entry: Entry) {
  const cash = lineOf(entry, 0)
  return cash ? roundMoney(cash.payValue - cash.realValue) : 0
}

const withLine = (entry: Entry, line: PayLine): Entry => ({
  ...entry,
  lines: lineOf(entry, line.paytype)
    ? entry.lines.map(each => (each.paytype === line.paytype ? line : each))
    : [...entry.lines, line]
})

/** With these in place of those of the same types. */
export const withLines = (entry: Entry, lines: PayLine[]) => lines.reduce(withLine, entry)

/** Cash pays whatever is left for it; the rest of what was handed over is change. */
function withChange(toPay: number, entry: Entry): Entry {
  const cash = lineOf(entry, 0)
  if (!cash) return entry
  return withLine(entry, { ...cash, realValue: Math.min(cash.payValue, Math.max(0, left(toPay, entry, 0))) })
}

/**
 * An amount typed for a payment type. Cash beyond the due is change; every other type is cut to what is due, and to
 * `cap`, the balance that it comes from. A confirmed payment stays as it is.
 */
export function pay(toPay: number, entry: Entry, code: PayTypeCode, amount: number, cap = Infinity): Entry {
  if (isConfirmed(lineOf(entry, code))) return entry
  const given = roundMoney(Math.max(0, Math.min(amount || 0, cap)))
  const payValue = code === 0 ? given : Math.min(given, Math.max(0, left(toPay, entry, code)))
  return withChange(toPay, withLine(entry, { paytype: code, payValue, realValue: payValue, barcode: '' }))
}

/** The payment that the provider has confirmed; a second one of the same kind adds to the first. */
export function confirmed(entry: Entry, code: PayTypeCode, amount: number, scanned: string): Entry {
  const line = lineOf(entry, code)
  const before = isConfirmed(line) ? line : undefined
  const sum = roundMoney(amount + (before?.realValue ?? 0))
  const numbers = [before?.scanned, scanned].filter(Boolean).join(',')
  return withLine(entry, { paytype: code, payValue: sum, realValue: sum, barcode: '', scanned: numbers })
}

/** Takes payments back; cash then pays what it can. */
export const without = (toPay: number, entry: Entry, codes: PayTypeCode[]): Entry =>
  withChange(toPay, {
    ...entry,
    lines: entry.lines.filter(line => isConfirmed(line) || !codes.includes(line.paytype))
  })

/** A coupon counts no more than what is still due; money that was taken stays. */
export function withCoupon(toPay: number, entry: Entry, coupon: Omit<AppliedCoupon, 'value'> | undefined): Entry {
  const before = { ...entry, coupon: undefined }
  const worth = Math.min(coupon?.worth ?? 0, dueOf(toPay, before))
  return withChange(toPay, coupon ? { ...before, coupon: { ...coupon, worth, value: worth } } : before)
}

/** The coupon that the save uses up. One that discounts have left nothing to pay stays with the member. */
export const usedCoupon = ({ coupon }: Entry) => (coupon && coupon.worth > 0 && !coupon.value ? undefined : coupon)

/**
 * Another discount, or another sum to pay. What is then paid too much gives way in this order: the coupon, cash (as
 * change), typed payments from the last to the first. Nothing when only confirmed payments are left to cut: the change
 * has to be refused.
 */
export function refit(
  toPay: number,
  entry: Entry,
  change: Partial<Pick<Entry, 'yhmoney' | 'points' | 'discountpoint'>> = {}
): Entry | undefined {
  let next: Entry = { ...entry, ...change }
  const over = () => overpaidOf(toPay, next)
  const { coupon } = next
  // a discount that is taken back gives the coupon its worth again
  if (coupon) {
    const value = Math.min(coupon.worth, dueOf(toPay, { ...next, coupon: undefined }))
    next = { ...next, coupon: { ...coupon, value } }
  }
  next = withChange(toPay, next)
  for (const line of [...next.lines].reverse()) {
    if (!over()) break
    if (isConfirmed(line) || line.paytype === 0) continue
    const realValue = roundMoney(Math.max(0, line.realValue - over()))
    next = withLine(next, { ...line, payValue: realValue, realValue })
  }
  return over() ? undefined : next
}

/** With a manual discount that leaves room for the money that was taken. */
const withLess = (toPay: number, entry: Entry) =>
  refit(toPay, entry, {
    yhmoney: roundMoney(Math.max(0, entry.yhmoney - overpaidOf(toPay, { ...entry, coupon: undefined })))
  })

/**
 * What was entered before, on a checkout that begins again: money that was `taken` stays as it is, everything else as far
 * as it fits. `cap` is the balance that a payment comes from.
 */
export function resumed(toPay: number, before: Entry, taken: PayLine[], cap: (code: PayTypeCode) => number): Entry {
  const typed = before.lines.filter(line => !isConfirmed(line) && line.payValue > 0)
  const given = { ...before, lines: taken }
  return typed.reduce(
    (entry, { paytype, payValue }) => pay(toPay, entry, paytype, payValue, cap(paytype)),
    withLess(toPay, given) ??
      withLess(toPay, { ...given, points: 0, discountpoint: 0 }) ?? { ...emptyEntry(), lines: taken }
  )
}

interface PaymentsToSend {
  lines: PaymentEntry[]
  /** The part of the balance line that comes from the gift balance. */
  SongMoney: number
}

/**
 * The lines as the server takes them: the coupon as a line of its own, a free order or a hung bill for what is still
 * due, both balances as one.
 */
export function toSend(toPay: number, total: number, entry: Entry, closing?: 'free' | 'hung'): PaymentsToSend {
  const plain = ({ paytype, payValue, realValue }: PayLine): PaymentEntry => ({
    paytype,
    payValue: roundMoney(payValue),
    realValue: roundMoney(realValue),
    barcode: ''
  })
  const real = (code: PayTypeCode) => roundMoney(lineOf(entry, code)?.realValue ?? 0)
  const balance = roundMoney(real(8) + real(10))
  const lines = entry.lines.filter(line => line.paytype !== 8 && line.paytype !== 10).map(plain)
  const coupon = usedCoupon(entry)
  if (coupon?.value) {
    lines.push({
      paytype: 9,
      payValue: coupon.value,
      realValue: coupon.value,
      barcode: '',
      coupid: coupon.id,
      djqtype: 0
    })
  }
  if (closing) {
    lines.push({
      paytype: closing === 'free' ? FREE : HUNG,
      payValue: total,
      realValue: dueOf(toPay, entry),
      barcode: ''
    })
  }
  if (balance > 0) lines.push({ paytype: 8, payValue: balance, realValue: balance, barcode: '' })
  return { lines, SongMoney: real(10) }
}
