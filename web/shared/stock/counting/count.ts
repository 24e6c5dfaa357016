import type { CatalogueGoods, Right } from '../../../../contract'
import { root } from '../../../core/root'
import type { Codes } from '../../list/columns'
import type { GoodsPages } from '../pages'
import type { CountBill, CountLine, CountRecord } from '../stockroom'

/** What was found on the shelves, line by line. Lines are replaced, never changed. */

export interface CountedLine extends Omit<CountLine, 'ReservedNumber1'> {
  /** Empty while another number is typed. */
  ReservedNumber1: number | ''
}

/** What differs from stockroom to stockroom. */
export interface CountingPlan {
  /** The lists over the page; the first one opens. */
  lists: readonly CountList[]
  /** Lists and bills have links to single pages in place of their numbered pager. */
  links?: '...'
  /** What whoever counted is called: over the bills, over their lines, in a single one; then in the choice of all. */
  staff: Record<'bills' | 'records' | 'single' | 'all', string> & { choice?: string }
  video?: string

  /** What a piece is worth that is missing or too much. */
  worth: (goods: Pick<CountLine, 'XPrice' | 'Price'>) => number
  /** The stock that a line was compared with. */
  stock: { label: string; value: (line: CountLine | CountRecord) => number }

  /** Whose stock a bill has counted, and how many of its lines stand on a page. */
  place: () => string
  lines: number
  /** What was found too much stands with a "+" there. */
  plus?: boolean
  /** A booked bill is shown once more. */
  showsBooked?: boolean

  /** The list of goods. */
  pages: GoodsPages
  marks?: (goods: Partial<CatalogueGoods>) => Record<string, unknown>
  /** Counted goods are told with their number. */
  numbered?: boolean
  /** Said when there is a new bill. */
  opened?: string

  /** What asks for a right: a new bill, the booking of one, and a look at bills and lines. */
  rights?: Record<'begin' | 'book' | 'bill' | 'line', Right>
}
export type CountList = 'bills' | 'records' | 'differences'

export const staffName = (id: number) =>
  root.stafflist.find(({ Id }) => Number(Id) === Number(id))?.MasterName ?? '暂无'

/** Who has made a bill: not every stockroom tells the name. */
export const counterOf = ({ MasterID, MasterName }: CountBill) => MasterName ?? staffName(MasterID)

export const waiting = 12
export const calledOff = 14
/** Whatever is neither is booked. Some servers send the codes as texts. */
export const countState = (code: number) =>
  Number(code) === waiting ? '等待盘点' : Number(code) === calledOff ? '取消' : '已盘点'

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
  ReservedNumber1: Number(goods.StockNum),
  ReservedNumber2: 0,
  ReservedNumber3: 0,
  CreateTime
})

/** A line of a bill that waited. What was sold since is no loss: the difference stays, the count follows the books. */
export const resumedLine = (line: CountLine): CountedLine =>
  counted(line, Math.max(0, Number(line.StockNum) + difference(line)))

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

type Found = Pick<CountLine, 'ReservedNumber2' | 'ReservedNumber3'>

/** The stock before the count, where only what was found is told. */
export const stockBefore = (line: Found & Pick<CountLine, 'ReservedNumber1'>) => line.ReservedNumber1 - difference(line)

/** What was found too much, or (below 0) what was missing. */
export const difference = ({ ReservedNumber2, ReservedNumber3 }: Found) =>
  ReservedNumber2 > 0 ? Number(ReservedNumber2) : -ReservedNumber3 || 0

export const gainOrLoss = (found: Found) => ['亏', '', '盈'][Math.sign(difference(found)) + 1]!
