/*
 * Gives useList the filters of an order list and a load that turns them into the query of `read`.
 */
import type { MallOrdersQuery } from '../../../contract'
import { dayAfterRange } from '../../core/dates'
import { useList } from '../list/useList'
import type { ReadOrders } from './steps'

/** The orders of one side, by state, day and number. */
export const useOrderList = (read: ReadOrders) =>
  useList({
    filters: { orderstate: 0 as MallOrdersQuery['orderstate'], start: '', end: '', billcode: '' },
    // An empty end is sent as it is and never reaches dayAfterRange.
    load: ({ start, end, ...filters }, page, rows) =>
      read({ ...filters, sdt: start, edt: end && dayAfterRange(end, 0), page, rows }),
    days: 'any',
    size: 10
  })
export type OrderList = ReturnType<typeof useOrderList>
