import type { ListedBill } from '../../../contract'

/** What was received on a bill in a list: nothing on a free or a hung one, and never less than nothing. */
export const received = ({ isfree, realMoney, Expr1 }: Pick<ListedBill, 'isfree' | 'realMoney' | 'Expr1'>) =>
  isfree === 1 || isfree === 2 ? 0 : Math.max(0, realMoney - Expr1)
