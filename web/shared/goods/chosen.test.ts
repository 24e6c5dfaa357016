/*
 * Runs changes from ./chosen one after another and compares the outcome with a short text. A table
 * row holds rules and steps; each step gets the lines that the step before it returned, beginning
 * with none, and the refusal heard last is put behind the lines. Two further tests call the
 * functions directly, for sums and for what remains after a booking.
 */
import { expect, it } from 'vitest'
import {
  chooseGoods,
  leaveChosen,
  priceChosen,
  removeChosen,
  stepChosen,
  totalsOf,
  typeChosen,
  withoutBooked,
  type Chosen,
  type ChosenChange,
  type ChosenRules
} from './chosen'

const tea = { Id: 1, name: '茶', Price: 12, XPrice: 5, StockNum: 3, isKcjs: true }
/**
 * Nothing in stock and not counted: refused under 'always', without limit under 'counted'. Its
 * prices are those of tea.
 */
const fruit = { ...tea, Id: 2, name: '果', StockNum: 0, isKcjs: false }
type Goods = typeof tea
type Step = (lines: readonly Chosen<Goods>[], rules: ChosenRules) => ChosenChange<Goods>

const add =
  (goods: Goods): Step =>
  (lines, rules) =>
    chooseGoods(lines, goods, rules)
const step =
  (by: 1 | -1): Step =>
  (lines, rules) =>
    stepChosen(lines, 0, by, rules)
const type =
  (text: string): Step =>
  (lines, rules) =>
    typeChosen(lines, 0, text, rules)
const leave: Step = (lines, rules) => leaveChosen(lines, 0, rules)

/** The lines in brief, with the last refusal. */
function after(rules: ChosenRules, steps: Step[]) {
  let lines: readonly Chosen<Goods>[] = []
  let refused = ''
  for (const one of steps) {
    const change = one(lines, rules)
    lines = change.lines
    // A step without a refusal keeps the earlier one, so a refusal in the middle still shows at
    // the end.
    refused = change.refusal ?? refused
  }
  // An emptied quantity is an empty text, so such a line reads 茶, not 茶0.
  return [lines.map(({ name, quantity }) => `${name}${quantity}`).join(' '), refused].join('')
}

const always = { limit: 'always' } as const
const never = { limit: 'never' } as const
const whole = { ...never, emptied: 'goes' } as const

// The two refusals differ in effect. Adding a fourth tea to a stock of 3 leaves the lines as they
// were, with 库存不足!; typing 5 sets the quantity to 3, with 库存不够!.
it.each<[string, ChosenRules, Step[], string]>([
  ['the same goods share a line', never, [add(tea), add(fruit), add(tea)], '茶2 果1'],
  ['no more than the stock can be taken', always, [add(tea), add(tea), add(tea), add(tea)], '茶3库存不足!'],
  ['what is out cannot be taken', always, [add(fruit)], '库存不足!'],
  ['goods that nobody counts know no limit', { limit: 'counted' }, [add(fruit), add(fruit)], '果2'],
  ['a typed quantity falls to the stock', always, [add(tea), type('5')], '茶3库存不够!'],
  ['so does one that is raised', always, [add(tea), type('3'), step(1)], '茶3库存不够!'],
  ['a newer stock in the list counts', always, [add(tea), type('3'), add({ ...tea, StockNum: 9 }), step(1)], '茶5'],
  ['a line that falls to nothing goes', never, [add(tea), step(-1)], ''],
  ['letters and less than 0 are no quantity', never, [add(tea), type('4'), type('4x'), type('-3')], '茶4'],
  ['nor is 0', never, [add(tea), type('4'), type('0'), leave], '茶'],
  ['an emptied box waits', never, [add(tea), type(''), leave], '茶'],
  ['or takes its line away when it is left', whole, [add(tea), add(fruit), type(''), leave], '果1'],
  ['but not before', whole, [add(tea), type(''), type('2'), leave], '茶2'],
  ['so does a 0', whole, [add(tea), type('0'), leave], '']
])('%s', (_name, rules, steps, expected) => expect(after(rules, steps)).toBe(expected))

it('amounts go by cost or by price, to the last digit', () => {
  let lines: readonly Chosen<Goods>[] = []
  for (const goods of [tea, tea, tea, fruit]) lines = chooseGoods(lines, goods, never).lines
  // Cost is the default: 3 × 5 for tea and 1 × 5 for fruit make 20. By price it is 4 × 12 = 48.
  expect(totalsOf(lines, never)).toEqual({ quantity: 4, money: 20 })
  expect(totalsOf(lines, { ...never, amount: 'Price' })).toEqual({ quantity: 4, money: 48 })
  lines = removeChosen(priceChosen(lines, 0, 1.1).lines, 1).lines
  // 3 × 1.1 in floating point; the sum must come out unrounded.
  expect(totalsOf(lines, never)).toEqual({ quantity: 3, money: 3.3000000000000003 })
})

it('what is added while a bill is on its way is not gone with it', () => {
  const sent = chooseGoods(chooseGoods([], tea, never).lines, fruit, never).lines
  const now = chooseGoods(chooseGoods(sent, tea, never).lines, { ...tea, Id: 3 }, never).lines
  // Tea 2 − 1 leaves 1, fruit 1 − 1 leaves nothing and its line goes, and Id 3 was not sent, so it
  // stays whole.
  expect(withoutBooked(now, sent).lines.map(({ Id, quantity }) => [Id, quantity])).toEqual([
    [1, 1],
    [3, 1]
  ])
})
