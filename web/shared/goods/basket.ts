import type { GoodsItem, PackageItem } from '../../../contract'
import { roundMoney, summed } from '../../core/money'
import { ownRow } from '../kit/rowKeys'

/** Goods as a list offers them. Those that name other goods follow their quantity. */
export interface OfferedGoods extends GoodsItem {
  /** The goods that these belong to, and their number for each unit of them. */
  GID?: number
  GoodsNum?: number
}

/** Goods that were picked and are not saved yet. */
export interface SelectedGoodsLine extends OfferedGoods {
  /** At least 1; empty while the cashier types another, and for a 0. */
  quantity: number | ''
  sourceprice: number
  /** `Price` is what one unit is charged at: nothing for a gift. */
  total: number
  /** Names of the chosen labels, joined by ",". */
  LabelNames: string
  Remark?: string
  /** What a package holds. */
  baohangood?: PackageItem[]
  isPeiping?: 1
  /** Staff id of whoever took the order, where lines may have different ones. */
  opuser?: number
  /** At the counter: ticked, and the one line that was pressed last. */
  isTicked?: boolean
  isHandled?: boolean
}

/** The lines after an operation, and what stood in its way. */
export interface Change {
  lines: readonly SelectedGoodsLine[]
  refusal?: '库存不足!' | '库存不够!'
}

type Lines = readonly SelectedGoodsLine[]

const counted = (line: SelectedGoodsLine, quantity: number | ''): SelectedGoodsLine => ({
  ...line,
  quantity,
  total: roundMoney(line.Price * Number(quantity)),
  // an emptied box is about to hold another number
  baohangood: quantity
    ? line.baohangood?.map(item => ({ ...item, quantity: item.GoodsNum * quantity }))
    : line.baohangood
})

/** Sets a quantity; what belongs to the goods follows, unless they are given away. */
function withQuantity(lines: Lines, index: number, quantity: number | '') {
  const line = lines[index]!
  const leads = line.Price > 0 && quantity !== ''
  return lines.map((each, at) => {
    if (at === index) return counted(each, quantity)
    return leads && each.GID === line.Id ? counted(each, (each.GoodsNum || 1) * quantity) : each
  })
}

const newLine = (goods: OfferedGoods, more: Partial<SelectedGoodsLine>): SelectedGoodsLine =>
  ownRow({ ...goods, sourceprice: goods.Price, quantity: 1, total: goods.Price, LabelNames: '', ...more })

/** One more of these goods: on the line that they have, or on a new one. */
function oneMore(lines: Lines, index: number, goods: OfferedGoods, more: Partial<SelectedGoodsLine>): Change {
  const quantity = Number(lines[index]?.quantity ?? 0) + 1
  // the first unit may use up what is left of the last
  if (goods.isKcjs === 1 && (goods.StockNum <= 0 || (index >= 0 && quantity > goods.StockNum)))
    return { lines, refusal: '库存不足!' }
  return { lines: index < 0 ? [...lines, newLine(goods, more)] : withQuantity(lines, index, quantity) }
}

/** The line that more of the same goods join: one that is paid for. */
export const paidLine = (lines: Lines, id: number) => lines.findIndex(line => line.Id === id && line.Price > 0)

/** Adds one unit of goods; a package comes with what it holds. */
export const addGoods = (lines: Lines, goods: OfferedGoods, baohangood?: PackageItem[]): Change =>
  oneMore(lines, paidLine(lines, goods.Id), goods, baohangood ? { baohangood } : {})

/** Adds one side item; it joins any line of the same goods. */
export const addSideItem = (lines: Lines, side: OfferedGoods): Change =>
  oneMore(
    lines,
    lines.findIndex(line => line.Id === side.Id),
    side,
    { isPeiping: 1 }
  )

/** What comes with other goods costs nothing. */
const free = { Price: 0, total: 0, ispz: 1, isPeiping: 1 } as const

/** Adds one side item that costs nothing. */
export const addFreeItem = (lines: Lines, side: OfferedGoods): Change =>
  oneMore(
    lines,
    lines.findIndex(line => line.Id === side.Id && !line.Price),
    side,
    free
  )

/** Goods bring their side items along, as many as belong to them; what is used up stays away. */
export function bringSides(lines: Lines, id: number, sides: readonly OfferedGoods[]): Change {
  const main = lines[paidLine(lines, id)]
  const isThere = (side: OfferedGoods) => lines.some(line => line.GID === id && line.Id === side.Id)
  const isOut = ({ isKcjs, StockNum }: OfferedGoods) => isKcjs === 1 && StockNum <= 0
  // they may have been taken off again meanwhile
  const coming = main ? sides.filter(side => !isThere(side) && !isOut(side)) : []
  const count = Number(main?.quantity) || 1
  return {
    lines: [...lines, ...coming.map(side => newLine(side, { ...free, quantity: (side.GoodsNum || 1) * count }))]
  }
}

/** Takes a line off, with what belongs to its goods. */
export const removeLine = (lines: Lines, index: number): Change => ({
  lines: lines.filter((line, at) => at !== index && line.GID !== lines[index]!.Id)
})

export function setQuantity(lines: Lines, index: number, quantity: number | ''): Change {
  const { isKcjs, StockNum } = lines[index]!
  if (isKcjs !== 1 || Number(quantity) <= StockNum) return { lines: withQuantity(lines, index, quantity) }
  return { lines: withQuantity(lines, index, Math.max(1, Math.floor(StockNum))), refusal: '库存不够!' }
}

/** One up or down; a line that falls to 0 goes. From an emptied box there is only a way up. */
export function stepQuantity(lines: Lines, index: number, step: 1 | -1): Change {
  const from = lines[index]!.quantity
  if (from === '' && step < 0) return { lines }
  const quantity = Number(from) + step
  return quantity < 1 ? removeLine(lines, index) : setQuantity(lines, index, quantity)
}

/** A quantity as it is typed: a whole number, or nothing yet. */
export const isQuantityText = (text: string) => /^\d{0,10}$/.test(text)

/** The line costs nothing from now on; its list price stays in `sourceprice`. */
export const giveAway = (lines: Lines, index: number): Change => ({
  lines: lines.map((line, at) =>
    at === index && line.total !== 0 ? { ...line, sourceprice: line.Price, Price: 0, total: 0, ispz: 1 } : line
  )
})

/** Whether both hold the same goods at the same prices, however their lines were pressed, ticked, noted or ordered. */
export function isSameGoods(one: Lines, other: Lines) {
  const text = (lines: Lines) =>
    lines
      .map(({ Id, Price, quantity }) => [Id, Price, quantity].join())
      .sort()
      .join(';')
  return text(one) === text(other)
}

/** Pieces and amount; what packages hold is not counted. */
export const totalsOf = (lines: Lines) => ({
  pieces: summed(...lines.map(({ quantity }) => quantity)),
  amount: roundMoney(summed(...lines.map(({ total }) => total)))
})
