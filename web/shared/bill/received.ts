import type { ListedBill } from '../../../contract'
import { summed } from '../../core/money'

/** Nothing was taken on a free bill, nor on one that still hangs. */
export const isUntaken = ({ isfree }: Pick<ListedBill, 'isfree'>) => [1, 2].includes(Number(isfree))

/** What was received on a bill in a list: never less than nothing. */
export const received = (bill: Pick<ListedBill, 'isfree' | 'realMoney' | 'Expr1'>) =>
  isUntaken(bill) ? 0 : Math.max(0, summed(bill.realMoney, -bill.Expr1))
