/*
 * Holds the cart: reads its lines, keeps the ticked ones to one supplier and orders them. The
 * goods, their sums and the terms they allow follow from `ticked` and `lines`, so a change to
 * either reaches them all. `load` runs at the start, after a removal, after the order dialog and
 * when a payment asks for it.
 */
import { computed, ref, shallowRef, watch } from 'vue'
import { accepted } from '../../core/accepted'
import { carryOut } from '../../core/carryOut'
import type { Dialogs } from '../../core/dialogs'
import { newest } from '../../core/newest'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import { rowsOf } from '../../shared/list/pageOf'
import { mayBe, sumsOf, type Terms } from '../buying/sums'
import { useBuying } from '../buying/useBuying'
import { usePayment } from '../buying/usePayment'
import { keepTyped, ofOneSupplier, type CartLine } from './lines'

export function useCart(dialogs: Dialogs) {
  const lines = ref<CartLine[]>([])
  const isLoaded = ref(false)
  const hasFailed = ref(false)
  /** Ids in the order in which they were ticked. */
  const ticked = ref<number[]>([])
  const chosen = computed(() => ofOneSupplier(ticked.value, lines.value))
  const chosenGoods = computed(() => chosen.value.map(({ wanted }) => wanted))
  const sums = computed(() => sumsOf(chosenGoods.value))
  const terms = shallowRef<Terms>('full')
  // what these goods can't be bought on is no choice for the next ones
  watch(
    chosenGoods,
    goods => {
      // Runs in the same step as the change, so whoever reads `terms` right after it finds a
      // choice that the goods allow.
      if (!mayBe(goods, terms.value)) terms.value = 'full'
    },
    { flush: 'sync' }
  )

  const read = newest(() => accepted(post('WareGwc/GetWareGwcList')))
  async function load() {
    hasFailed.value = false
    const answer = await read()
    // The lines of the last good read stay in place.
    if (!answer) return void (hasFailed.value = true)
    lines.value = keepTyped(rowsOf(answer.result), lines.value)
    // `chosen` already sees the new lines here, so ticks on lines that are gone drop out.
    ticked.value = chosen.value.map(({ Id }) => Id)
    isLoaded.value = true
  }
  void load()

  function tick(ids: number[]) {
    ticked.value = ids
    const may = chosen.value.map(({ Id }) => Id)
    if (may.length < ids.length) say.error('请选择同一店铺商品！')
    ticked.value = may
  }

  async function remove({ Id }: CartLine) {
    await carryOut({ send: () => post('WareGwc/Delete_Gwc', { ID: Id }), cover: '加载中' })
    await load()
  }

  const payment = usePayment(dialogs, load)
  const { buy } = useBuying(dialogs, payment)
  async function settle() {
    const result = await buy(chosenGoods.value, { isCart: true, terms: terms.value })
    if (!result) return
    terms.value = result.terms
    // Has to come before `load`, which takes the note and a changed count over from these lines.
    for (const { key, count, memo } of result.lines) {
      const line = lines.value.find(({ Id }) => Id === key)
      if (line) Object.assign(line.wanted, { count, memo })
    }
    // another desk may have changed it, or the supplier a price
    await load()
  }

  return { lines, isLoaded, hasFailed, load, ticked, sums, tick, remove, settle }
}
