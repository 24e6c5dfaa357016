import { reactive } from 'vue'
import { currentRoute } from '../../../core/router'
import { operator } from '../../../core/session'

const fresh = () => reactive({ openuser: operator().staffId, isprint: true })
let page: unknown
let habits: ReturnType<typeof fresh>

/** Who settles, and whether it is printed: kept from one write-off to the next, as long as the page is shown. */
export function writeOffHabits() {
  if (page !== currentRoute()) habits = fresh()
  page = currentRoute()
  return habits
}
