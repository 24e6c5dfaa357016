import { transferMove } from '../../../contract'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { cents } from './fees'
import { classes, menu, type Goods } from './goods'
import { notify } from './notices'

/** Why goods came or went, as the codes of the movement log. */
const moves = {
  delivered: 0,
  takenOut: 1,
  countedLess: 2,
  countedMore: 3,
  returned: 10,
  cancelled: 11,
  transferred: transferMove,
  reopened: 24,
  sold: 25,
  /** What a shop has bought in the mall; what suppliers brought into its cloud warehouse, and took back. */
  bought: 29,
  takenBack: 30,
  replenished: 31
} as const
type MoveCode = (typeof moves)[keyof typeof moves]

export interface StockMove {
  Id: number
  at: Date
  /** Staff name. */
  by: string
  goods_id: number
  ManType: MoveCode
  /** What came; what went is below 0. */
  quantity: number
  before: number
  after: number
  /** What one unit costs the shop. */
  price: number
  /** 0 for none. */
  billId: number
  memo: string
  /** The shop that sent transferred goods, or has them now; 0 for none. */
  other: number
}

/** What the moved goods cost, to the cent: all sums of movements add these up. */
export const worthOf = ({ quantity, price }: Pick<StockMove, 'quantity' | 'price'>) => cents(Math.abs(quantity) * price)

export const stockroom = kept(shop => ({
  goods: menu(shop),
  /** What the shop has no more; old bills still name it. */
  gone: [] as Goods[],
  /** Every movement, oldest first. */
  movements: [] as StockMove[]
}))

/** Also goods that the shop has no more. */
export function goodsOf(shop: Shop, id: number): Goods {
  const { goods, gone } = stockroom(shop)
  const wanted = Number(id)
  const isIt = ({ Id }: Goods) => Id === wanted
  return goods.find(isIt) ?? gone.find(isIt) ?? refuse('商品不存在')
}

/** Goods that can come in, go out or be counted by themselves. */
export function countedGoods(shop: Shop, id: number): Goods {
  const goods = goodsOf(shop, id)
  if (stockroom(shop).gone.includes(goods)) refuse(`${goods.GoodsName}已经删除`)
  if (!goods.isKcjs) refuse(`${goods.GoodsName}不参与库存计算`)
  return goods
}

/** These goods are due for a delivery. */
export const isRunningLow = ({ isKcjs, StockNum, bjKc }: Goods) => !!isKcjs && StockNum < bjKc

type Why = { billId?: number; memo?: string; price?: number; other?: number }

/** The only way to another stock: nothing moves without its record. Goods whose stock isn't counted have none. */
function move({ shop, operator, at }: Deed, goods: Goods, ManType: MoveCode, quantity: number, why: Why = {}) {
  if (!goods.isKcjs || !quantity) return
  const before = goods.StockNum
  const after = before + quantity
  if (after < 0) refuse(`${goods.GoodsName}库存不足`)
  ;(goods as { StockNum: number }).StockNum = after
  const { billId = 0, memo = '', price = goods.XPrice, other = 0 } = why
  const record = { Id: nextId(), at, by: operator.MasterName, goods_id: goods.Id, ManType, quantity, before, after }
  stockroom(shop).movements.push({ ...record, price, billId, memo, other })
  if (before >= goods.bjKc && after < goods.bjKc) notify({ shop, at }, 1, `${goods.GoodsName}库存不足，还剩${after}`)
}

/** Moves goods for a bill: what is sold goes out, what comes back in is below 0. Packages move what they hold. */
function moveForBill(deed: Deed, id: number, ManType: MoveCode, quantity: number, billId: number) {
  const goods = goodsOf(deed.shop, id)
  for (const [content, count] of goods.contents ?? []) moveForBill(deed, content, ManType, count * quantity, billId)
  move(deed, goods, ManType, -quantity, { billId })
  ;(goods as { sold: number }).sold += quantity
}

export const sellGoods = (deed: Deed, id: number, quantity: number, billId: number) =>
  moveForBill(deed, id, moves.sold, quantity, billId)

export const bringBack = (
  deed: Deed,
  id: number,
  quantity: number,
  billId: number,
  why: 'returned' | 'cancelled' | 'reopened'
) => moveForBill(deed, id, moves[why], -quantity, billId)

/** Whether there is enough of everything, before anything is taken. */
export function checkStock(shop: Shop, wanted: { goods_id: number; quantity: number }[]) {
  const left = new Map<number, number>()
  const take = (id: number, quantity: number) => {
    const goods = goodsOf(shop, id)
    if (stockroom(shop).gone.includes(goods)) refuse(`${goods.GoodsName}已经删除`)
    for (const [content, count] of goods.contents ?? []) take(content, count * quantity)
    if (!goods.isKcjs) return
    left.set(id, (left.get(id) ?? goods.StockNum) - quantity)
    if (left.get(id)! < 0) refuse(`${goods.GoodsName}库存不足`)
  }
  for (const line of wanted) take(Number(line.goods_id), Number(line.quantity))
}

/** Goods of suppliers come and go by their bills alone. */
export function mustBeOwn({ GoodsName, Ishare }: Goods) {
  if (Ishare) refuse(`${GoodsName}是供应商的商品，只能由供应商补货或回货`)
}

export function ownGoods(shop: Shop, id: number) {
  const goods = countedGoods(shop, id)
  mustBeOwn(goods)
  return goods
}

type Quantities = { goods_id: number; quantity: number; price?: number }[]

/** Goods that came, or were taken for the shop's own use; all of them or none. */
export function deliver(deed: Deed, lines: Quantities, memo = '') {
  if (lines.some(({ quantity }) => !(quantity > 0))) refuse('商品数量不正确')
  const all = lines.map(line => ({ ...line, goods: ownGoods(deed.shop, line.goods_id) }))
  for (const { goods, quantity, price } of all) {
    move(deed, goods, moves.delivered, quantity, { memo, price })
    const { istbxsjg } = classes(deed.shop).find(({ Id }) => Id === goods.classId) ?? {}
    if (istbxsjg && price !== undefined) goods.XPrice = price
  }
}
export function takeOut(deed: Deed, lines: Quantities, memo = '') {
  if (lines.some(({ quantity }) => !(quantity > 0))) refuse('商品数量不正确')
  const all = lines.map(line => ({ ...line, goods: ownGoods(deed.shop, line.goods_id) }))
  checkStock(deed.shop, lines)
  for (const { goods, quantity } of all) move(deed, goods, moves.takenOut, -quantity, { memo })
}

/** Books what was found on the shelves: so many more than the books had, or so many less. */
export const correctStock = (deed: Deed, id: number, more: number, memo: string) =>
  move(deed, goodsOf(deed.shop, id), more > 0 ? moves.countedMore : moves.countedLess, more, { memo })

/** Goods that go from one shop to another, at this price; `to` knows them by an id of its own. */
export function transferGoods(
  deed: Deed,
  [from, id]: [Shop, number],
  [to, there]: [Shop, number],
  quantity: number,
  price: number
) {
  move({ ...deed, shop: from }, goodsOf(from, id), moves.transferred, -quantity, { other: to.id, price })
  move({ ...deed, shop: to }, goodsOf(to, there), moves.transferred, quantity, { other: from.id, price })
}

/** Goods that a shop has bought in the mall, or has there on shared terms, at this price. */
export const bookIn = (deed: Deed, id: number, quantity: number, price: number, from: Shop) =>
  move(deed, countedGoods(deed.shop, id), moves.bought, quantity, { other: from.id, price })

/** What a supplier brings into the shop, or takes back; it costs so much when it is sold. */
export const moveConsigned = (deed: Deed, id: number, quantity: number, price: number, supplier: Shop) =>
  move(deed, countedGoods(deed.shop, id), quantity > 0 ? moves.replenished : moves.takenBack, quantity, {
    other: supplier.id,
    price
  })

/** What one package holds, with the numbers for `quantity` of them. */
export const contentsOf = (shop: Shop, id: number, quantity = 1) =>
  (goodsOf(shop, id).contents ?? []).map(([content, count]) => {
    const { GoodsName, Price, MeasureUnit, Ishare, ShareMoney } = goodsOf(shop, content)
    return {
      GoodsName,
      GoodsPrice: Price,
      MeasureUnit,
      TotalMoney: Price * count,
      GoodsNum: count,
      quantity: count * quantity,
      Ishare,
      ShareMoney
    }
  })
