import type { DepositLine } from '../../../contract'
import type { RoomBillRecord } from '../../shared/bill/record'

/** A deposit with what is typed beside it. */
export interface PickupRow extends DepositLine {
  toTake: number | ''
  memo: string
}

/** How much of a deposit has been handed out onto a bill. */
export const handedOut = ({ despositlog }: Pick<RoomBillRecord, 'despositlog'>, depositId: number) =>
  despositlog.reduce((sum, { orderid, qty }) => (orderid === depositId ? sum + qty : sum), 0)

/** What is to be handed out; nothing when a quantity is wrong. */
export function wantedOf(rows: PickupRow[]) {
  const wanted = rows.filter(({ toTake }) => toTake !== '')
  const isRight = (quantity: number, left: number) => Number.isInteger(quantity) && quantity >= 1 && quantity <= left
  if (!wanted.every(({ toTake, leftqty }) => isRight(Number(toTake), leftqty))) return
  return wanted.map(({ Id, toTake, memo }) => ({ orderid: Id, recieveqty: Number(toTake), memo }))
}
