import { hourOf, type BillingSegment, type HourMark } from '../../../contract'

/*
 * The sessions or periods of a rule are a chain: each begins where the one before it ends, and the last ends a day
 * after the first began. So an owner sets the first start and any end, and the rows follow.
 */

export interface ChainKind {
  /** What a row is called. */
  word: '场次' | '时段'
  /** Its price is for so many hours or minutes. */
  hasLength?: boolean
}

const nextDay = (mark: HourMark): HourMark => `次日${mark}`

const newRow = (market1_start: HourMark, market1_end: HourMark, { hasLength }: ChainKind): BillingSegment => ({
  name: '',
  market1_start,
  market1_end,
  market1_money: '',
  ...(hasLength && { segment_market1_per: 4 })
})

/** The two rows that a new rule begins with. */
export const firstRows = (kind: ChainKind): BillingSegment[] =>
  [newRow('1点', '7点', kind), newRow('7点', '次日1点', kind)].map((row, index) => ({
    Id: 0,
    ...row,
    name: `${kind.word}${index + 1}:`
  }))

/** Drops rows without time, and joins and numbers the others. */
function joinRows(rows: BillingSegment[], { word }: ChainKind) {
  const chain: BillingSegment[] = []
  for (const [index, row] of rows.entries()) {
    const start = chain.at(-1)?.market1_end ?? row.market1_start
    const isLast = index === rows.length - 1
    if (isLast || hourOf(row.market1_end) > hourOf(start)) chain.push({ ...row, market1_start: start })
  }
  chain.at(-1)!.market1_end = nextDay(chain[0]!.market1_start)
  return chain.map((row, index) => ({ ...row, name: `${word}${index + 1}` }))
}

/** A new start of the day: one row is left, with its price. */
export const withStart = ([first]: BillingSegment[], market1_start: HourMark, kind: ChainKind) =>
  joinRows([{ ...first!, market1_start }], kind)

/**
 * A new end of one row. It shortens or swallows the rows after it; the last one leaves a new row behind. An end after
 * the day's is refused, and so is one that would let the day begin tomorrow.
 */
export function withEnd(rows: BillingSegment[], at: number, market1_end: HourMark, kind: ChainKind) {
  const isLast = at === rows.length - 1
  const dayEnd = nextDay(rows[0]!.market1_start)
  const changed = (end: HourMark) => rows.map((row, index) => (index === at ? { ...row, market1_end: end } : row))
  if (hourOf(market1_end) >= hourOf(dayEnd)) return isLast ? changed(dayEnd) : rows

  const chain = joinRows([...changed(market1_end), ...(isLast ? [newRow(market1_end, dayEnd, kind)] : [])], kind)
  return hourOf(chain[0]!.market1_start) < 24 ? chain : rows
}
