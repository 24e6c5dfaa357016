import { reactive, ref, shallowRef } from 'vue'
import type { ReservationOrder } from '../../../contract'
import { addDate, dateFtt } from '../../core/dates'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'

const PAGE = 20

export type ReservationState = '0' | '1' | '2'

/** The shop's reservation orders, page by page. A query that fails leaves everything as it was. */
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
  const pageindex = ref(1)
  const rows = shallowRef<ReservationOrder[]>([])
  const recordcount = ref(0)
  const pagecount = ref(0)
  const busy = ref(false)

  const request = newest((page: number) =>
    post('OrderManage/Query', {
      ...filters,
      staffid: Number(filters.staffid) || 0,
      telphone: filters.telphone.trim(),
      state: state.value,
      pageindex: page
    })
  )

  const minute = (time: string) => (time ? dateFtt('YYYY-mm-dd HH:MM', time) : '')

  async function query(page = pageindex.value) {
    pageindex.value = page
    busy.value = true
    const answer = await request(page).catch((error: unknown) => say.failure(error))
    busy.value = false
    if (answer?.code === '0') say.error(answer.result)
    if (answer?.code !== '1') return
    rows.value = answer.result.data.map(order => ({
      ...order,
      arrivatedate: minute(order.arrivatedate),
      canceldate: minute(order.canceldate),
      orderdate: minute(order.orderdate)
    }))
    recordcount.value = Number(answer.result.recordcount)
    pagecount.value = Math.ceil(recordcount.value / PAGE)
  }

  function turn(page: number | string) {
    if (typeof page === 'number' && page >= 1 && page <= pagecount.value) void query(page)
  }

  void query()
  return { filters, state, pageindex, rows, recordcount, pagecount, busy, query, turn }
}
