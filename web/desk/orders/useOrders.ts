/*
 * Keeps the filters, the chosen state and the current page of a list of reservation orders. Paging
 * goes through query, which reads filters and state at the moment it is called; nothing here
 * watches them, so a change counts from the next show on. The first page is asked for at once, and
 * the caller gets its refs before any rows have come.
 */
import { computed, reactive, ref } from 'vue'
import type { ReservationOrder } from '../../../contract'
import { addDate, dateFtt } from '../../core/dates'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { usePaged } from '../../shared/kit/paged'

export type ReservationState = '0' | '1' | '2'

/**
 * An order that was never cancelled may have no such date; an empty text stays empty instead of
 * being formatted.
 */
const minute = (time: string) => (time ? dateFtt('YYYY-mm-dd HH:MM', time) : '')

/** The shop's reservation orders, page by page. */
export function useOrders() {
  const today = addDate(new Date(), 0)
  const weekAgo = addDate(new Date(), -7)
  const filters = reactive({
    staffid: '' as number | '',
    ordertype: '0',
    arrivate_start: weekAgo,
    arrivate_end: today,
    orderdate_start: weekAgo,
    orderdate_end: today,
    telphone: ''
  })
  const state = ref<ReservationState>('0')

  async function query(pageindex: number) {
    const answer = await post('OrderManage/Query', {
      ...filters,
      staffid: Number(filters.staffid) || 0,
      telphone: filters.telphone.trim(),
      state: state.value,
      pageindex
    })
    // A refusal is told here and gives undefined, not an empty page.
    if (answer.code === '0') {
      say.error(answer.result)
      return
    }
    const rows = answer.result.data.map((order): ReservationOrder => ({
      ...order,
      arrivatedate: minute(order.arrivatedate),
      canceldate: minute(order.canceldate),
      orderdate: minute(order.orderdate)
    }))
    return { rows, total: Number(answer.result.recordcount) }
  }

  // the server's pages hold twenty rows
  const { rows, state: page, show } = usePaged(query, 20)
  void show()
  // With 20 rows a page, 41 orders make 3 pages and none make 0.
  return { filters, state, rows, page, pagecount: computed(() => Math.ceil(page.total / page.size)), show }
}
