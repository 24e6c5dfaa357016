import { shallowReactive } from 'vue'
import { quietly } from '../../core/accepted'
import { readDate } from '../../core/dates'
import { mayCome } from '../../core/earlierTry'
import { atMost3s } from '../../core/lasting'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { shopTimeAt } from '../../core/shopTime'
import { placeOf } from '../bill/place'
import { startPolling, paidTrade } from './charge'
import { earlierPayments, type EarlierMoney } from './earlierMoney'
import { isSettledWith } from './isSettledWith'
import { allLasting, dropLasting, oneLasting } from './lasting'
import { AT_ONCE } from './sent'
import { follow, linesOf, whilePending, type Keys } from './taken'
import { drop, isMade, isOfThisShop, keep, keyOf, tell, till, type Payment } from './till'
import { isOpenWindow, ownWindow, whenGone } from './windows'
import type { WriteOffForm } from './writeOff/useWriteOff'

const paymentsIn = (kept: Payment | EarlierMoney) => ('lines' in kept ? earlierPayments(kept) : [kept])

async function takeOver(id: string, from: string) {
  const kept = await oneLasting<Payment | EarlierMoney>(id)
  if (kept?.window !== from) return []
  const payments = paymentsIn(kept).map(payment => shallowReactive<Payment>({ ...payment, window: ownWindow }))
  // the bill tells as well before its save is sent once more
  for (const payment of payments) if (payment.tried) payment.tried.arrived = () => hasArrived(payment)
  for (const payment of payments) await keep(payment)
  if (!till.has(id)) await dropLasting(id)
  return payments
}

/** The window may have closed between the save of a bill and its answer: then the bill tells. */
async function isSaved(payment: Payment) {
  const { key: own, tried, form } = payment
  if (!tried) return
  const { on: key = own, lines = linesOf([payment]) } = tried
  const [bill, writeoff] = [keyOf.bill(''), keyOf.writeoff('')]
  if (key.startsWith(bill)) return isSettledWith(Number(key.slice(bill.length)), lines, tried)
  if (!key.startsWith(writeoff)) return
  const { isWrittenOff } = await import('./writeOff/hungBills')
  return isWrittenOff((form as WriteOffForm).debts.bills, lines, tried)
}

/**
 * What the bill tells before the save is sent once more. While it is open it was not saved, unless somebody has opened it
 * again since.
 */
async function hasArrived(payment: Payment) {
  const { on = payment.key, at } = payment.tried!
  const id = on.startsWith(keyOf.bill('')) ? Number(on.slice(keyOf.bill('').length)) : undefined
  const place = id === undefined ? undefined : await placeOf(id)
  if (place?.state !== 0) return (await isSaved(payment)) || undefined
  const open = await quietly(post('Tea/GetRoomBill', { roomids: place.roomid }))
  if (Number(open?.bill?.[0]?.Id) !== id) return
  const sent = shopTimeAt(at).getTime() - AT_ONCE
  return open!.fjzbill?.some(({ opdate }) => readDate(opdate).getTime() > sent) ? undefined : false
}

/** Finds out what became of it, as far as that is possible, and says so. */
async function goOn(payment: Payment) {
  const { trade, tried } = payment
  if (!isMade(payment)) {
    if (trade) {
      const outcome = paidTrade(trade).then(paid => paid ?? startPolling(trade))
      await whilePending(payment.key, () => follow(payment, outcome))
    } else await keep(payment, { reason: payment.reason ?? '页面在等待付款结果时关闭' })
    return tell(payment)
  }
  if (await isSaved(payment)) return drop(payment)
  if (tried || !payment.reason) await keep(payment, { reason: '页面关闭时还没有确认保存' })
  tell(payment)
  // its save may have been on the way when the window went
  for (let distance = 4000; tried && mayCome(tried); distance *= 2) {
    await new Promise(resolve => setTimeout(resolve, distance))
    if (!till.has(payment.id) || payment.tried !== tried) return
    if (await isSaved(payment)) return drop(payment)
  }
}

/** What is taken over as soon as its window has gone. */
const expected = new Set<string>()

/** Takes over what closed windows have left behind, and gives what open ones still see to. */
async function takeLeft() {
  const left = (await allLasting<Payment | EarlierMoney>()).filter(
    ({ key, window }) => isOfThisShop(key) && window !== ownWindow
  )
  const seenTo = left.map(async kept => {
    const { id, window } = kept
    const isOpen = await isOpenWindow(window)
    if (isOpen && expected.has(id)) return paymentsIn(kept)
    expected.add(id)
    const taking = whenGone(window, async () => {
      expected.delete(id)
      for (const payment of await takeOver(id, window)) void goOn(payment)
    })
    if (isOpen) return paymentsIn(kept)
    await taking
    return []
  })
  return (await Promise.all(seenTo)).flat()
}

/**
 * Called when a shop is entered: tells of all that was taken there and not saved, whatever was closed since. Ends when
 * what closed windows have left behind is here: only then may a customer be asked to pay.
 */
export async function recallTaken() {
  till.forEach(tell)
  await takeLeft()
}

/** Money that a guest has prepaid belongs on the bill before the rest is paid. */
export const isPrepaid = (payment: Payment) => isMade(payment) && payment.record === '预付款'

/**
 * Whether another window of this computer has taken the money for one of these, or may have, or for what the same customer
 * pays `beside` them. Says so.
 */
export async function isPaidElsewhere(
  keys: Keys,
  beside: Keys = [],
  counts: (payment: Payment) => unknown = () => true
) {
  const isOfCustomer = (payment: Payment) =>
    keys.includes(payment.key) || (beside.includes(payment.key) && (!isMade(payment) || isPrepaid(payment)))
  const payment = (await atMost3s(takeLeft().catch(() => undefined)))?.find(
    payment => isOfCustomer(payment) && counts(payment)
  )
  if (payment) say.warning(`${payment.name}已经在这台电脑的另一个窗口收款，请在那个窗口完成`)
  return payment !== undefined
}
