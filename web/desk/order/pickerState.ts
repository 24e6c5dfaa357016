import { reactive } from 'vue'
import type { ConsumptionBill } from '../../../contract'
import { operator } from '../../core/session'
import { newGoodsFilter } from '../../shared/goods/useGoodsList'
import type { Desk } from '../desk'

const make = () => ({
  filter: reactive(newGoodsFilter()),
  /** Who takes the orders; the operator until another is chosen. */
  taker: operator().staffId as number | string | null,
  bill: undefined as ConsumptionBill | undefined
})
const kept = new WeakMap<Desk, ReturnType<typeof make>>()

/** What the goods dialogs of a desk keep from one use to the next. */
export function pickerState(desk: Desk) {
  const state = kept.get(desk) ?? reactive(make())
  kept.set(desk, state)
  return state
}

/** The same for a room's bill; once that was loaded anew, all goods are listed again. */
export function pickerStateFor(desk: Desk, bill: ConsumptionBill | undefined) {
  const state = pickerState(desk)
  if (!bill || state.bill !== bill) {
    Object.assign(state.filter, newGoodsFilter(), { pagesize: state.filter.pagesize })
    state.bill = bill
  }
  return state
}
