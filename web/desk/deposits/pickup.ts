import type { DepositLine, Depositor } from '../../../contract'
import type { RoomBillRecord } from '../../shared/bill/record'

/** A deposit with what is typed beside it. */
export interface PickupRow extends DepositLine {
  getnum: string
  memo: string
}

/** The checks that a depositor has chosen; the first of them is asked for unless the cashier takes the other. */
export function checksOf(depositor: Depositor | undefined) {
  const named = depositor?.security_verify ?? ''
  const checks: (1 | 2)[] = []
  if (named.includes('密码')) checks.push(1)
  if (named.includes('短信')) checks.push(2)
  return checks
}

/** How much of a deposit has been handed out onto a bill. */
export const handedOut = ({ despositlog }: Pick<RoomBillRecord, 'despositlog'>, depositId: number) =>
  despositlog.reduce((sum, { orderid, qty }) => (orderid === depositId ? sum + qty : sum), 0)

/** What is to be handed out; nothing when a quantity is wrong. */
export function wantedOf(rows: PickupRow[]) {
  const wanted = rows.filter(({ getnum }) => getnum.trim() !== '')
  if (!wanted.every(({ getnum, leftqty }) => Number(getnum) > 0 && Number(getnum) <= leftqty)) return
  return wanted.map(({ Id, getnum, memo }) => ({ orderid: Id, recieveqty: Number(getnum), memo }))
}
