import { atMost3s } from '../../core/lasting'
import { say } from '../../core/say'
import { startPolling, paidTrade } from './charge'
import { isSettledWith } from './isSettledWith'
import { allLasting, oneLasting } from './lasting'
import { bring, follow, whilePending } from './taken'
import { clear, isOfThisShop, keep, keyOf, tell, till, type Money } from './till'
import { isOpenWindow, ownWindow, whenGone } from './windows'
import type { WriteOffForm } from './writeOff/useWriteOff'

async function takeOver(id: string, from: string) {
  const kept = await oneLasting<Money>(id)
  if (kept?.window !== from) return
  const money: Money = { ...kept, window: ownWindow, notices: new Set() }
  await bring(money)
  return till.get(money.key) === money ? money : undefined
}

/** The window may have closed between the save of a bill and its answer: then the bill tells. */
async function isSaved({ key, lines, tried, form }: Money) {
  if (!tried) return
  const [bill, writeoff] = [keyOf.bill(''), keyOf.writeoff('')]
  if (key.startsWith(bill)) return isSettledWith(Number(key.slice(bill.length)), lines, tried)
  if (!key.startsWith(writeoff)) return
  const { isWrittenOff } = await import('./writeOff/hungBills')
  return isWrittenOff((form as WriteOffForm).debts.bills, lines, tried)
}

/** Finds out what became of it, as far as that is possible, and says so. */
async function goOn(money: Money) {
  const { awaited } = money
  if (awaited?.trade) {
    const outcome = paidTrade(awaited.trade).then(paid => paid ?? startPolling(awaited.trade!))
    await whilePending(money.key, () => follow(money, outcome))
  } else if (awaited) await keep(money, { awaited: { reason: '页面在等待付款结果时关闭', ...awaited } })
  if (await isSaved(money)) return clear(money)
  if (money.lines.length) {
    const isKnown = money.reason && !money.tried
    await keep(money, { reason: isKnown ? money.reason : '页面关闭时还没有确认保存' })
  }
  tell(money)
}

/** What is taken over as soon as its window has gone. */
const expected = new Set<string>()

/** Takes over what closed windows have left behind, and gives what open ones still see to. */
async function takeLeft() {
  const left = (await allLasting<Money>()).filter(({ key, window }) => isOfThisShop(key) && window !== ownWindow)
  const seenTo = left.map(async money => {
    const { id, window } = money
    const isOpen = await isOpenWindow(window)
    if (isOpen && expected.has(id)) return money
    expected.add(id)
    const taking = whenGone(window, async () => {
      expected.delete(id)
      const money = await takeOver(id, window)
      if (money) void goOn(money)
    })
    if (isOpen) return money
    await taking
  })
  return (await Promise.all(seenTo)).filter(money => money !== undefined)
}

/**
 * Called when a shop is entered: tells of all that was taken there and not saved, whatever was closed since. Ends when
 * what closed windows have left behind is here: only then may a customer be asked to pay.
 */
export async function recallTaken() {
  till.forEach(tell)
  await takeLeft()
}

/** Whether another window of this computer has taken the money for one of these, or may have. Says so. */
export async function isPaidElsewhere(keys: string[], counts: (money: Money) => unknown = () => true) {
  const money = (await atMost3s(takeLeft().catch(() => undefined)))?.find(
    money => keys.includes(money.key) && counts(money)
  )
  if (money) say.warning(`${money.name}已经在这台电脑的另一个窗口收款，请在那个窗口完成`)
  return money !== undefined
}
