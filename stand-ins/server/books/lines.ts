/*
 * Changes the lines of a bill and carries each change on to what depends on it: stock, cards,
 * refunds and the log. While a bill is open, goods are ordered as new lines, and a gift,
 * cancellation or move splits its quantity off an existing line. A return needs a settled bill and
 * leaves the old line as it was, adding a negative line and a refund entry; later returns of that
 * line are measured against those entries. Code after a call of `refuse` relies on it not coming
 * back, so the checks stand ahead of the changes.
 */
import { refundWays } from '../../../contract'
import { timeText } from '../clock'
import { nextId } from '../company'
import { refuse, type Deed } from '../visit'
import { aboutBill, counts, ledger, openBill, openBillOf, type Bill, type Line } from './bills'
import { refundToCard, takePointsBack } from './cards'
import { cents } from './fees'
import { pointsFor } from './levels'
import { log } from './log'
import { levelOf, memberOf } from './members'
import { receivedOn } from './received'
import { roomOf } from './rooms'
import { bringBack, checkStock, goodsOf, sellGoods } from './stock'

/** The goods on a bill: ordered, given away, cancelled, moved, and returned after the checkout. */

export interface Order {
  goods_id: number
  quantity: number
  gift?: boolean
  /**
   * Stands in for the goods' name in the line's `memo`; `Remark` takes it even when it is empty.
   */
  memo?: string
  labels?: string
  /** Staff id. */
  by: number
}

/** A new line for goods of the shop; the price is the shop's own unless the goods are given away. */
export function lineOf({ shop, at }: Deed, { goods_id, quantity, gift, memo = '', labels = '', by }: Order): Line {
  // Name, price and discount terms are copied onto the line, so a later change of the goods' price
  // leaves bills already written as they are.
  const goods = goodsOf(shop, goods_id)
  return {
    id: nextId(),
    goods_id: goods.Id,
    GoodsName: goods.GoodsName,
    MeasureUnit: goods.MeasureUnit,
    GoodsType: goods.GoodsType,
    price: gift ? 0 : goods.Price,
    sourceprice: goods.Price,
    quantity,
    state: 0,
    ispz: gift ? 1 : 0,
    isPeiping: 0,
    IsDiscount: goods.IsDiscount,
    MemberZk: goods.MemberZk,
    IsGiftMoney: goods.IsGiftMoney,
    Ishare: goods.Ishare,
    ShareMoney: goods.ShareMoney,
    GoodsNum: 1,
    memo: memo || goods.GoodsName,
    Remark: memo,
    Labels: labels,
    by,
    deviceTypestr: '收银台',
    Checkoutgood: false,
    at
  }
}

export function order(deed: Deed, billId: number, orders: Order[]) {
  if (!orders.length) refuse('请选择商品')
  if (orders.some(({ quantity }) => !(quantity >= 1) || !Number.isInteger(quantity))) refuse('商品数量不正确')
  const bill = openBill(deed.shop, billId)
  // The whole order is checked before its first goods are sold, so a refusal here leaves the bill
  // untouched.
  checkStock(deed.shop, orders)
  for (const wanted of orders) {
    sellGoods(deed, wanted.goods_id, wanted.quantity, bill.Id)
    bill.lines.push(lineOf(deed, wanted))
  }
  return bill
}

const lineOn = (bill: Bill, id: number) =>
  bill.lines.find(line => line.id === id && counts(line)) ?? refuse('商品已取消')

/** Parts so many off a line as a line of their own. */
function part(bill: Bill, line: Line, quantity: number, change: Partial<Line>): Line {
  // Taking 1 off a line of 3 leaves 2 there and returns a new line of 1; taking all 3 removes the
  // old line. The caller has to push the result, on this bill or another.
  line.quantity = cents(line.quantity - quantity)
  if (!line.quantity) bill.lines.splice(bill.lines.indexOf(line), 1)
  return { ...line, id: nextId(), quantity, ...change }
}

export function giveAway({ shop }: Deed, billId: number, lineId: number, quantity: number) {
  const bill = openBill(shop, billId)
  const line = lineOn(bill, lineId)
  if (!(quantity >= 1) || quantity > line.quantity) refuse('转赠数量不正确')
  // No stock moves here, because ordering has already taken the goods out. The copied
  // `sourceprice` still tells what they would have cost.
  bill.lines.push(part(bill, line, quantity, { price: 0, ispz: 1 }))
  return bill
}

export function cancelGoods(deed: Deed, billId: number, lineId: number, quantity: number) {
  const { shop } = deed
  const bill = openBill(shop, billId)
  const line = lineOn(bill, lineId)
  // Fractions are accepted here, unlike in an order. The negated comparison also turns away NaN,
  // which `quantity <= 0` would let through.
  if (!(quantity > 0) || quantity > line.quantity) refuse('取消的商品数量不能超过点单数量')
  bringBack(deed, line.goods_id, quantity, bill.Id, 'cancelled')
  bill.lines.push(part(bill, line, quantity, { state: 3 }))
  // `line` can still be read when `part` has taken it off the bill, and its price is unchanged.
  const { GoodsName, price, goods_id } = line
  log(deed, '取消消费商品', {
    ...aboutBill(shop, bill),
    Total: cents(price * quantity),
    Memo: `取消${GoodsName}${quantity}${line.MeasureUnit}`,
    OtherData: JSON.stringify({
      classname: goodsOf(shop, goods_id).ClassName,
      goodssname: GoodsName,
      qty: quantity,
      price
    })
  })
  return bill
}

/** Moves goods from one table's bill to another's. */
export function moveGoods(deed: Deed, fromRoom: number, lineId: number, quantity: number, toRoom: number) {
  const { shop, at, operator } = deed
  const from = openBillOf(shop, fromRoom) ?? refuse('桌台没有账单，请刷新桌台')
  const to = openBillOf(shop, toRoom) ?? refuse('目标桌台没有账单，请重新选择')
  const line = lineOn(from, lineId)
  if (!(quantity > 0) || quantity > line.quantity || from === to) refuse('转台商品数量不正确')
  to.lines.push(part(from, line, quantity, {}))
  const move = {
    orderdate: timeText(at),
    goodsname: line.GoodsName,
    qty: quantity,
    MasterName: operator.MasterName,
    sourceroom: roomOf(shop, fromRoom).name,
    destroom: roomOf(shop, toRoom).name
  }
  // Both bills hold the same object, so a change to it would show on both.
  from.moves.push(move)
  to.moves.push(move)
  log(deed, '商品转台', {
    ...aboutBill(shop, from),
    Memo: `${line.GoodsName}${quantity}${line.MeasureUnit}转到${move.destroom}`
  })
  return [from, to]
}

/** Takes goods back after the checkout, never more than is left of their line in goods or in money. */
export function returnGoods(
  deed: Deed,
  billId: number,
  lineId: number,
  { quantity, money, way, memo = '' }: { quantity: number; money: number; way: string; memo?: string }
) {
  const { shop, at, operator } = deed
  const bill = ledger(shop).bills.get(Number(billId))
  const line = bill?.lines.find(({ id }) => id === Number(lineId))
  if (!bill?.settled || [1, 2].includes(bill.settled.kind) || line?.state !== 1 || line.ispz)
    return refuse('商品不能退货')
  // Earlier refunds are found by the identity of the line object, so a settled line must not be
  // replaced by a copy.
  const before = ledger(shop).refunds.filter(refund => refund.line === line)
  const left = (whole: number, of: (refund: (typeof before)[number]) => number) =>
    cents(before.reduce((rest, refund) => rest - of(refund), whole))
  if (!(quantity > 0) || quantity > left(line.quantity, refund => refund.quantity))
    refuse('退货的商品数量不能超过点单数量')
  // Two at 50, discounted to 45, were charged 90; after a refund of 60 no more than 30 can follow.
  const charged = cents((line.discountprice ?? line.price) * line.quantity)
  if (!(money >= 0) || money > left(charged, refund => refund.money)) refuse('退货金额不能超过商品金额')
  // For a merged bill, the money received is looked up on the bill it went into.
  const received = receivedOn(shop, bill.mergedInto ?? bill)
  if (money > received) refuse(`这张账单实收${received}元，退货金额不能更多`)
  if (!refundWays.some(each => each === way)) refuse('请选择退货方式')
  const member = memberOf(shop, bill.memberId)
  if (way === '会员余额') refundToCard(deed, member ?? refuse('会员不存在'), money, bill.Id)
  // Points go back whichever way the money is returned. Rounding up makes 99.5 count as 100, which
  // at `0|100` takes 100 points instead of 99.
  if (member) takePointsBack(deed, member, pointsFor(levelOf(shop, member), Math.ceil(money)), bill.Id)

  const Backbillcode = `TH${timeText(at).replace(/\D/g, '')}${nextId()}`
  bringBack(deed, line.goods_id, quantity, bill.Id, 'returned')
  // The negative quantity lets the lines add up to what was kept: 3 and -1 make 2.
  bill.lines.push({ ...line, id: nextId(), at, quantity: -quantity, state: 2, returns: line.id })
  const by = operator.MasterName
  ledger(shop).refunds.push({ Backbillcode, at, by, bill, line, quantity, money, Backway: way, memo })
  // the log's page leaves out the number, which is always as long
  log(deed, '退货', { ...aboutBill(shop, bill), Total: money, Memo: `退货单号：${Backbillcode}；${memo}` })
  return bill
}
