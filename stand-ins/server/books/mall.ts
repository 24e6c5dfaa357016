import {
  mallOrderState as states,
  mallPayMinutes,
  type MallOrderLine,
  type MallOrderState,
  type MallReturnState,
  type SendWay
} from '../../../contract'
import { minutesLater } from '../clock'
import { kept, keptTogether, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { cents } from './fees'
import { dropFromCart } from './mallCart'
import { offerNow, offerOf, onSale, type Listing } from './mallListings'
import { bookIn, bringBack, checkStock, goodsOf, sellGoods } from './stock'
import { total } from './sums'
import { atSupplier } from './supplierBills'
import { codeIn, goodsIn } from './transfers'

/** What tea houses buy of suppliers. Only the functions here move an order, whoever asks: buyer, supplier or clock. */

export interface Parcel {
  way: SendWay
  /** Courier and number of the parcel, or name and telephone of whoever brings it. */
  name: string
  number: string
}

export interface Return {
  state: MallReturnState
  asked: Date
  decided?: Date
  reason: string
  memo: string
  refusal: string
  parcel?: Parcel
  /** Where the order stands again when nothing comes of it. */
  before: MallOrderState
}

interface Receiver {
  address: string
  address_xq: string
  tel: string
  name: string
}

export interface Order {
  readonly Id: number
  readonly billcode: string
  readonly buyer: Shop
  readonly seller: Shop
  readonly placed: Date
  readonly listing: Listing
  /** What it was called and looked like when it was bought. */
  readonly title: string
  readonly cover: Listing['CoverImage']
  readonly goods_id: number
  /** Of the variant. */
  readonly name: string
  /** Of one unit: without activities, and as it was bought. */
  readonly price: number
  readonly paidPrice: number
  readonly quantity: number
  readonly total: number
  /** What had to be paid before it was shipped; the rest follows where it was prepaid. */
  readonly first: number
  readonly isPrepaid: boolean
  /** What the supplier gets for each unit that is sold; none: it was bought. */
  readonly ShareMoney?: number
  to: Receiver
  memo: string
  state: MallOrderState
  paid?: Date
  /** The rest of a prepaid order, once it is paid. */
  balance: number
  parcel?: Parcel
  back?: Return
  /** Its return was withdrawn, and can't be asked for again. */
  isKept?: boolean
  /** The buyer has deleted it. */
  isDeleted?: boolean
}

/** Of all shops, oldest first. */
export const mallOrders = keptTogether((): Order[] => [])

export const purchasesOf = (shop: Shop) =>
  mallOrders(shop).filter(({ buyer, isDeleted }) => buyer === shop && !isDeleted)
export const salesOf = (shop: Shop) => mallOrders(shop).filter(({ seller }) => seller === shop)

const orderOf = ({ shop }: Deed, id: number, side: 'buyer' | 'seller') =>
  mallOrders(shop).find(order => order.Id === Number(id) && order[side] === shop) ?? refuse('订单不存在')

/** The order of one of both sides, which must be in one of these states. */
export function standing(deed: Deed, id: number, side: 'buyer' | 'seller', ...allowed: MallOrderState[]) {
  const order = orderOf(deed, id, side)
  return allowed.includes(order.state) ? order : refuse('订单状态已变化，请刷新')
}

/** The supplier's own side of a deed: its keeper takes goods off the shelves, and puts them back. */
export const atSeller = ({ seller }: Pick<Order, 'seller'>, at: Date) => atSupplier(seller.id, at)

/** One order for each line. What was sent along as a price must be what it costs now. */
export function placeOrders(deed: Deed, lines: MallOrderLine[], to: Receiver): Order[] {
  const { shop: buyer, at } = deed
  if (!lines.length) refuse('请选择商品')
  if (!to.address || !to.address_xq || !to.name || !to.tel) refuse('收货地址不能为空，请添加收获地址！')
  const wanted = lines.map(line => {
    const listing = onSale(line.gid)
    const offer = offerOf(listing, line.SGoodsId)
    const now = offerNow(listing, offer, at)
    const quantity = Number(line.buycount)
    if (!Number.isInteger(quantity) || quantity < 1) refuse('商品数量不正确')
    if (Number(line.discountprice) !== now.ActivityPrice)
      refuse(`${offer.name}的价格已变为${now.ActivityPrice}元，请刷新后再下单`)
    if (line.Ishare && offer.ShareMoney === undefined) refuse(`${offer.name}不能共享`)
    const isPrepaid = line.Isyufu === 'true'
    if (isPrepaid && listing.Yufumoney === undefined) refuse(`${listing.GoodsName}不支持预付`)
    if (isPrepaid && Number(line.yufuprice) !== listing.Yufumoney)
      refuse(`${listing.GoodsName}的预付金额已变为${listing.Yufumoney}元，请刷新后再下单`)
    const total = cents(now.ActivityPrice * quantity)
    const prepaid = cents(listing.Yufumoney! * quantity)
    return {
      seller: listing.shop,
      listing,
      title: listing.GoodsName,
      cover: listing.CoverImage,
      goods_id: offer.goods_id,
      name: offer.name,
      price: now.Price,
      paidPrice: now.ActivityPrice,
      quantity,
      total,
      first: line.Ishare ? 0 : isPrepaid ? Math.min(prepaid, total) : total,
      isPrepaid: isPrepaid && prepaid < total,
      ShareMoney: line.Ishare ? offer.ShareMoney : undefined,
      memo: line.memo?.trim() ?? ''
    }
  })
  const [{ seller }] = wanted as [(typeof wanted)[number]]
  if (wanted.some(each => each.seller !== seller)) refuse('请选择同一店铺商品！')
  checkStock(seller, wanted)
  const placed = wanted.map((line): Order => {
    const Id = nextId()
    const isDue = line.first > 0
    return {
      ...line,
      Id,
      billcode: `SC${Id}`,
      buyer,
      placed: at,
      to: { address: to.address, address_xq: to.address_xq, tel: to.tel, name: to.name },
      state: isDue ? states.unpaid : states.toShip,
      paid: isDue ? undefined : at,
      balance: 0
    }
  })
  for (const order of placed) {
    sellGoods(atSeller(order, at), order.goods_id, order.quantity, 0)
    dropFromCart(buyer, order.listing, order.goods_id)
  }
  mallOrders(buyer).push(...placed)
  return placed
}

/** When an unpaid order ends by itself. */
export const payableUntil = ({ placed }: Order) => minutesLater(placed, mallPayMinutes)

/** The codes that a shop was shown and can still pay, the newest last. */
const codes = kept(() => [] as { orders: Order[]; kind: 'first' | 'balance' }[])

/** An order was paid, has ended or goes back: nobody pays for it with a code of before. */
export function closeCodes(order: Order) {
  const own = codes(order.buyer)
  own.splice(0, own.length, ...own.filter(({ orders }) => !orders.includes(order)))
}

/** An unpaid order ends: its goods go back on the supplier's shelves. */
export function endUnpaid(order: Order, at: Date, state: MallOrderState) {
  order.state = state
  closeCodes(order)
  bringBack(atSeller(order, at), order.goods_id, order.quantity, 0, 'cancelled')
}

const restOf = ({ total, first, isPrepaid, balance }: Order) => (isPrepaid && !balance ? cents(total - first) : 0)
const isOver = ({ state }: Order) =>
  (
    [
      states.unpaid,
      states.returning,
      states.returned,
      states.cancelled,
      states.closed,
      states.partlyReturned,
      states.backWithSeller
    ] as number[]
  ).includes(state)

/** What is to be paid for these orders, and the address that a wallet pays it at. */
export function askForPayment(deed: Deed, ids: number[], kind: 'first' | 'balance') {
  const orders = ids.map(id => orderOf(deed, id, 'buyer'))
  if (!orders.length) refuse('请选择订单')
  for (const order of orders) {
    if (kind === 'balance') {
      if (isOver(order) || !restOf(order)) refuse('该订单没有待付的尾款')
    } else if (order.state !== states.unpaid || payableUntil(order) <= deed.at) refuse('订单已支付或已关闭，请刷新')
  }
  const money = total(orders, order => (kind === 'balance' ? restOf(order) : order.first))
  codes(deed.shop).push({ orders, kind })
  return { money, address: `https://pay.shanlan.example/mall?no=${orders[0]!.billcode}&amount=${money}` }
}

/** The code that is open was paid; nothing when there is none. */
export function payOpenCode({ shop, at }: Deed) {
  const code = codes(shop).pop()
  for (const order of code?.orders ?? []) {
    closeCodes(order)
    if (code!.kind === 'balance') order.balance = restOf(order)
    else Object.assign(order, { state: states.toShip, paid: at })
  }
  return code?.orders
}

/** Refuses while nothing was paid for the order. */
export function checkPaid(deed: Deed, id: number) {
  if (!orderOf(deed, id, 'buyer').paid) refuse('还没有收到付款')
}

/** By either side. In the last second it is the time that ends it; what has ended already stays as it is. */
export function cancelOrder(deed: Deed, id: number) {
  const side = deed.shop.warehouse ? 'seller' : 'buyer'
  const order = orderOf(deed, id, side)
  if (order.state === states.cancelled || order.state === states.closed) return order
  if (order.state !== states.unpaid) refuse('订单已支付，不能取消')
  const isLate = payableUntil(order).getTime() - deed.at.getTime() < 2000
  endUnpaid(order, deed.at, side === 'seller' || isLate ? states.closed : states.cancelled)
  return order
}

/** The buyer's list forgets it; the supplier's doesn't. */
export function deleteOrder(deed: Deed, id: number) {
  const order = standing(deed, id, 'buyer', states.returned, states.cancelled, states.closed)
  order.isDeleted = true
  return order
}

export function parcelOf(parcel: Parcel): Parcel {
  const [name, number] = [parcel.name.trim(), parcel.number.trim()]
  return name && number ? { ...parcel, name, number } : refuse('请填写物流信息')
}

export function ship(deed: Deed, id: number, parcel: Parcel) {
  const order = standing(deed, id, 'seller', states.toShip)
  return Object.assign(order, { parcel: parcelOf(parcel), state: states.toReceive })
}

/** Who gets it, as long as it has not left. */
export function correctReceiver(deed: Deed, id: number, to: Receiver, memo: string) {
  const order = standing(deed, id, 'seller', states.unpaid, states.toShip)
  if (!to.address || !to.address_xq || !to.name || !to.tel) refuse('请填写完整的收货信息')
  return Object.assign(order, { to, memo })
}

/** The buyer fetched it at the warehouse. */
export function pickUp(deed: Deed, id: number) {
  const order = standing(deed, id, 'seller', states.toShip)
  return Object.assign(order, { state: states.pickedUp })
}

export function receiveOrder(deed: Deed, id: number) {
  const order = standing(deed, id, 'buyer', states.toReceive)
  return Object.assign(order, { state: states.toStock })
}

/**
 * Puts the goods on the buyer's shelves, with those of the same barcode. What belongs to the supplier until it is sold
 * is kept apart from what was bought.
 */
export function bookOrderIn(deed: Deed, id: number) {
  const order = standing(deed, id, 'buyer', states.toStock)
  const { buyer, seller, goods_id, quantity, ShareMoney } = order
  const isShared = ShareMoney !== undefined
  const { GoodsID } = goodsOf(seller, goods_id)
  const XPrice = ShareMoney ?? order.paidPrice
  const there = goodsIn({ ...deed, shop: seller }, buyer, goods_id, {
    GoodsID: codeIn(buyer, GoodsID, isShared),
    // on the shelf a package is one piece
    GoodsType: 1,
    isKcjs: true,
    XPrice
  })
  const consigned = { supplier: seller.id, goods_id }
  if (isShared) Object.assign(goodsOf(buyer, there), { Ishare: 1, ShareMoney, consigned })
  bookIn(deed, there, quantity, XPrice, seller)
  return Object.assign(order, { state: states.done })
}

/** All that the shop has paid for an order. */
export const paidFor = ({ paid, first, balance }: Order) => (paid ? cents(first + balance) : 0)

/** How many orders of a shop wait for somebody. */
export const waitingOrders = (shop: Shop) =>
  [states.toShip, states.toReceive, states.toStock, states.returning].map(orderstate => ({
    orderstate,
    counts: purchasesOf(shop).filter(({ state }) => state === orderstate).length
  }))
