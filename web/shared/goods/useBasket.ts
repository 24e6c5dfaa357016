import { computed, reactive, shallowRef } from 'vue'
import { accepted } from '../../core/accepted'
import { covered } from '../../core/covered'
import { granted } from '../../core/permission'
import { progress } from '../../core/progress'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import * as rules from './basket'
import type { Change, OfferedGoods, SelectedGoodsLine } from './basket'
import { loadSides } from './useGoodsList'

/** Goods, or a search for them that may find none. */
type Picked = OfferedGoods | Promise<OfferedGoods | undefined>

/**
 * The goods that are being picked, and everything that can be done to them. Lines are replaced, never changed. At the
 * counter side items come by themselves and cost nothing, and a line that is left with a 0 goes.
 */
export function useBasket({ atCounter = false } = {}) {
  const lines = shallowRef<readonly SelectedGoodsLine[]>([])
  const totals = computed(() => rules.totalsOf(lines.value))

  /** Counts the customers: an emptied basket ends the one before. */
  let customer = 0
  function apply({ lines: next, refusal }: Change) {
    lines.value = next
    if (!next.length) customer++
    if (refusal) say.error(refusal)
  }

  const change = (index: number, fields: Partial<SelectedGoodsLine>) =>
    apply({ lines: lines.value.map((line, at) => (at === index ? { ...line, ...fields } : line)) })

  /** Packages whose contents are on their way, with the presses since then. */
  const coming = new Map<number, number>()

  async function addPackage(goods: OfferedGoods) {
    const presses = coming.get(goods.Id) ?? 0
    coming.set(goods.Id, presses + 1)
    if (presses) return
    const answer = await accepted(post('Tea/GetTaocanGoods', { id: goods.Id }))
    const wanted = coming.get(goods.Id) ?? 0
    coming.delete(goods.Id)
    if (!answer) return
    for (let press = 0; press < wanted; press++) apply(rules.addGoods(lines.value, goods, answer.result))
  }

  /** Baskets that were emptied: what was picked for one of them never lands in the next. */
  let emptied = 0

  /** Once the goods are in the basket, without their side items or with them. */
  async function addSides({ Id }: OfferedGoods) {
    const mine = emptied
    const sides = await loadSides(Id)
    if (sides && mine === emptied) apply(rules.bringSides(lines.value, Id, sides))
  }

  async function bring(picked: Picked) {
    const mine = emptied
    const goods = picked instanceof Promise ? await picked : picked
    if (!goods || mine !== emptied) return
    const isThere = () => rules.paidLine(lines.value, goods.Id) >= 0
    const isNew = !isThere()
    if (isNew && goods.GoodsType === 9 && !(goods.isKcjs === 1 && goods.StockNum <= 0)) await addPackage(goods)
    else apply(rules.addGoods(lines.value, goods))
    if (atCounter && isNew && isThere() && goods.HavePeiPing) await addSides(goods)
  }

  let arrivals: Promise<unknown> = Promise.resolve()
  let arriving = 0
  function add(picked: Picked) {
    arriving++
    arrivals = Promise.all([arrivals, bring(picked).finally(() => arriving--)])
  }

  /** Waits for everything that was picked. False when something of it did not come, which was told. */
  async function isComplete() {
    const { errors } = progress
    if (arriving) await covered(() => arrivals)
    return progress.errors === errors
  }

  return reactive({
    lines,
    pieces: computed(() => totals.value.pieces),
    amount: computed(() => totals.value.amount),
    /** One more of these goods. */
    add,
    isComplete,
    /** Remembers the goods. What it gives tells whether they are still these, and still the same customer's. */
    mark() {
      const [mine, goods] = [customer, lines.value]
      return () => mine === customer && rules.isSameGoods(goods, lines.value)
    },
    /** Nothing is left, nor comes any more. */
    clear() {
      emptied++
      coming.clear()
      apply({ lines: [] })
    },
    addSide: (side: OfferedGoods) =>
      apply(atCounter ? rules.addFreeItem(lines.value, side) : rules.addSideItem(lines.value, side)),
    stepQuantity: (index: number, step: 1 | -1) => apply(rules.stepQuantity(lines.value, index, step)),
    /** Takes over what was typed into a quantity box, if it can be a quantity. */
    typeQuantity(index: number, text: string) {
      if (rules.isQuantityText(text)) apply(rules.setQuantity(lines.value, index, Number(text) || ''))
    },
    /** The boxes of a line were left. */
    leave(index: number) {
      if (atCounter && lines.value[index]?.quantity === '') apply(rules.removeLine(lines.value, index))
    },
    apply,
    remove: (index: number) => apply(rules.removeLine(lines.value, index)),
    giveAway(index: number) {
      if (granted('商品转赠')) apply(rules.giveAway(lines.value, index))
      else say.warning('没有权限')
    },
    setLabels: (index: number, LabelNames: string) => change(index, { LabelNames }),
    setRemark: (index: number, Remark: string) => change(index, { Remark })
  })
}

export type Basket = ReturnType<typeof useBasket>
