import { computed, shallowRef } from 'vue'
import { say } from '../../core/say'
import * as rules from './chosen'
import type { Chosen, ChosenChange, ChosenRules, Countable } from './chosen'

export interface ChosenList<Goods extends Countable> {
  readonly lines: readonly Chosen<Goods>[]
  /** Pieces, and what they come to; not rounded. */
  readonly quantity: number
  readonly money: number
  amount(line: Chosen<Goods>): number
  /** One more of these goods. */
  add(goods: Goods): void
  step(index: number, by: 1 | -1): void
  type(index: number, text: string): void
  /** The box of a quantity was left. */
  leave(index: number): void
  /** Another cost of one unit. */
  price(index: number, XPrice: number): void
  remove(index: number): void
  /** Leaves only what was chosen since these lines were sent. */
  booked(sent: readonly Chosen<Goods>[]): void
  set(lines: readonly Chosen<Goods>[]): void
}

/** Goods that are being chosen with their quantities, and everything that can be done to them. */
export function useChosen<Goods extends Countable>(
  how: ChosenRules,
  first: readonly Chosen<Goods>[] = []
): ChosenList<Goods> {
  const lines = shallowRef(first)
  const totals = computed(() => rules.totalsOf(lines.value, how))

  function apply({ lines: next, refusal }: ChosenChange<Goods>) {
    lines.value = next
    if (refusal) say.warning(refusal)
  }

  const chosen: ChosenList<Goods> = {
    get lines() {
      return lines.value
    },
    get quantity() {
      return totals.value.quantity
    },
    get money() {
      return totals.value.money
    },
    amount: line => rules.amountOf(line, how),
    add: goods => apply(rules.chooseGoods(lines.value, goods, how)),
    step: (index, by) => apply(rules.stepChosen(lines.value, index, by, how)),
    type: (index, text) => apply(rules.typeChosen(lines.value, index, text, how)),
    leave: index => apply(rules.leaveChosen(lines.value, index, how)),
    price: (index, XPrice) => apply(rules.priceChosen(lines.value, index, XPrice)),
    remove: index => apply(rules.removeChosen(lines.value, index)),
    booked: sent => apply(rules.withoutBooked(lines.value, sent)),
    set: next => apply({ lines: next })
  }
  return chosen
}
