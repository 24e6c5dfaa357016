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
 * counter side items come by themselves and cost nothing, and a typed 0 takes a line off.
 */
export function useBasket({ atCounter = false } = {}) {
  const SelectGoods = shallowRef<readonly SelectedGoodsLine[]>([])
  const totals = computed(() => rules.CaculateTotal(SelectGoods.value))

  function apply({ lines: next, refusal }: Change) {
    SelectGoods.value = next
    if (refusal) say.error(refusal)
  }

  const change = (index: number, fields: Partial<SelectedGoodsLine>) =>
    apply({ lines: SelectGoods.value.map((line, at) => (at === index ? { ...line, ...fields } : line)) })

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
    for (let press = 0; press < wanted; press++) apply(rules.addGoods(SelectGoods.value, goods, answer.result))
  }

  /** Baskets that were emptied: what was picked for one of them never lands in the next. */
  let emptied = 0

  /** Once the goods are in the basket, without their side items or with them. */
  async function addSides({ Id }: OfferedGoods) {
    const mine = emptied
    const sides = await loadSides(Id)
    if (sides && mine === emptied) apply(rules.bringSides(SelectGoods.value, Id, sides))
  }

  async function bring(picked: Picked) {
    const mine = emptied
    const goods = picked instanceof Promise ? await picked : picked
    if (!goods || mine !== emptied) return
    const isThere = () => rules.paidLine(SelectGoods.value, goods.Id) >= 0
    const isNew = !isThere()
    if (isNew && goods.GoodsType === 9 && !(goods.isKcjs === 1 && goods.StockNum <= 0)) await addPackage(goods)
    else apply(rules.addGoods(SelectGoods.value, goods))
    if (atCounter && isNew && isThere() && goods.HavePeiPing) await addSides(goods)
  }

  let arrivals: Promise<unknown> = Promise.resolve()
  let arriving = 0
  function addtoSel(picked: Picked) {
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
    SelectGoods,
    goodstotalquantity: computed(() => totals.value.goodstotalquantity),
    goodstotal: computed(() => totals.value.goodstotal),
    /** One more of these goods. */
    addtoSel,
    isComplete,
    /** Nothing is left, nor comes any more. */
    clear() {
      emptied++
      coming.clear()
      apply({ lines: [] })
    },
    addtoPeipingSel: (side: OfferedGoods) =>
      apply(atCounter ? rules.addFreeItem(SelectGoods.value, side) : rules.addSideItem(SelectGoods.value, side)),
    changegoodsquantity: (index: number, step: 1 | -1) =>
      apply(rules.changegoodsquantity(SelectGoods.value, index, step)),
    /** Takes over what was typed into a quantity box, if it can be a quantity. */
    changegoodsquantity_manual(index: number, text: string) {
      if (atCounter && text === '0') apply(rules.removeLine(SelectGoods.value, index))
      else if (rules.isQuantityText(text)) apply(rules.setQuantity(SelectGoods.value, index, text && Number(text)))
    },
    apply,
    remove: (index: number) => apply(rules.removeLine(SelectGoods.value, index)),
    zhuanpeiping(index: number) {
      if (granted('商品转赠')) apply(rules.zhuanpeiping(SelectGoods.value, index))
      else say.warning('没有权限')
    },
    addMsg: (index: number, LabelNames: string) => change(index, { LabelNames }),
    savememo: (index: number, Remark: string) => change(index, { Remark })
  })
}

export type Basket = ReturnType<typeof useBasket>
