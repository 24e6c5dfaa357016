/*
 * Takes goods from one shop to another by way of a transfer bill. `sendGoods` writes the bill
 * under way; the receiving side then accepts or rejects it, and a rejected one can be changed and
 * sent again, or cancelled by the sender. Stock moves in `receiveGoods` alone, so rejecting and
 * cancelling have nothing to put back. Who may act is judged by the shops the operator belongs to,
 * except in `changeTransfer`, which goes by the shop of the deed.
 */
import type { GoodsToSave, StockOutRow } from '../../../contract'
import { company, keptTogether, nextId, type Shop, type Staff } from '../company'
import { refuse, type Deed } from '../visit'
import { goodsWithCode, saveClass, saveGoods } from './catalogue'
import { classes } from './goods'
import { checkStock, goodsOf, mustBeOwn, transferGoods } from './stock'

/** Goods that one shop sends to another. The stock of both moves when they arrive. */

/** As bills travel. */
const transferStates = { underWay: 0, cancelled: 1, rejected: 2, received: 3 } as const

export interface Transfer {
  Id: number
  BillCode: string
  from: Shop
  to: Shop
  state: (typeof transferStates)[keyof typeof transferStates]
  by: Staff
  at: Date
  Remark: string
  /**
   * `goods_id` is the number in the sending shop; the receiving shop has its own for the same
   * goods.
   */
  lines: { goods_id: number; quantity: number; XPrice: number; Price: number }[]
}

/** Of all shops, oldest first. */
export const transfers = keptTogether((): Transfer[] => [])

interface TransferGiven {
  to: number
  by: number
  Remark: string
  lines: Pick<StockOutRow, 'Id' | 'quantity' | 'XPrice' | 'Price'>[]
}

export const transferOf = (shop: Shop, id: number) =>
  transfers(shop).find(({ Id }) => Id === id) ?? refuse('调拨单不存在')

/** What a bill says, once nothing speaks against it. */
function checked({ shop }: Deed, { to, by, Remark, lines }: TransferGiven) {
  const target = company.shops.find(({ id, warehouse }) => id === to && !warehouse && id !== shop.id)
  if (!target) refuse('请选择调入仓库')
  const staff = company.staff.find(({ Id }) => Id === by) ?? refuse('请选择操作员')
  if (!lines.length) refuse('请添加调入商品')
  const all = lines.map(({ Id, quantity, XPrice, Price }) => ({
    goods_id: Id,
    quantity: Number(quantity),
    XPrice: Number(XPrice),
    Price: Number(Price)
  }))
  // Written as a negation so that NaN is refused too: "abc" becomes NaN, and `NaN <= 0` would let
  // it through.
  if (all.some(({ quantity }) => !(quantity > 0))) refuse('商品数量不正确')
  for (const { goods_id } of all) mustBeOwn(goodsOf(shop, goods_id))
  checkStock(shop, all)
  return { to: target, by: staff, Remark, lines: all }
}

export function sendGoods(deed: Deed, given: TransferGiven) {
  const Id = nextId()
  const transfer: Transfer = {
    Id,
    BillCode: `DB${Id}`,
    from: deed.shop,
    state: transferStates.underWay,
    at: deed.at,
    ...checked(deed, given)
  }
  // Reached once `checked` has passed; a refusal uses up an id but leaves no bill behind.
  transfers(deed.shop).push(transfer)
  return transfer
}

/** What was sent back goes out once more, as it is now. */
export function changeTransfer(deed: Deed, id: number, given: TransferGiven) {
  const transfer = transferOf(deed.shop, id)
  if (transfer.from !== deed.shop) refuse('只能修改本店的调拨单')
  if (transfer.state !== transferStates.rejected) refuse('只能修改已驳回的调拨单')
  // `checked` runs before anything is assigned, so a refusal leaves the bill rejected and
  // unchanged. Its code, sender and first date stay.
  return Object.assign(transfer, checked(deed, given), { state: transferStates.underWay })
}

/** The barcode as a shop has it for these goods: what belongs to a supplier is kept apart from its own. */
export function codeIn(shop: Shop, GoodsID: string, isShared: boolean) {
  const known = goodsWithCode(shop, GoodsID)
  // If the shop has "123" as shared goods and its own are wanted, the result is "123B"; the other
  // way round it is "123S". An unknown code, or one of the same kind, stays as it is.
  return known && !!known.Ishare !== isShared ? `${GoodsID}${isShared ? 'S' : 'B'}` : GoodsID
}

/** The same goods in another shop. One that never had them gets them with their class, and without a stock. */
export function goodsIn(deed: Deed, to: Shop, id: number, instead: Partial<GoodsToSave> = {}) {
  const goods = goodsOf(deed.shop, id)
  const { GoodsID, GoodsName, ClassName, MeasureUnit, Price, XPrice, bjKc, GoodsType, isKcjs } = goods
  const own = goodsWithCode(to, instead.GoodsID ?? GoodsID)
  // Goods already there are used as they stand: their name, class and prices are not overwritten.
  if (own) return own.Id
  const there = { ...deed, shop: to }
  const classThere = () => classes(to).find(each => each.ClassName === ClassName)
  // Id 0 has the class saved as a new one. It is looked up again below, because its id in the
  // other shop differs from the one here.
  if (!classThere()) saveClass(to, { ...classes(deed.shop).find(({ Id }) => Id === goods.classId)!, Id: 0, d3: 0 })
  const basics = { GoodsID, GoodsName, MeasureUnit, Price, XPrice, bjKc, GoodsType, isKcjs: !!isKcjs }
  return saveGoods(there, { ...basics, ...instead, GoodsClass: classThere()!.Id }, '').Id
}

const onItsWay = ({ shop }: Deed, id: number, ...states: Transfer['state'][]) => {
  const transfer = transferOf(shop, id)
  const { underWay, cancelled, received } = transferStates
  if (states.includes(transfer.state)) return transfer
  // Rejected has no entry here and gets its wording from the fallback below.
  const told = { [underWay]: '正在调拨', [cancelled]: '已经取消', [received]: '已经调入' } as Record<number, string>
  return refuse(`调拨单${told[transfer.state] ?? '已经驳回'}`)
}
const isStaffOf = ({ operator }: Deed, shop: Shop) => operator.shops.includes(shop.id)

export function receiveGoods(deed: Deed, id: number) {
  const transfer = onItsWay(deed, id, transferStates.underWay)
  const { from, to, lines } = transfer
  if (!isStaffOf(deed, to)) refuse('只有调入的店铺可以确认')
  // Checked again, since the sender may have sold some of it after the bill was written.
  checkStock(from, lines)
  const there = lines.map(({ goods_id }) => {
    const GoodsID = codeIn(to, goodsOf(from, goods_id).GoodsID, false)
    // `goodsIn` reads the goods from the deed's shop, so that is set to the sender, whichever shop
    // the receiver is acting in.
    return goodsIn({ ...deed, shop: from }, to, goods_id, { GoodsID })
  })
  for (const [index, { goods_id, quantity, XPrice }] of lines.entries())
    transferGoods(deed, [from, goods_id], [to, there[index]!], quantity, XPrice)
  // Set last: if a step above throws, the bill is still under way.
  transfer.state = transferStates.received
  return transfer
}

export function rejectGoods(deed: Deed, id: number) {
  const transfer = onItsWay(deed, id, transferStates.underWay)
  if (!isStaffOf(deed, transfer.to)) refuse('只有调入的店铺可以驳回')
  transfer.state = transferStates.rejected
  return transfer
}

export function cancelTransfer(deed: Deed, id: number) {
  // A rejected bill may be cancelled as well, which ends it instead of sending it again.
  const transfer = onItsWay(deed, id, transferStates.underWay, transferStates.rejected)
  if (!isStaffOf(deed, transfer.from)) refuse('只有调出的店铺可以取消')
  transfer.state = transferStates.cancelled
  return transfer
}
