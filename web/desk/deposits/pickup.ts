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

const isRight = (quantity: number, left: number) => Number.isInteger(quantity) && quantity >= 1 && quantity <= left
/** The first row with a wrong quantity, or -1. */
export const wrongRow = (rows: PickupRow[]) =>
  rows.findIndex(({ toTake, leftqty }) => toTake !== '' && !isRight(Number(toTake), leftqty))

/** What is to be handed out. */
export const wantedOf = (rows: PickupRow[]) =>
  rows
    .filter(({ toTake }) => toTake !== '')
    .map(({ Id, toTake, memo }) => ({ orderid: Id, recieveqty: Number(toTake), memo }))
