import { isQuantityText } from './basket'
import type { ListedGoods } from './useGoodsList'

/*
 * Goods that were chosen with a quantity: for a bill of the stock, for a package. Lines are replaced, never changed.
 */

export interface Countable extends Pick<ListedGoods, 'Id' | 'Price' | 'StockNum'> {
  /** What one unit costs the shop. */
  XPrice: number
  isKcjs?: boolean | 0 | 1
}
export type Chosen<Goods> = Goods & {
  /** Empty while another is typed, and for a 0. */
  quantity: number | ''
}

export interface ChosenRules {
  /** The stock limits the quantity: always, for goods whose stock is counted, or never. */
  limit: 'always' | 'counted' | 'never'
  /** What amounts go by: the shop's cost, or the price for customers. */
  amount?: 'XPrice' | 'Price'
  /** A line whose quantity was emptied goes when its box is left; else it stays and waits. */
  emptied?: 'goes' | 'stays'
}

/** The lines after an operation, and what stood in its way. */
export interface ChosenChange<Goods> {
  lines: readonly Chosen<Goods>[]
  refusal?: '库存不足!' | '库存不够!'
}
type Lines<Goods> = readonly Chosen<Goods>[]

const isLimited = (goods: Countable, { limit }: ChosenRules) =>
  limit === 'always' || (limit === 'counted' && !!goods.isKcjs)

const put = <Goods>(lines: Lines<Goods>, at: number, line: Chosen<Goods>) =>
  lines.map((each, index) => (index === at ? line : each))

/** One more of these goods: on the line that they have, or on a new one at the end. */
export function chooseGoods<Goods extends Countable>(
  lines: Lines<Goods>,
  goods: Goods,
  rules: ChosenRules
): ChosenChange<Goods> {
  const at = lines.findIndex(({ Id }) => Id === goods.Id)
  const quantity = Number(lines[at]?.quantity ?? 0) + 1
  if (isLimited(goods, rules) && quantity > goods.StockNum) return { lines, refusal: '库存不足!' }
  if (at < 0) return { lines: [...lines, { ...goods, quantity }] }
  // the list may know a newer stock
  return { lines: put(lines, at, { ...lines[at]!, StockNum: goods.StockNum, quantity }) }
}

export const removeChosen = <Goods>(lines: Lines<Goods>, at: number): ChosenChange<Goods> => ({
  lines: lines.filter((_line, index) => index !== at)
})

function countChosen<Goods extends Countable>(
  lines: Lines<Goods>,
  at: number,
  quantity: number,
  rules: ChosenRules
): ChosenChange<Goods> {
  const line = lines[at]!
  if (!isLimited(line, rules) || quantity <= line.StockNum) return { lines: put(lines, at, { ...line, quantity }) }
  const most = Math.floor(line.StockNum)
  const { lines: left } = most < 1 ? removeChosen(lines, at) : { lines: put(lines, at, { ...line, quantity: most }) }
  return { lines: left, refusal: '库存不够!' }
}

/** One up or down; a line that falls to 0 goes. From an emptied box there is only a way up. */
export function stepChosen<Goods extends Countable>(
  lines: Lines<Goods>,
  at: number,
  by: 1 | -1,
  rules: ChosenRules
): ChosenChange<Goods> {
  const from = lines[at]!.quantity
  if (from === '' && by < 0) return { lines }
  return Number(from) + by < 1 ? removeChosen(lines, at) : countChosen(lines, at, Number(from) + by, rules)
}

/** Takes over what was typed, if it is a whole number. */
export function typeChosen<Goods extends Countable>(
  lines: Lines<Goods>,
  at: number,
  text: string,
  rules: ChosenRules
): ChosenChange<Goods> {
  if (!isQuantityText(text)) return { lines }
  const quantity = Number(text)
  return quantity ? countChosen(lines, at, quantity, rules) : { lines: put(lines, at, { ...lines[at]!, quantity: '' }) }
}

/** The box was left. */
export const leaveChosen = <Goods>(lines: Lines<Goods>, at: number, { emptied }: ChosenRules): ChosenChange<Goods> =>
  emptied === 'goes' && lines[at]?.quantity === '' ? removeChosen(lines, at) : { lines }

/** What a line comes to; not rounded. */
export const amountOf = (line: Chosen<Countable>, { amount = 'XPrice' }: ChosenRules) =>
  Number(line[amount]) * Number(line.quantity)

/** Pieces and money of all lines; not rounded. */
export const totalsOf = (lines: readonly Chosen<Countable>[], rules: ChosenRules) => ({
  quantity: lines.reduce((sum, line) => sum + Number(line.quantity), 0),
  money: lines.reduce((sum, line) => sum + amountOf(line, rules), 0)
})

export const priceChosen = <Goods extends Countable>(lines: Lines<Goods>, at: number, XPrice: number) => ({
  lines: put(lines, at, { ...lines[at]!, XPrice })
})

/** What is left to book once these lines have been booked: what was added meanwhile. */
export const withoutBooked = <Goods extends Countable>(
  lines: Lines<Goods>,
  booked: Lines<Goods>
): ChosenChange<Goods> => ({
  lines: lines.flatMap(line => {
    const quantity = Number(line.quantity) - Number(booked.find(({ Id }) => Id === line.Id)?.quantity ?? 0)
    return quantity > 0 ? [{ ...line, quantity }] : []
  })
})
