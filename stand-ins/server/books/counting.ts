import { kept, nextId, type Shop, type Staff } from '../company'
import { refuse, type Deed } from '../visit'
import { correctStock, countedGoods, goodsOf } from './stock'

/** The shop's stock-takings: each waits with its goods until what was found is booked, or it is called off. */

/** As bills and lines travel. */
export const countStates = { waiting: 12, booked: 13, calledOff: 14 } as const

export interface CountLine {
  Id: number
  goods_id: number
  at: Date
  /** What the books had: when the goods were added, later when they were booked. */
  stock: number
  counted: number
  /** What a unit cost the shop. */
  price: number
}
export interface StockCount {
  Id: number
  BillCode: string
  state: (typeof countStates)[keyof typeof countStates]
  at: Date
  by: Staff
  Remark: string
  lines: CountLine[]
}

/** Oldest first. */
export const counts = kept((): StockCount[] => [])

const waiting = (count: StockCount | undefined) => {
  if (!count) refuse('盘点单不存在')
  if (count.state === countStates.booked) refuse('盘点单已经盘点')
  if (count.state === countStates.calledOff) refuse('盘点单已经取消')
  return count
}
export const countOf = (shop: Shop, BillCode: string) => counts(shop).find(count => count.BillCode === BillCode)
const countById = (shop: Shop, id: number) => counts(shop).find(({ Id }) => Id === id)

export function openCount({ shop, operator, at }: Deed) {
  const Id = nextId()
  const count: StockCount = {
    Id,
    BillCode: `PD${Id}`,
    state: countStates.waiting,
    at,
    by: operator,
    Remark: '',
    lines: []
  }
  counts(shop).push(count)
  return count
}

export function addToCount({ shop, at }: Deed, BillCode: string, id: number) {
  const { lines } = waiting(countOf(shop, BillCode))
  const { Id: goods_id, GoodsName, StockNum, XPrice } = countedGoods(shop, id)
  if (lines.some(line => line.goods_id === goods_id)) refuse(`${GoodsName}已经在盘点单上`)
  const line = { Id: nextId(), goods_id, at, stock: StockNum, counted: StockNum, price: XPrice }
  lines.push(line)
  return line
}

export function dropFromCount({ shop }: Deed, lineId: number) {
  const count = waiting(counts(shop).find(({ lines }) => lines.some(({ Id }) => Id === lineId)))
  count.lines = count.lines.filter(({ Id }) => Id !== lineId)
}

/** Books what was found, each with the stock that it was compared with: what was sold since is not counted again. */
export function bookCount(
  deed: Deed,
  BillCode: string,
  found: { Id: number; stock: number; counted: number }[],
  Remark: string
) {
  const { shop } = deed
  const count = waiting(countOf(shop, BillCode))
  if (!found.length) refuse('请选择盘点商品')
  const all = found.map(({ Id, stock, counted }) => {
    const line = count.lines.find(line => line.Id === Id) ?? refuse('盘点单已经被修改，请重新打开')
    const { GoodsName, StockNum } = (counted === stock ? goodsOf : countedGoods)(shop, line.goods_id)
    if (!Number.isInteger(counted) || counted < 0) refuse(`${GoodsName}的盘点数不正确`)
    if (StockNum + counted - stock < 0) refuse(`${GoodsName}库存不足`)
    return { line, stock, counted }
  })
  for (const { line, stock, counted } of all) {
    correctStock(deed, line.goods_id, counted - stock, Remark)
    Object.assign(line, { stock, counted })
  }
  Object.assign(count, { state: countStates.booked, Remark })
}

export const callOffCount = ({ shop }: Deed, id: number) =>
  void (waiting(countById(shop, id)).state = countStates.calledOff)

export function resumeCount({ shop }: Deed, id: number) {
  const count = countById(shop, id)
  if (count?.state !== countStates.calledOff) refuse('盘点单没有取消，不能恢复')
  count.state = countStates.waiting
}
