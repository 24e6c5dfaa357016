/*
 * Runs short sequences of basket operations and compares the resulting lines, written as one text,
 * with what is expected. Each step takes the lines that the one before has left and gives a
 * `Change`, so a case reads like a cashier's presses from an empty basket on. The small wrappers
 * fix the arguments of an operation and leave only the lines open. Totals of pieces and money are
 * checked apart, at the end.
 */
import { expect, it } from 'vitest'
import type { PackageItem } from '../../../contract'
import {
  addFreeItem,
  addGoods,
  addSideItem,
  bringSides,
  giveAway,
  removeLine,
  setQuantity,
  stepQuantity,
  totalsOf,
  type Change,
  type OfferedGoods,
  type SelectedGoodsLine
} from './basket'

/**
 * With `isKcjs` 0 the stock is not looked at, so these goods can be added although `StockNum` is
 * 0. A case that needs a limit sets both.
 */
const goods = (Id: number, GoodsName: string, Price: number, more: Partial<OfferedGoods> = {}): OfferedGoods => ({
  Id,
  GoodsName,
  Price,
  GoodsType: 1,
  ClassName: '',
  MeasureUnit: '杯',
  isKcjs: 0,
  StockNum: 0,
  IsDiscount: 0,
  MemberZk: '',
  XPrice: 0,
  ispz: 0,
  Ishare: 0,
  ShareMoney: 0,
  IsGiftMoney: 1,
  Labels: null,
  HavePeiPing: 0,
  ...more
})

const tea = goods(1, '茶', 60)
/**
 * The price makes rounding matter, and the stock of 2 lets a third unit be refused.
 */
const rare = goods(2, '珍', 0.1, { isKcjs: 1, StockNum: 2 })
/**
 * Its stock is 0, so even the first unit is refused.
 */
const gone = goods(3, '空', 9, { isKcjs: 1 })
/**
 * Belongs to the tea by `GID` 1, two for each: once it is on a line, 3 teas set it to 6, which
 * cost 12.
 */
const sugar = goods(4, '糖', 2, { GoodsType: 2, GID: 1, GoodsNum: 2 })
const set = goods(5, '套', 100, { GoodsType: 9 })
/**
 * Cast because only the fields that the basket reads matter here; `GoodsNum` 2 is what one package
 * holds, so 3 packages hold 6.
 */
const contents = [{ GoodsName: '糕', GoodsNum: 2, quantity: 2 }] as PackageItem[]

type Step = (lines: readonly SelectedGoodsLine[]) => Change

/** Each line as "name x quantity = total", what it holds in brackets, and what was refused at last. */
function basket(...steps: Step[]) {
  let change: Change = { lines: [] }
  // Each step replaces the whole change, so a refusal shows only if the last step gave it.
  for (const step of steps) change = step(change.lines)
  const lines = change.lines.map(({ GoodsName, quantity, total, baohangood }) => {
    const held = baohangood?.map(item => `[${item.GoodsName}x${item.quantity}]`).join('') ?? ''
    return `${GoodsName}x${quantity}=${total}${held}`
  })
  return [...lines, ...(change.refusal ? [change.refusal] : [])].join(' ')
}

const add =
  (item: OfferedGoods, held?: PackageItem[]): Step =>
  lines =>
    addGoods(lines, item, held)
const side =
  (item: OfferedGoods): Step =>
  lines =>
    addSideItem(lines, item)
const free =
  (item: OfferedGoods): Step =>
  lines =>
    addFreeItem(lines, item)
/**
 * The sides always come with the tea; without a paid line of it none are added.
 */
const bring =
  (...sides: OfferedGoods[]): Step =>
  lines =>
    bringSides(lines, tea.Id, sides)
const step =
  (index: number, by: 1 | -1): Step =>
  lines =>
    stepQuantity(lines, index, by)
const type =
  (index: number, quantity: number | ''): Step =>
  lines =>
    setQuantity(lines, index, quantity)
const gift =
  (index: number): Step =>
  lines =>
    giveAway(lines, index)

// Two rules decide most cases. Paid goods join only a line with a price above 0, so sugar after a
// gift of sugar opens a second line. Side items follow only when the quantity of their goods is
// set: the first sugar beside 2 teas is 1, and one more tea after a side item makes it 2 x 2 = 4.
it.each<[string, Step[], string]>([
  ['the same goods share a line', [add(tea), add(set), add(tea)], '茶x2=120 套x1=100'],
  ['a gift keeps its own line', [add(sugar), gift(0), add(sugar), add(sugar)], '糖x1=0 糖x2=4'],
  ['a side item joins even a gift', [add(sugar), gift(0), side(sugar)], '糖x2=0'],
  ['a gift stays free when its quantity changes', [add(sugar), gift(0), step(0, 1), type(0, 5)], '糖x5=0'],

  ['nothing in stock', [add(tea), add(gone)], '茶x1=60 库存不足!'],
  ['a side item that is used up', [side(gone)], '库存不足!'],
  ['one more than there are', [add(rare), add(rare), add(rare)], '珍x2=0.2 库存不足!'],
  ['a step above the stock', [add(rare), type(0, 2), step(0, 1)], '珍x2=0.2 库存不够!'],
  ['a typed quantity above the stock', [add(rare), type(0, 30)], '珍x2=0.2 库存不够!'],

  ['side items start at one', [add(tea), add(tea), side(sugar)], '茶x2=120 糖x1=2'],
  ['and follow their goods from then on', [add(tea), side(sugar), add(tea)], '茶x2=120 糖x4=8'],
  ['also a typed quantity', [add(tea), side(sugar), type(0, 3)], '茶x3=180 糖x6=12'],
  ['and go with them', [add(tea), add(set), side(sugar), step(0, -1)], '套x1=100'],
  ['but not the goods with their side items', [add(tea), side(sugar), step(1, -1)], '茶x1=60'],

  [
    'at the counter they come free, for all of their goods',
    [add(tea), add(tea), bring(sugar, gone)],
    '茶x2=120 糖x4=0'
  ],
  ['and once', [add(tea), bring(sugar), bring(sugar), type(0, 3)], '茶x3=180 糖x6=0'],
  ['but not when their goods have gone meanwhile', [add(set), bring(sugar)], '套x1=100'],
  ['one more of them is free, too', [add(tea), add(sugar), free(sugar), free(sugar)], '茶x1=60 糖x1=2 糖x2=0'],

  ['a package with what it holds', [add(set, contents), add(set), step(0, 1)], '套x3=300[糕x6]'],
  ['an emptied box leaves the rest as it was', [add(tea), side(sugar), type(0, '')], '茶x=0 糖x1=2'],
  ['from an emptied box, plus makes one', [add(tea), type(0, ''), step(0, 1)], '茶x1=60'],
  ['more of the same makes one, too', [add(tea), type(0, ''), add(tea)], '茶x1=60'],
  ['minus finds nothing to take', [add(tea), type(0, ''), step(0, -1)], '茶x=0']
])('%s', (_, steps, expected) => {
  expect(basket(...steps)).toBe(expected)
})

it('counts pieces and money, but not what packages hold', () => {
  let lines = addGoods([], set, contents).lines
  // The second `rare` joins the first, which leaves the package at index 0, `rare` at 1 and the
  // sugar at 2.
  for (const item of [rare, rare, sugar]) lines = addGoods(lines, item).lines
  // Pieces are 1 + 2 + 1, without the 2 cakes in the package; the amount is 100 + 0.2 + 2.
  expect(totalsOf(lines)).toEqual({ pieces: 4, amount: 102.2 })
  // The sugar is given away first, while its index is still 2. It still counts as a piece but
  // costs nothing, and it stays when the package goes, as its `GID` names the tea.
  expect(totalsOf(removeLine(giveAway(lines, 2).lines, 0).lines)).toEqual({
    pieces: 3,
    amount: 0.2
  })
})
