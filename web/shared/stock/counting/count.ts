import type { CatalogueGoods, Right, StockTakingLine } from '../../../../contract'
import type { Codes } from '../../list/columns'

/** What was found on the shelves, line by line. Lines are replaced, never changed. */

export interface CountedLine extends Omit<StockTakingLine, 'ReservedNumber1'> {
  /** Empty while another number is typed. */
  ReservedNumber1: number | ''
}

/** What differs from stockroom to stockroom. */
export interface CountingPlan {
  /** What a piece is worth that is missing or too much. */
  worth: (line: CountedLine) => number
  /** Rows of the list of goods. */
  size: number
  sizes: number[]
  /** What asks for a right: a new bill, the booking of one, and a look at bills and lines. */
  rights?: Record<'begin' | 'book' | 'bill' | 'line', Right>
}

export const waiting = 12
export const calledOff = 14
/** Whatever is neither is booked. */
export const countState = (code: number) => (code === waiting ? '等待盘点' : code === calledOff ? '取消' : '已盘点')

/** The same as lists show them. */
export const countStates: Codes<string> = [
  [countState(waiting), countState(waiting), 'warn'],
  [countState(calledOff), countState(calledOff), 'info'],
  [countState(0), countState(0), 'ok']
]

/** The line as it goes with its count: so much more, or so much less than the books have. */
function counted<Line extends CountedLine>(line: Line, count: number | ''): Line {
  const more = count === '' ? 0 : count - line.StockNum
  return {
    ...line,
    ReservedNumber1: count,
    ReservedNumber2: Math.max(0, more),
    ReservedNumber3: Math.max(0, -more)
  }
}

/** Goods that were just picked: nothing is missing yet. */
export const newLine = (goods: CatalogueGoods, Id: number, CreateTime: string): CountedLine => ({
  // the whole record goes with the count
  ...goods,
  Id,
  GoodsID: goods.Id,
  GoodsCode: goods.GoodsID,
  GoodsPrice: goods.XPrice,
  Number: goods.StockNum,
  ReservedNumber1: goods.StockNum,
  ReservedNumber2: 0,
  ReservedNumber3: 0,
  CreateTime
})

/** A line of a bill that waited. What was sold since is no loss: the difference stays, the count follows the books. */
export const resumedLine = (line: StockTakingLine): CountedLine =>
  counted(line, Math.max(0, line.StockNum + line.ReservedNumber2 - line.ReservedNumber3))

/** The line with the stock as the books have it now: what was typed stays, where nothing was missing nothing is. */
export const withStock = (line: CountedLine, StockNum: number) =>
  counted({ ...line, StockNum }, difference(line) ? line.ReservedNumber1 : StockNum)

/** Takes over what was typed, if it can be a count; an empty shelf has 0. */
export const typeCount = (line: CountedLine, text: string) =>
  /^(0|[1-9]\d{0,9})?$/.test(text) ? counted(line, text && Number(text)) : line

/** One more or one less, never below 0. An emptied box waits for its number. */
export const stepCount = (line: CountedLine, by: 1 | -1) =>
  line.ReservedNumber1 === '' ? line : counted(line, Math.max(0, line.ReservedNumber1 + by))

/** Pieces too much and their value, pieces that are missing and their value; not rounded. */
export function countTotals(lines: readonly CountedLine[], { worth }: Pick<CountingPlan, 'worth'>) {
  const sum = (of: (line: CountedLine) => number) => lines.reduce((total, line) => total + of(line), 0)
  return {
    pn: sum(line => line.ReservedNumber2),
    pm: sum(line => line.ReservedNumber2 * worth(line)),
    ln: sum(line => line.ReservedNumber3),
    lm: sum(line => line.ReservedNumber3 * worth(line))
  }
}

/** The stock before the count, and what was found differently. */
export const stockBefore = ({ ManType, ReservedNumber1, ReservedNumber2, ReservedNumber3 }: StockTakingLine) =>
  ManType === 2 ? ReservedNumber1 + ReservedNumber3 : ReservedNumber1 - ReservedNumber2
export const difference = ({ ReservedNumber2, ReservedNumber3 }: CountedLine | StockTakingLine) =>
  ReservedNumber2 > 0 ? ReservedNumber2 : -ReservedNumber3 || 0
