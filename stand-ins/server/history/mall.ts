/*
 * Replays what a tea house bought in the mall, each order up to the state it has now. `noteMall`
 * notes an entry for each row of `bought`; it places the order at the prices of its own moment and
 * then looks up the row's steps by name in `steps`. Buyer and seller act as two deeds of the same
 * time, so an order goes through its whole course at one moment. `setUpMallPrices` has to run
 * before the purchases, or its offers would not count for them.
 */
import { flatTimes, mallPayMinutes, noTimes, type MallOrderLine } from '../../../contract'
import {
  askForPayment,
  atSeller,
  bookOrderIn,
  cancelOrder,
  payOpenCode,
  pickUp,
  placeOrders,
  receiveOrder,
  ship
} from '../books/mall'
import { letTimePass } from '../books/mallCourse'
import { approveReturn, askForReturn, refuseReturn, sendBack, settlePartly, takeBack } from '../books/mallReturns'
import { usualAddress } from '../books/mallAddresses'
import { putInCart } from '../books/mallCart'
import { listings, offerNow } from '../books/mallListings'
import { saveMallActivity } from '../books/marketing'
import { dayText } from '../clock'
import type { Shop } from '../company'
import type { Deed } from '../visit'
import type { Diary } from './diary'

const hour = 60
const day = 24 * hour

/** What suppliers lower the prices of for some time. */
export function setUpMallPrices(deed: Deed) {
  // By the id of the supplier's shop: the name of the offer, its value and the goods it covers. A
  // shop with no entry here saves nothing.
  const offers: Record<number, [ActName: string, value: string, ids: number[]]> = {
    9: ['茶楼采购季', '9', [901, 913]],
    10: ['开窑价', '8.5', [1004]]
  }
  const [ActName, value, ids] = offers[deed.shop.id] ?? []
  if (!ActName) return
  // For shop 9 `ActInfo1` becomes '9' and `ActInfo3` '901,913', from the day of the deed on.
  saveMallActivity(deed, {
    ...flatTimes({ ...noTimes(), weekdays: [1, 2, 3, 4, 5, 6, 7] }),
    Id: 0,
    ActName,
    Role: '0',
    OverTime: 1,
    StartTime: dayText(deed.at),
    EndTime: '',
    Online: 1,
    Offline: 1,
    State: 0,
    Coups: '',
    ActType: 9,
    Sendway: 0,
    ActInfo1: value!,
    ActInfo2: '',
    ActInfo3: ids!.join(','),
    type: [],
    checkAll: true,
    isIndeterminate: false
  })
}

const parcel = (id: number) => ({ way: '1' as const, name: '顺丰快递', number: `SF1${id}` })

/** What becomes of an order: done by the buyer or by the supplier. */
const steps = {
  pay(buyer: Deed, _seller: Deed, id: number) {
    // Has to come first: `payOpenCode` is given no order and relies on the payment asked for here.
    askForPayment(buyer, [id], 'first')
    payOpenCode(buyer)
  },
  cancel: (buyer: Deed, _seller: Deed, id: number) => cancelOrder(buyer, id),
  ship: (_buyer: Deed, seller: Deed, id: number) => ship(seller, id, parcel(id)),
  pickUp: (_buyer: Deed, seller: Deed, id: number) => pickUp(seller, id),
  receive: (buyer: Deed, _seller: Deed, id: number) => receiveOrder(buyer, id),
  bookIn: (buyer: Deed, _seller: Deed, id: number) => bookOrderIn(buyer, id),
  settle: (_buyer: Deed, seller: Deed, id: number) => settlePartly(seller, id, 1),
  ask: (buyer: Deed, _seller: Deed, id: number) =>
    askForReturn(buyer, id, '规格与商品描述不符', '颜色和图片不一样，外盒没有打开'),
  refuse: (_buyer: Deed, seller: Deed, id: number) => refuseReturn(seller, id, '图片与实物一致，请补充照片'),
  approve: (_buyer: Deed, seller: Deed, id: number) => approveReturn(seller, id),
  sendBack: (buyer: Deed, _seller: Deed, id: number) => sendBack(buyer, id, parcel(id)),
  takeBack: (_buyer: Deed, seller: Deed, id: number) => takeBack(seller, id)
}
/**
 * Taken from the keys, so a misspelt step in `bought` does not compile.
 */
type Step = keyof typeof steps

const snacks = '云仓茶点 共享铺货'
const shared = { Ishare: true }
const prepaid = { Isyufu: 'true' as const }
/**
 * Stops before `bookIn`: the goods are received but not yet booked in.
 */
const arrived: Step[] = ['pay', 'ship', 'receive']
/**
 * Leads up to the request for a return; the rows add the answer and what follows it.
 */
const back: Step[] = ['pay', 'ship', 'ask']

/** Minutes ago, listing, number, what has happened since; then what was agreed, and which variant it was. */
type Bought = [ago: number, name: string, count: number, done: Step[], more?: Partial<MallOrderLine>, spec?: number]

/**
 * In every state that an order and its return may have, most of them at the supplier with the account `ware`. What was
 * booked in, the shelves knew before.
 */
const bought: Bought[] = [
  [30 * day, snacks, 12, ['ship', 'receive', 'bookIn'], shared],
  [21 * day, '安溪铁观音500g', 1, [...back, 'approve', 'sendBack']],
  [17 * day, '凤凰单丛250g', 3, [...back, 'approve', 'sendBack', 'takeBack']],
  [15 * day, '熟普七子饼357g', 1, ['pay', 'pickUp']],
  [13 * day, '高山乌龙300g', 4, ['pay', 'ship', 'settle']],
  [11 * day, snacks, 6, ['ship', 'receive', 'bookIn'], shared],
  [9 * day, '茉莉花茶250g', 2, ['cancel']],
  [8 * day, '罐装红茶系列 茶楼装', 1, []],
  [5 * day, '茶楼麻将机 包安装', 1, arrived, prepaid],
  [4 * day, '口粮茶 大袋实惠装', 3, arrived, {}, 1],
  [3 * day, '玻璃公道杯300ml', 6, [...back, 'refuse']],
  [2 * day, '江南绿茶系列 茶楼装', 2, ['pay', 'ship'], {}, 2],
  [26 * hour, '武夷大红袍250g', 4, back],
  [22 * hour, '煮茶三件 可单选', 1, [...back, 'approve']],
  [20 * hour, '黄山毛峰250g', 5, [...back, 'approve', 'sendBack']],
  [5 * hour, '智能插座', 10, [...back, 'approve', 'sendBack', 'takeBack']],
  [3 * hour, '饼茶收藏系列 茶楼装', 2, ['pay']],
  [1 * hour, '安吉白茶200g', 5, ['pay'], prepaid],
  [9, '白瓷盖碗150ml', 8, []],
  [4, '正山小种250g', 4, [], prepaid]
]

/** A line of a purchase, at the prices of that day. */
export function purchaseLine(
  { shop, at }: Deed,
  name: string,
  buycount: number,
  more: Partial<MallOrderLine> = {},
  spec = 0
): MallOrderLine {
  const listing = listed(shop, name)
  // Variants count from 0, so a `spec` of 1 is the second one.
  const offer = listing.offers[spec]!
  const { Price, ActivityPrice } = offerNow(listing, offer, at)
  // `more` is spread last so that what was agreed wins: with `shared`, `Ishare` ends as true
  // although false stands before it.
  return {
    discountprice: ActivityPrice,
    buycount,
    shopprice: Price,
    gid: listing.Id,
    SName: offer.name,
    SGoodsId: offer.goods_id,
    Isyufu: 'false',
    yufuprice: listing.Yufumoney ?? 0,
    Ishare: false,
    ShareMoney: offer.ShareMoney ?? 0,
    ...more
  }
}

/**
 * Only a listing in state 1 will do; a name without one makes the entry fail when it runs.
 */
const listed = (shop: Shop, name: string) =>
  listings(shop).find(({ GoodsName, State }) => GoodsName === name && State === 1)!

/** What a tea house has bought in the mall, and a cart with goods of two suppliers. */
export function noteMall({ note, shop }: Diary, at: Date, by: number) {
  for (const [ago, name, count, done, more, spec] of bought) {
    note(at, -ago, by, deed => {
      const [order] = placeOrders(deed, [purchaseLine(deed, name, count, more, spec)], usualAddress(shop))
      for (const step of done) steps[step](deed, atSeller(order!, deed.at), order!.Id)
    })
    // Runs once the time for payment is over, paid or not. A younger order gets no such entry, as
    // it would lie after `at`.
    if (ago > mallPayMinutes) note(at, mallPayMinutes - ago, by, deed => void letTimePass(shop, deed.at))
  }
  const wanted: [name: string, count: number, spec?: number][] = [
    ['明前龙井250g', 2],
    ['白瓷盖碗150ml', 6],
    ['安吉白茶200g', 1],
    [snacks, 10, 1]
  ]
  // These entries share one moment, so the goods enter the cart in the order of `wanted`.
  for (const [name, count, spec = 0] of wanted)
    note(at, 0, by, deed => {
      const { Id, offers } = listed(shop, name)
      putInCart(deed, Id, offers[spec]!.goods_id, count)
    })
}
