import { refusal, type Accepted } from '../../../core/accepted'
import { covered } from '../../../core/covered'
import { post } from '../../../core/requests'
import { currentRoute } from '../../../core/router'
import { say } from '../../../core/say'
import { overPage } from '../../kit/overPage'
import { mayCharge } from '../paidBefore'
import { isPending, keyOf, takenFor, whilePending } from '../taken'
import { isMade, till } from '../till'
import { manners, withBills, withTaken, type Debts } from './form'
import { hungNow } from './hungBills'
import { keyFor, type WriteOffAsk, type WriteOffForm } from './useWriteOff'
import WriteOffDialog from './WriteOffDialog.vue'

/** Money that was taken for some of these bills, or may have been, and is not saved. */
function unsaved({ bills }: Debts) {
  const concerns = ({ debts }: WriteOffForm) => debts.bills.some(({ Id }) => bills.some(bill => bill.Id === Id))
  const kind = keyOf.writeoff('')
  return [...till.values()].find(({ key, form }) => key.startsWith(kind) && concerns(form as WriteOffForm))
}

/** What a member's card can pay. Without a card the debt can be paid all the same, but not from it. */
async function balanceOf(id: number) {
  try {
    const answer = await post('Member/GetMemCardById', { id })
    const reason = refusal(answer)
    if (reason === undefined) return Number((answer as Accepted<typeof answer>).result[0]?.Money ?? 0)
    say.error(reason)
    return 0
  } catch (error) {
    say.failure(error)
  }
}

/**
 * The debts as they are by now: another desk may have changed them since they were listed, or settled some. Nothing where
 * nothing is left of them, or nobody can tell; the cashier has been told.
 */
async function renewed(asked: Debts, isTaken: boolean, changed: WriteOffAsk['changed']): Promise<Debts | undefined> {
  const now = await covered(() => hungNow(asked.bills))
  if (!now) return void say.error('没有查到挂单现在的金额，请稍后再试')
  const { bills, settled } = now
  // what was taken for them all together is seen to with all of them
  if (isTaken && settled.length) return asked
  if (settled.length) {
    say.warning(settled.map(({ story }) => story).join('、'))
    changed(settled.map(({ Id }) => Id))
  }
  return bills.length ? withBills(asked, bills) : undefined
}

/** What the form begins with, or nothing when it can't open; why, the cashier has been told. */
async function begin(asked: Debts, Money: number | undefined, changed: WriteOffAsk['changed']) {
  const earlier = unsaved(asked)
  if (asked.bills.some(({ Id }) => isPending(keyOf.bill(Id))) || (earlier && isPending(earlier.key)))
    return void say.warning('这张账单还有一笔付款在等待结果，请稍候再销账')
  // whoever pays now may have paid by phone before
  if (earlier && !isMade(earlier) && !(await mayCharge([earlier.key]))) return
  const money = unsaved(asked)
  const form = money?.form as WriteOffForm | undefined
  // a payment was made for certain bills together, and they come back together with it
  const debts = await renewed(form?.debts ?? asked, money !== undefined, changed)
  if (!debts) return
  const balance = Money ?? (debts.memid ? await covered(() => balanceOf(debts.memid)) : 0)
  if (balance === undefined) return
  return { debts, balance, entry: money && withTaken(form!.lines, takenFor([money.key])?.lines ?? []) }
}

/**
 * Takes the money for hung bills, over whatever page is shown: for one from its detail, with the member's balance that
 * stands there, or for several of a member. Ends when the form has closed, with nothing where it didn't open. A payment
 * may still be on its way then: `settled` tells how that has ended.
 */
export async function writeOff(
  asked: Debts,
  how: keyof typeof manners,
  changed: WriteOffAsk['changed'],
  Money?: number
) {
  const page = currentRoute()
  const opening = `${keyFor(asked)}:opening`
  // pressed twice
  if (isPending(opening)) return
  const changedHere = (bills: readonly number[]) => void (currentRoute() === page && changed(bills))
  const start = await whilePending(opening, () => begin(asked, Money, changedHere))
  if (!start || currentRoute() !== page) return
  return overPage().open(WriteOffDialog, { ask: { ...start, manner: manners[how], changed: changedHere } })
}
