import { isWanted, keyOf as bookingKey, type Booking } from '../../core/booking'
import { formatDate } from '../../core/dates'
import { ask, say } from '../../core/say'
import { shopTimeAt } from '../../core/shopTime'
import { replaceTry, unansweredTries } from '../../core/unanswered'
import { paidTrade } from './charge'
import { isConfirmed, type PayLine } from './entry'
import { isPaidElsewhere, isPrepaid } from './recall'
import { unsaved, type Keys } from './taken'
import { drop, isMade, keep, keyOf, nameOf, tell, till, type Payment } from './till'

/* What is asked before a customer pays, who may have done so already. */

const isSale = (key: string) => key.startsWith(keyOf.sale(''))

/** Payments without an outcome that whoever pays now may have made. A sale is on no record yet: it may be any of them. */
const doubtful = (keys: Keys) =>
  [...till.values()].filter(
    payment =>
      !isMade(payment) &&
      (keys.includes(payment.key) || (keys.some(isSale) && isSale(payment.key) && !payment.isAnothers))
  )

/** A wallet's amount that is typed by hand is the payment for it that nobody knows the outcome of. */
const isTyped = (keys: Keys, lines: readonly PayLine[]) => (payment: Payment) =>
  keys.includes(payment.key) &&
  lines.some(line => !isConfirmed(line) && line.paytype === payment.payway && line.realValue === payment.amount)

/** The payments that a save of these lines records. */
export const bookedBy = (keys: Keys, lines: readonly PayLine[]) => [
  ...unsaved(keys),
  ...doubtful(keys).filter(isTyped(keys, lines))
]

/** Why a customer may have paid already. */
export interface Doubts {
  /** What the same customer may have paid for by phone as well. */
  beside?: Keys
  /** Says that another desk is taking the money, where it is. */
  held?: () => Promise<string | undefined>
  /** Somebody has made sure that the customer hasn't paid there. */
  onDenied?: () => void
}

/** The payment as its customer knows it, with the time of the shop. */
const earlierOne = (payment: Payment) => `${formatDate('HH:MM', shopTimeAt(payment.at))}的${nameOf(payment)}`

/** Nobody pays once more before this payment is where it belongs. */
function tellFirst(payment: Payment) {
  const next = isSale(payment.key) ? '如果是同一位客户，请重新打开“商品销售”' : '请重新打开结账'
  say.warning(`${earlierOne(payment)}已经收到，没有再收款。${next}，继续那一笔`)
  return false
}

/**
 * Whether the customer can be asked to pay. An earlier payment for the same thing without an outcome may have been made
 * after all: then it is given, in place of another one.
 */
export async function mayCharge(
  keys: Keys,
  { beside = [], typed = [], held, onDenied }: Doubts & { typed?: readonly PayLine[] } = {}
): Promise<boolean | Payment> {
  // prepaid money belongs on the bill before the rest is paid
  const prepaid = unsaved(beside).find(isPrepaid)
  if (prepaid) return tellFirst(prepaid)
  let elsewhere = await held?.()
  for (const payment of doubtful([...keys, ...beside])) {
    if (isTyped(keys, typed)(payment)) continue
    const isOpen = () => till.has(payment.id) && !isMade(payment)
    const earlier = earlierOne(payment)
    const paid = payment.trade && (await paidTrade(payment.trade))
    // its outcome may have come while another one was asked about
    if (!isOpen()) continue
    if (paid) {
      await keep(payment, { log_no: paid.log_no, reason: undefined })
      if (keys.includes(payment.key)) return payment
      // it pays for its own goods alone
      await keep(payment, { reason: '客户后来付了款' })
      tell(payment)
      return tellFirst(payment)
    }
    const text = `${elsewhere ? `${elsewhere}。` : ''}${earlier}没有结果，客户可能已经付款。请先核实，确认没有付款再重新收款。`
    const other = isSale(payment.key) && !keys.includes(payment.key) ? '这是另一位顾客' : undefined
    const answer = await ask(text, '提示', { type: 'warning', button: '没有付款，重新收款', other })
    if (!answer) return false
    if (elsewhere) onDenied?.()
    elsewhere = undefined
    if (!isOpen()) continue
    await (answer === 'other' ? keep(payment, { isAnothers: true }) : drop(payment))
  }
  if (!elsewhere) return true
  const text = `${elsewhere}。客户可能已经在那里付款，请先核实，确认没有付款再收款。`
  const isDenied = await ask(text, '提示', { type: 'warning', button: '没有付款，继续收款' })
  if (isDenied) onDenied?.()
  return isDenied
}

/**
 * Whether the save is wanted for which a customer is about to pay, where an earlier one may have been carried out. Gives
 * what makes that answer hold for the save itself: nobody is asked between a payment and its save.
 */
export async function saveWanted(keys: Keys, booking: Booking) {
  const tried = unsaved(keys).filter(({ tried }) => tried)
  const wanted = await isWanted({ ...booking, earlier: tried[0]?.tried })
  if (wanted !== true) return wanted
  const key = bookingKey(booking)
  const tries = await unansweredTries(key)
  return async () => {
    for (const earlier of tries) await replaceTry(key, earlier)
    for (const payment of tried) if (till.has(payment.id)) await keep(payment, { tried: undefined })
  }
}

/**
 * Whether a customer can pay in another way: an earlier payment by phone without an outcome is asked about first, and
 * another window that has one sees to it. What `typed` says of a wallet is that payment itself.
 */
export async function mayPayOtherwise(keys: Keys, doubts: Doubts & { typed: readonly PayLine[] }) {
  if (!doubts.typed.some(line => !isConfirmed(line) && line.realValue)) return true
  if (await isPaidElsewhere(keys, doubts.beside)) return false
  // whoever has taken money by phone was asked about another desk before: the clock alone is still wanted
  const held = doubts.typed.some(isConfirmed) ? async () => void (await doubts.held?.()) : doubts.held
  return (await mayCharge(keys, { ...doubts, held })) === true
}
