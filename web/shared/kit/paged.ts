import { reactive, shallowRef, type Ref } from 'vue'
import type { PageRows } from '../../../contract'
import { endingTogether, newest } from '../../core/newest'
import { say } from '../../core/say'

/** Gives a page of the list; nothing when the server refused (the caller has said so): what is shown then stays. */
type LoadPage<Row> = (page: number, size: number) => Promise<PageRows<Row> | undefined>

/** The state of a list that comes page by page. A failed load is told and changes nothing. */
export function usePaged<Row>(load: LoadPage<Row>, size: number | Ref<number> = 10) {
  const rows = shallowRef<Row[]>([])
  const state = reactive({ page: 1, size, total: 0, busy: false, loaded: false, failed: false })
  const request = newest(load)
  /** What was asked for and has not come. */
  let asked: { page: number; size: number } | undefined
  /** What is read anew while another page is on its way is that one: whoever has turned to it goes on. */
  const wanted = () => asked ?? state

  async function read(page = wanted().page, size = wanted().size, isQuiet = false): Promise<void> {
    asked = { page, size }
    state.busy ||= !isQuiet
    state.failed = false
    try {
      const answer = await request(page, size)
      if (!answer) return void (state.failed = true)
      const total = Number(answer.total) || 0
      const last = Math.max(1, Math.ceil(total / size))
      // the last row of the last page has gone
      if (page > last) return await read(last, size, isQuiet)
      // no list stands for an empty one
      rows.value = answer.rows ?? []
      Object.assign(state, { page, size, total, loaded: true })
    } catch (error) {
      state.failed = true
      say.failure(error)
    } finally {
      asked = undefined
      state.busy = false
    }
  }

  return { rows, state, show: endingTogether(read), wanted }
}
