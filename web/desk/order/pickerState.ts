import { reactive, ref } from 'vue'
import type { ConsumptionBill } from '../../../contract'
import { operator } from '../../core/session'
import { newGoodsFilter } from '../../shared/goods/useGoodsList'
import type { Desk } from '../desk'

const make = () => ({
  filter: reactive(newGoodsFilter()),
  /** Who takes the orders: the operator until another is chosen. */
  taker: ref<number | string | null>(operator().staffId),
  bill: undefined as ConsumptionBill | undefined
})
const kept = new WeakMap<Desk, ReturnType<typeof make>>()

/** What the goods dialogs of a desk keep from one use to the next. */
export function pickerState(desk: Desk) {
  const state = kept.get(desk) ?? make()
  kept.set(desk, state)
  return state
}

/** The same for a room's bill; once that was loaded anew, all goods are listed again. */
export function pickerStateFor(desk: Desk, bill: ConsumptionBill | undefined) {
  const state = pickerState(desk)
  const { pagesize } = state.filter
  if (!bill || bill !== state.bill) Object.assign(state.filter, newGoodsFilter(), { pagesize })
  state.bill = bill
  return state
}
