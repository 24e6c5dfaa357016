import { computed, reactive, shallowRef } from 'vue'
import { accepted } from '../../core/accepted'
import { granted } from '../../core/permission'
import { post } from '../../core/requests'
import { say } from '../../core/say'
import * as rules from './basket'
import type { Change, OfferedGoods, SelectedGoodsLine } from './basket'

/** The goods that are being picked, and everything that can be done to them. Lines are replaced, never changed. */
export function useBasket() {
  const lines = shallowRef<readonly SelectedGoodsLine[]>([])
  const totals = computed(() => rules.totalsOf(lines.value))

  function apply({ lines: next, refusal }: Change) {
    lines.value = next
    if (refusal) say.warning(refusal)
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
    const wanted = coming.get(goods.Id)!
    coming.delete(goods.Id)
    if (!answer) return
    for (let press = 0; press < wanted; press++) apply(rules.addGoods(lines.value, goods, answer.result))
  }

  return reactive({
    lines,
    goodstotalquantity: computed(() => totals.value.goodstotalquantity),
    goodstotal: computed(() => totals.value.goodstotal),
    /** One more of these goods. */
    add(goods: OfferedGoods) {
      const isNewPackage = goods.GoodsType === 9 && rules.paidLine(lines.value, goods.Id) < 0
      if (isNewPackage && !(goods.isKcjs === 1 && goods.StockNum <= 0)) void addPackage(goods)
      else apply(rules.addGoods(lines.value, goods))
    },
    addSideItem: (side: OfferedGoods) => apply(rules.addSideItem(lines.value, side)),
    step: (index: number, step: 1 | -1) => apply(rules.stepQuantity(lines.value, index, step)),
    /** Takes over what was typed into a quantity box, if it can be a quantity. */
    type(index: number, text: string) {
      if (rules.isQuantityText(text)) apply(rules.setQuantity(lines.value, index, text && Number(text)))
    },
    remove: (index: number) => apply(rules.removeLine(lines.value, index)),
    giveAway(index: number) {
      if (granted('0:1:5')) apply(rules.giveAway(lines.value, index))
      else say.warning('没有权限')
    },
    setLabels: (index: number, LabelNames: string) => change(index, { LabelNames }),
    setMemo: (index: number, Remark: string) => change(index, { Remark })
  })
}

export type Basket = ReturnType<typeof useBasket>
