/*
 * Tests the mall's orders from purchase to payment, delivery, cancellation and return, by calling
 * the same functions for buyer, supplier and clock. `buy` places an order for the first shop, and
 * the tests then move it on with `workAtSuppliers` for the other side and `letTimePass` for a
 * later moment. Stock is read at the supplier, since placing an order takes goods off there and
 * ending it brings them back.
 */
import { beforeEach, expect, test } from 'vitest'
import { mallOrderState as states, type MallOrderLine } from '../../../contract'
import { minutesLater } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { purchaseLine } from '../history/mall'
import type { Deed } from '../visit'
import {
  askForPayment,
  bookOrderIn,
  cancelOrder,
  mallOrders,
  paidFor,
  payOpenCode,
  placeOrders,
  receiveOrder,
  type Order
} from './mall'
import { letTimePass, workAtSuppliers } from './mallCourse'
import { askForReturn, sendBack } from './mallReturns'
import { goodsWithCode } from './catalogue'
import { usualAddress } from './mallAddresses'
import { goodsOf, stockroom } from './stock'

let deed: Deed
// The tests change orders and stock that are kept per shop, so each one starts from a reset
// company. `at` is taken once, and later moments are counted from it.
beforeEach(() => {
  resetCompany()
  fillShops()
  deed = { shop: company.shops[0]!, operator: company.staff[0]!, at: new Date() }
})

function buy(name: string, buycount: number, more: Partial<MallOrderLine> = {}) {
  const [order] = placeOrders(deed, [purchaseLine(deed, name, buycount, more)], usualAddress(deed.shop))
  return order!
}
const stockOf = ({ seller, goods_id }: Order) => goodsOf(seller, goods_id).StockNum

test('an order that nobody pays gives its goods back, and its open code pays nothing any more', () => {
  const order = buy('智能插座', 5)
  // Placing the order has already taken five off the shelf, so this count is without them.
  const left = stockOf(order)
  askForPayment(deed, [order.Id], 'first')
  const late = minutesLater(deed.at, 28)
  expect(letTimePass(deed.shop, late)).toContain(order)
  expect([order.state, stockOf(order) - left]).toEqual([states.closed, 5])
  expect(payOpenCode({ ...deed, at: late })).toBeUndefined()
  // the page asks for the same a moment later
  expect(cancelOrder({ ...deed, at: late }, order.Id).state).toBe(states.closed)
  // `cancelOrder` returns a closed order as it is, before it gets to `endUnpaid`; otherwise the
  // goods would come back twice and this would be 10.
  expect(stockOf(order) - left).toBe(5)
})

test('the buyer cancels an order, but for its last second', () => {
  const [early, last] = [buy('智能插座', 1), buy('智能插座', 1)]
  cancelOrder({ ...deed, at: minutesLater(deed.at, 27) }, early.Id)
  // This leaves 900 ms to pay. Below 2000 ms `cancelOrder` counts the order as run out, so it ends
  // as closed and not as cancelled.
  cancelOrder({ ...deed, at: new Date(deed.at.getTime() + 28 * 60_000 - 900) }, last.Id)
  expect([early.state, last.state]).toEqual([states.cancelled, states.closed])
})

test('nothing is sold at a price of yesterday', () => {
  // The overrides are sent along as the price that the buyer saw; `placeOrders` compares them with
  // the current one and throws before any stock moves.
  expect(() => buy('明前龙井250g', 1, { discountprice: 268 })).toThrow('价格已变为241.2元')
  expect(() => buy('安吉白茶200g', 1, { Isyufu: 'true', yufuprice: 50 })).toThrow('预付金额已变为60元')
})

test('no code takes money for what was paid already, or goes back', () => {
  const [one, other] = [buy('智能插座', 1), buy('智能插座', 2)]
  askForPayment(deed, [one.Id, other.Id], 'first')
  askForPayment(deed, [one.Id], 'first')
  // The newest code is paid first, and that also drops the older code for both orders, because
  // `one` is in it. `other` therefore stays unpaid.
  expect(payOpenCode(deed)).toEqual([one])
  // this one asks for both
  expect(payOpenCode(deed)).toBeUndefined()
  expect([one.state, other.state]).toEqual([states.toShip, states.unpaid])

  const tea = buy('安吉白茶200g', 5, { Isyufu: 'true' })
  askForPayment(deed, [tea.Id], 'first')
  payOpenCode(deed)
  workAtSuppliers(deed)
  askForPayment(deed, [tea.Id], 'balance')
  askForReturn(deed, tea.Id, '', '')
  expect(payOpenCode(deed)).toBeUndefined()
  // Five at 60 prepaid each make 300; the balance was asked for but never paid.
  expect(paidFor(tea)).toBe(300)
})

test('what is bought and what stays the supplier’s lie apart on the shelf', () => {
  const { shop } = deed
  const bringHome = (Ishare: boolean) => {
    const order = buy('云仓茶点 共享铺货', 4, { Ishare })
    // A shared order has nothing to pay first and starts at `toShip`, so asking for a payment
    // would be refused.
    if (!Ishare) {
      askForPayment(deed, [order.Id], 'first')
      payOpenCode(deed)
    }
    workAtSuppliers(deed)
    receiveOrder(deed, order.Id)
    bookOrderIn(deed, order.Id)
    // The first booking moved the order on from `toStock`, so a second can't add the goods again.
    expect(() => bookOrderIn(deed, order.Id)).toThrow()
    return stockroom(shop).movements.at(-1)!
  }
  const own = goodsWithCode(shop, '6900000000015')!
  // Shared goods are booked at the supplier's share, 14 each, and bought ones at the price paid,
  // 22 each.
  expect(bringHome(true)).toMatchObject({ goods_id: own.Id, ManType: 29, quantity: 4, price: 14 })
  const bought = bringHome(false)
  expect(bought).toMatchObject({ quantity: 4, price: 22 })
  expect(goodsOf(shop, bought.goods_id)).toMatchObject({ GoodsName: '花生酥180g', Ishare: 0, StockNum: 4 })
})

test('a return ends with its refund, and its goods are back with the supplier', () => {
  const order = mallOrders(deed.shop).find(({ state, buyer }) => state === states.toReceive && buyer === deed.shop)!
  const left = stockOf(order)
  askForReturn(deed, order.Id, '质量问题', '')
  // This run approves the return; the one after `sendBack` takes the parcel in and refunds it.
  workAtSuppliers(deed)
  expect(order.back!.state).toBe(10)
  sendBack(deed, order.Id, { way: '2', name: '林晓', number: '13800000013' })
  // Goods on their way back are not in the supplier's stock yet.
  expect([order.state, stockOf(order)]).toEqual([states.returning, left])
  workAtSuppliers(deed)
  expect([order.back!.state, stockOf(order)]).toEqual([100, left + order.quantity])
  letTimePass(deed.shop, minutesLater(deed.at, 24 * 60))
  expect(order.state).toBe(states.returned)
})
