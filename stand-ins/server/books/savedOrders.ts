import type { Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { aboutBill, billsOf, counts, newBill, openBill } from './bills'
import { lineOf, type Order } from './lines'
import { log } from './log'

/** Baskets that the counter has kept: bills without a room that nobody has paid. Their goods leave at the checkout. */
export const savedOrders = (shop: Shop) => billsOf(shop).filter(({ state, roomid }) => state === 0 && !roomid)

export function savedOrder(shop: Shop, id: number) {
  const bill = openBill(shop, id)
  return bill.roomid ? refuse('账单不是存单') : bill
}

/** Keeps a basket as a new order, or in the place of what the order `id` held. */
export function saveOrder(deed: Deed, orders: Order[], id = 0) {
  if (!orders.length) refuse('请选择商品')
  if (orders.some(({ quantity }) => !(quantity >= 1) || !Number.isInteger(quantity))) refuse('商品数量不正确')
  const known = id ? savedOrder(deed.shop, id) : undefined
  const lines = orders.map(order => lineOf(deed, order))
  if (known) return Object.assign(known, { lines })
  return newBill(deed, { roomid: 0, opuser: orders[0]!.by, lines, atCounter: true })
}

export function cancelOrder(deed: Deed, id: number) {
  const { shop, at, operator } = deed
  const bill = savedOrder(shop, id)
  for (const line of bill.lines.filter(counts)) line.state = 3
  Object.assign(bill, { state: 2, cancelled: { at, by: operator.Id } })
  log(deed, '取消桌台', { ...aboutBill(shop, bill), Memo: '取消存单' })
}
