import { roundMoney } from '../../core/money'
import type { RoomBillRecord } from '../../shared/bill/record'

/** What tells from a bill's lines, as they are now and were before, whether a change without an answer has arrived. */

type Lines = Pick<RoomBillRecord, 'currentBillDetail'>
type MovedLines = Lines & Pick<RoomBillRecord, 'transBill'>

/** How much stands on one line, returned or not. */
function leftOn({ currentBillDetail }: Lines, lineId: number) {
  const line = currentBillDetail.find(({ id }) => id === lineId)
  return !line || Number(line.state) === 3 ? 0 : Math.abs(line.quantity)
}

/** Whether so much has been taken off a line: cancelled, or moved to another table. */
export const isTaken = (now: Lines, before: Lines, lineId: number, quantity: number) =>
  leftOn(now, lineId) <= roundMoney(leftOn(before, lineId) - quantity)

/** Whether this person has moved so much to another table: nothing where somebody else may have taken it off the line. */
export function isMoved(
  now: MovedLines,
  before: MovedLines,
  { id, GoodsName }: { id: number; GoodsName: string },
  quantity: number,
  operator: string
) {
  const moved = ({ transBill }: MovedLines) =>
    sum(transBill, move => (move.goodsname === GoodsName && move.MasterName === operator ? Number(move.qty) : 0))
  return isTaken(now, before, id, quantity) && (roundMoney(moved(now) - moved(before)) >= quantity || undefined)
}

interface Ordered {
  /** The goods. */
  Id: number
  ispz: 0 | 1
  quantity: number | ''
}

/** Over all lines, because the server may put the same goods together. Gifts are counted apart. */
const sum = <Line>(lines: readonly Line[], of: (line: Line) => number) =>
  roundMoney(lines.reduce((total, line) => total + of(line), 0))

const ordered = ({ currentBillDetail }: Lines, { Id, ispz }: Ordered, taker?: string) =>
  sum(currentBillDetail, line => {
    const isIt = line.goods_id === Id && (line.ispz === 1) === (ispz === 1) && Number(line.state) <= 1
    return isIt && (taker === undefined || line.opMasterName === taker) ? line.quantity : 0
  })

/** Whether the bill has got all of these goods since, from this order taker where one is given. */
export const hasMore = (now: Lines, before: Lines, goods: readonly Ordered[], taker?: string) =>
  goods.every(
    wanted =>
      roundMoney(ordered(now, wanted, taker) - ordered(before, wanted, taker)) >=
      sum(goods, ({ Id, ispz, quantity }) => (Id === wanted.Id && ispz === wanted.ispz ? Number(quantity) : 0))
  )
