/*
 * Carries mall orders through their life for both sides: placing, paying, shipping, receiving and
 * returning. Most moves are built by step, which checks the right, lets the book change the order
 * and then tells the buying shop's desks. The lists of both sides share listed and differ only in
 * the function that fetches the orders. What leaves here as an order is shaped by record.
 */
import { mallReturnState, type MallOrder, type MallOrdersEndpoints, type MallOrdersQuery } from '../../../contract'
import {
  askForPayment,
  bookOrderIn,
  cancelOrder,
  checkPaid,
  correctReceiver,
  deleteOrder,
  mallOrders,
  paidFor,
  placeOrders,
  purchasesOf,
  receiveOrder,
  salesOf,
  ship,
  type Order
} from '../books/mall'
import { approveReturn, askForReturn, refuseReturn, sendBack, takeBack, withdrawReturn } from '../books/mallReturns'
import { daysOf, liesIn } from '../books/periods'
import { timeText } from '../clock'
import type { Shop } from '../company'
import { needs } from '../rights'
import { desksOf } from '../sessions'
import { done, refuse, type Visit } from '../visit'
import { flag } from './mall'
import { pageOf } from './paging'
import type { Answers } from './types'

/**
 * A moment that has not come yet, such as the payment of an unpaid order, shows as empty text.
 */
const timeOrNone = (at?: Date) => (at ? timeText(at) : '')

/**
 * Flattens an order for the pages. ShopName is the buyer and ShopName2 the seller. orderamount is
 * the whole sum, realMoney its first payment and weikuan the balance. The title and cover are read
 * from the order itself, not from the listing.
 */
const record = (order: Order): MallOrder => ({
  Id: order.Id,
  billcode: order.billcode,
  addtime: timeText(order.placed),
  paytime: timeOrNone(order.paid),
  orderstate: order.state,
  orderreturnstate: order.back?.state ?? null,
  shopid: order.seller.id,
  waregoodsid: order.listing.Id,
  WareGoodsName: order.title,
  goodsname: order.name,
  CoverImage: order.cover,
  discountprice: order.paidPrice,
  price: order.price,
  discount: 0,
  productamount: order.quantity,
  orderamount: order.total,
  realMoney: order.first,
  isyufu: flag(order.isPrepaid),
  Ishare: order.ShareMoney !== undefined,
  weikuan: order.balance,
  memo: order.memo,
  ShopName: order.buyer.name,
  ShopName2: order.seller.name,
  address: order.to.address,
  address_xq: order.to.address_xq,
  consignee: order.to.name,
  mobile: order.to.tel,
  shipconame: order.parcel?.name ?? '',
  shipsn: order.parcel?.number ?? ''
})

function listed(shop: Shop, ordersOf: (shop: Shop) => Order[], ask: MallOrdersQuery) {
  // An empty orderstate lets all states through, and an empty billcode matches every order; a part
  // of the code is enough.
  const { orderstate, sdt, edt, billcode } = ask
  const days = daysOf(shop, { dt: sdt, ed: edt })
  // The reversal works in place, but on the array the filters made, so the book keeps its order.
  const found = ordersOf(shop)
    .filter(({ state }) => !orderstate || state === Number(orderstate))
    .filter(({ placed }) => liesIn(placed, days))
    .filter(order => order.billcode.includes(billcode.trim()))
    .reverse()
  // Paging comes before record, so only the rows of the page are converted, while total is taken
  // from the paging result.
  const { rows, total } = pageOf(found, ask)
  return done({ rows: rows.map(record), total })
}

/** Whatever moves an order, the desks of the buying shop hear of it. */
export function tellBuyers(orders: Order[]) {
  // The Set gives each buying shop one message: three orders from the same shop lead to one push.
  for (const buyer of new Set(orders.map(({ buyer }) => buyer))) desksOf(buyer).push('UpUnhandledorderList', '')
}

/** A step of one of both sides. */
const step =
  <Ask, Result>(move: (visit: Visit, ask: Ask) => Order, result: Result) =>
  (ask: Ask, visit: Visit) => {
    // The order matters: rights, then the move, then the message. If the move throws, no desk is
    // told of a change that did not happen. The move must return the order even when it deletes
    // it, because the buyer is read from it.
    tellBuyers([move(needs(visit, '库存'), ask)])
    return done(result)
  }

/**
 * Shared by the three payment requests. kind chooses between the first payment and the balance;
 * ids may be numbers or text, so '7,9' split by the caller becomes 7 and 9.
 */
const paid = (visit: Visit, ids: (number | string)[], kind: 'first' | 'balance') => {
  const { address, money } = askForPayment(needs(visit, '库存'), ids.map(Number), kind)
  // The sum travels as text in message, beside the fields that done gives for the address.
  return { ...done(address), message: String(money) }
}

export const mallOrdersAnswers: Answers<MallOrdersEndpoints> = {
  'WareOrder/StockOrder2': ({ ordergoodslist, address, address_xq, tel, name }, visit) => {
    const placed = placeOrders(needs(visit, '库存'), ordergoodslist, { address, address_xq, tel, name })
    // One request can yield several orders, so the desks are told here once for the whole batch
    // instead of through step.
    tellBuyers(placed)
    // Orders that already have a paid time are left out: of three placed with one paid, two come
    // back.
    return done(placed.filter(order => !order.paid).map(record))
  },
  'Tea/ScanningCodemall': ({ ids }, visit) => paid(visit, [ids], 'first'),
  'Tea/ScanningCodemallWeikuan': ({ ids }, visit) => paid(visit, [ids], 'balance'),
  'Tea/ScanningCodemallList': ({ ids }, visit) => paid(visit, ids.split(','), 'first'),
  'WareOrder/PayOrder': ({ oid }, visit) => done(checkPaid(needs(visit, '库存'), oid)),

  'WareOrder/orderList': (ask, visit) => listed(needs(visit, '库存').shop, purchasesOf, ask),
  'WareOrder/CancelOrder2': step((visit, { Id }) => cancelOrder(visit, Id), null),
  'WareOrder/DelOrder': step((visit, { Id }) => deleteOrder(visit, Id), null),
  'WareOrder/CompleteOrder': step((visit, { id }) => receiveOrder(visit, id), null),
  'WareOrder/StockinOrder': step((visit, { id }) => bookOrderIn(visit, id), null),

  'WareOrder/ReturnAudit': step((visit, { Id, reason, memo }) => askForReturn(visit, Id, reason, memo), null),
  'WareOrder/GetReturnAudit': ({ id }, visit) => {
    const { shop } = needs(visit, '库存')
    // Buyer and seller may both read the return. For another shop the order counts as not found.
    const order = mallOrders(shop).find(({ Id, buyer, seller }) => Id === Number(id) && [buyer, seller].includes(shop))
    const { back } = order ?? refuse('订单不存在')
    // Tells an order without a return from one that does not exist. The test of order is there for
    // the type, as a missing one was refused above.
    if (!order || !back) return refuse('该订单没有售后申请')
    // Until a decision is made, AuditTime repeats the time of asking. ShipSN2 carries the buyer's
    // reason, not a parcel number; reason holds the refusal text, and only in the refused state.
    return done({
      oid: order.Id,
      AddTime: timeText(back.asked),
      AuditTime: timeText(back.decided ?? back.asked),
      ShopName: order.buyer.name,
      ReturnCount: order.quantity,
      ReturnMoney: paidFor(order),
      ShipSN2: back.reason,
      ReturnExp: back.memo,
      ReturnReason: back.refusal,
      reason: back.state === mallReturnState.refused ? back.refusal : '',
      sendway: back.parcel?.way ?? ('' as const),
      ShipName: back.parcel?.name ?? '',
      ShipSN: back.parcel?.number ?? ''
    })
  },
  'WareOrder/Jihui': step(
    (visit, { Id, sendway, ShipName, ShipSN }) => sendBack(visit, Id, { way: sendway, name: ShipName, number: ShipSN }),
    null
  ),
  'WareOrder/CancelOrder3': step((visit, { Id }) => withdrawReturn(visit, Id), null),

  'WareOrder/Ck_orderList': (ask, visit) => listed(needs(visit, '库存').shop, salesOf, ask),
  'WareOrder/SendOrderProduct': step(
    (visit, { oid, id, ShipName, ShipSN }) => ship(visit, oid, { way: id, name: ShipName, number: ShipSN }),
    '发货成功'
  ),
  'WareOrder/UpdateOrderInfo': step(
    (visit, { id, address, address_xq, mobile, consignee, memo }) =>
      correctReceiver(visit, id, { address, address_xq, tel: mobile, name: consignee }, memo),
    '修改成功'
  ),
  'WareOrder/ReturnOrderProductYes': step((visit, { Id }) => approveReturn(visit, Id), null),
  'WareOrder/CancelReturn': step((visit, { Id, reason }) => refuseReturn(visit, Id, reason), null),
  'WareOrder/OverReturn': step((visit, { Id }) => takeBack(visit, Id), null)
}
