import { startPolling, paidTrade } from './charge'
import { isSettledWith } from './isSettledWith'
import { allLasting, oneLasting } from './lasting'
import { follow, whilePending } from './taken'
import { clear, isOfThisShop, keep, keyOf, tell, till, type Money } from './till'
import { isOpenWindow, ownWindow, whenGone } from './windows'

async function takeOver(id: string, from: string) {
  const kept = await oneLasting<Money>(id)
  if (kept?.window !== from || till.has(kept.key)) return
  const money: Money = { ...kept, window: ownWindow, notices: new Set() }
  till.set(money.key, money)
  await keep(money)
  return money
}

/** The window may have closed between the save of a bill and its answer: then the bill tells. */
async function isSaved({ key, lines, tried }: Money) {
  const bill = keyOf.bill('')
  return tried !== undefined && key.startsWith(bill) && isSettledWith(Number(key.slice(bill.length)), lines)
}

/** Finds out what became of it, as far as that is possible, and says so. */
async function goOn(money: Money) {
  const { awaited } = money
  if (awaited?.trade) {
    const outcome = paidTrade(awaited.trade).then(paid => paid ?? startPolling(awaited.trade!))
    await whilePending(money.key, () => follow(money, outcome))
  } else if (awaited) await keep(money, { awaited: { reason: '页面在等待付款结果时关闭', ...awaited } })
  if (await isSaved(money)) return clear(money)
  if (money.lines.length) await keep(money, { reason: money.reason ?? '页面关闭时还没有确认保存' })
  tell(money)
}

/**
 * Called when a shop is entered: tells of all that was taken there and not saved, whatever was closed since. Ends when
 * what closed windows have left behind is here: only then may a customer be asked to pay.
 */
export async function recallTaken() {
  till.forEach(tell)
  const left = (await allLasting<Money>()).filter(({ key, window }) => isOfThisShop(key) && window !== ownWindow)
  await Promise.all(
    left.map(async ({ id, window }) => {
      const isOpen = await isOpenWindow(window)
      const taking = whenGone(window, async () => {
        const money = await takeOver(id, window)
        if (money) void goOn(money)
      })
      if (!isOpen) await taking
    })
  )
}
