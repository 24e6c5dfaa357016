import type {
  BillLine,
  ConsumptionBill,
  GoodsMove,
  PaymentRecord,
  PickupRecord,
  Reopening,
  TableChange
} from '../../contract'
import { minutesLater, now, timeText } from './clock'
import { company, kept, type Shop } from './company'
import { cents, chargedMinutes, durationText, roomFee, type Span } from './fees'
import { contentsOf, goodsOf } from './goods'
import { memberOf } from './members'
import { house, type Room, type Rule } from './rooms'
import { refuse, type Visit } from './visit'

/** The one ledger of bills: the board, the room's bill, the checkout, receipts and reports all read it. */

export interface Segment extends Span {
  room: Room
  rule: Rule
  /** A table change may drop what was charged before. */
  dropped?: boolean
}

export interface Pause extends Span {
  id: number
  until: Date
  rule: Rule
  by: number
  resumedBy?: number
  /** 0 running, 1 resumed, 2 void, 3 ended by itself. */
  state: 0 | 1 | 2 | 3
}

export interface Line extends Omit<BillLine, 'bill_id' | 'orderdate' | 'total' | 'baohangood'> {
  at: Date
}

/** What settled a bill. */
export interface Settlement {
  at: Date
  by: number
  /** 0 paid, 1 free, 2 hung, 3 written off. */
  kind: 0 | 1 | 2 | 3
  /** The whole before discounts, merged bills included. */
  total: number
  /** Member prices on goods, room and service. */
  memberDiscount: number
  couponDiscount: number
  activityDiscount: number
  pointsDiscount: number
  manualDiscount: number
  points: number
  memo: string
  log_no: string
}

export interface Bill {
  Id: number
  billcode: string
  /** 0 for a sale without a room. */
  roomid: number
  /** 0 in use, 1 checked out, 2 cancelled, 4 hung, 5 written off, 9 merged, 10 free. */
  state: 0 | 1 | 2 | 4 | 5 | 9 | 10
  opened: Date
  peoples: number
  opuser: number
  memo: string
  memberId: number
  clientname: string
  segments: Segment[]
  pauses: Pause[]
  /** While a checkout is open the clock stands. */
  holds: Span[]
  /** When the clock stops or stopped for good. */
  stop?: { at: Date; automatic: boolean }
  lines: Line[]
  payments: PaymentRecord[]
  moves: GoodsMove[]
  changes: TableChange[]
  reopenings: Reopening[]
  pickups: PickupRecord[]
  fromBooking: boolean
  mergedInto?: number
  settled?: Settlement
}

interface Ledger {
  bills: Bill[]
  lastId: number
}
export const ledger = kept((): Ledger => ({ bills: [], lastId: 0 }))

export const staffName = (id: number) => company.staff.find(staff => staff.Id === Number(id))?.MasterName ?? ''
export const roomOf = (shop: Shop, id: number) =>
  house(shop).rooms.find(room => room.Id === Number(id)) ?? refuse('桌台不存在')
export const ruleOf = (shop: Shop, id: number) =>
  house(shop).rules.find(rule => rule.Id === Number(id)) ?? refuse('计费规则不存在')

export const billById = (shop: Shop, id: number) =>
  ledger(shop).bills.find(bill => bill.Id === Number(id)) ?? refuse('账单不存在')
export const openBillOf = (shop: Shop, roomId: number) =>
  ledger(shop).bills.find(bill => bill.state === 0 && bill.roomid === Number(roomId))
/** The open bill of this number: every operation on a bill begins here. */
export function openBill(shop: Shop, id: number) {
  const bill = billById(shop, id)
  return bill.state === 0 ? bill : refuse('账单已结账或已取消，请刷新桌台')
}
export const mergedBills = (shop: Shop, bill: Bill) => ledger(shop).bills.filter(other => other.mergedInto === bill.Id)

export function newBill(shop: Shop, given: Partial<Bill> & Pick<Bill, 'roomid' | 'opuser'>): Bill {
  const book = ledger(shop)
  const opened = given.opened ?? now()
  const Id = ++book.lastId
  const bill: Bill = {
    Id,
    billcode: `XF${timeText(opened).replace(/\D/g, '').slice(2, 12)}${String(Id).padStart(4, '0')}`,
    state: 0,
    opened,
    peoples: 1,
    memo: '',
    memberId: 0,
    clientname: '',
    segments: [],
    pauses: [],
    holds: [],
    lines: [],
    payments: [],
    moves: [],
    changes: [],
    reopenings: [],
    pickups: [],
    fromBooking: false,
    ...given
  }
  book.bills.push(bill)
  return bill
}

/** The room that the bill sits in now, with its rule. */
export const seat = (bill: Bill): Segment | undefined => bill.segments.at(-1)
export const runningPause = (bill: Bill) => bill.pauses.find(pause => pause.state === 0)
export const runningHold = (bill: Bill) => bill.holds.find(hold => !hold.to || hold.to > now())

/** Up to when the bill is charged: a pre-checkout, a merge and a checkout end the time. */
function chargedUntil(bill: Bill, at: Date) {
  const ends = [at, bill.stop?.at, bill.settled?.at].filter(end => end !== undefined)
  return new Date(Math.min(...ends.map(end => end.getTime())))
}

export function minutesOf(bill: Bill, segment: Segment, at = now()) {
  const stops: Span[] = [
    ...bill.pauses.filter(pause => pause.state !== 2).map(({ from, to, until }) => ({ from, to: to ?? until })),
    ...bill.holds
  ]
  return chargedMinutes(segment, chargedUntil(bill, at), stops)
}

const counts = (line: Line) => (line.state <= 1 ? line.quantity : 0)
export const lineTotal = (line: Line) => cents(line.price * line.quantity)

/** What a bill comes to before discounts, its merged bills left out. */
export function amounts(bill: Bill, at = now()) {
  const charged = bill.segments.filter(segment => !segment.dropped)
  return {
    phraseMoney: cents(bill.lines.reduce((sum, line) => sum + line.price * counts(line), 0)),
    roomMoney: cents(charged.reduce((sum, segment) => sum + roomFee(segment.rule, minutesOf(bill, segment, at)), 0)),
    serviceMoney: cents((seat(bill)?.rule.service ?? 0) * bill.peoples)
  }
}
export const plainTotal = (bill: Bill, at = now()) => {
  const { phraseMoney, roomMoney, serviceMoney } = amounts(bill, at)
  return cents(phraseMoney + roomMoney + serviceMoney)
}

/** What is missing to the least consumption of one bill. */
export function lacking(bill: Bill) {
  const { phraseMoney, roomMoney, serviceMoney } = amounts(bill)
  const rule = seat(bill)?.rule
  if (!rule?.minimum) return 0
  const lacks = rule.minimum - phraseMoney
  return cents(Math.max(0, rule.minimumWithTime ? lacks - roomMoney - serviceMoney : lacks))
}

/** The whole that a checkout has to settle: the bill, its merged bills and their least consumption. */
export function payable(shop: Shop, bill: Bill) {
  const all = [bill, ...mergedBills(shop, bill)]
  return cents(all.reduce((total, each) => total + plainTotal(each) + lacking(each), 0))
}

export function consumptionBill(shop: Shop, bill: Bill): ConsumptionBill {
  const place = seat(bill)
  const money = amounts(bill)
  const member = bill.memberId ? memberOf(shop, bill.memberId) : undefined
  const pause = runningPause(bill)
  const minutes = bill.segments.reduce((sum, segment) => sum + minutesOf(bill, segment), 0)
  const { password: _password, coupons: _coupons, Id: _id, PassDate: _date, ...card } = member ?? ({} as never)
  return {
    Id: bill.Id,
    billcode: bill.billcode,
    roomid: bill.roomid,
    catename: place?.room.category.name ?? '',
    roomname: place?.room.name ?? '',
    state: bill.state,
    orderdate: timeText(bill.opened),
    peoples: bill.peoples,
    billingtype: place?.rule.Id ?? 0,
    billingrulename: place?.rule.Name ?? '',
    opuser: bill.opuser,
    MasterName: staffName(bill.opuser),
    StaffName: staffName(bill.opuser),
    memo: bill.memo,
    timespan: durationText(minutes),
    istime: 0,
    pauseTiming_Minutes: pause ? Math.max(1, Math.ceil((pause.until.getTime() - now().getTime()) / 60_000)) : 0,
    serviceTimes: place?.rule.service ? `${place.rule.service}元/人` : '',
    ...money,
    open_min_phrase: place?.rule.minimum ? 'True' : 'False',
    min_phrase_money: place?.rule.minimum ?? 0,
    zdxf: money.phraseMoney,
    rule_open_min_phrase: place?.rule.minimumWithTime ? 'True' : 'False',
    open_billing_discount: place?.rule.memberRates ? 'True' : 'False',
    vipcard: bill.memberId,
    memid: bill.memberId,
    isfree: bill.settled?.kind ?? 0,
    isfjz: bill.reopenings.length ? 1 : 0,
    isyujiezhang: bill.stop !== undefined,
    isyujiezhang_date: bill.stop?.automatic ?? false,
    yujiezhang_date: bill.stop ? timeText(bill.stop.at) : '',
    ...card
  }
}

export function billLine(shop: Shop, bill: Bill, { at, ...line }: Line): BillLine {
  return {
    ...line,
    bill_id: bill.Id,
    total: lineTotal({ at, ...line }),
    orderdate: timeText(at),
    baohangood: line.GoodsType === 9 ? JSON.stringify(contentsOf(shop, line.goods_id, line.quantity)) : '[]'
  }
}

/** A new line for goods of the shop; the price is the shop's own unless the goods are given away. */
export function lineOf(
  shop: Shop,
  id: number,
  given: {
    goods_id: number
    quantity: number
    gift?: boolean
    memo?: string
    labels?: string
    by: number
    side?: boolean
  }
): Line {
  const goods = goodsOf(shop, given.goods_id)
  return {
    id,
    goods_id: goods.Id,
    GoodsName: goods.GoodsName,
    MeasureUnit: goods.MeasureUnit,
    GoodsType: goods.GoodsType,
    price: given.gift ? 0 : goods.Price,
    sourceprice: goods.Price,
    quantity: given.quantity,
    state: 0,
    ispz: given.gift ? 1 : 0,
    isPeiping: given.side ? 1 : 0,
    IsDiscount: goods.IsDiscount,
    MemberZk: goods.MemberZk,
    IsGiftMoney: goods.IsGiftMoney,
    Ishare: goods.Ishare,
    ShareMoney: goods.ShareMoney,
    GoodsNum: 1,
    memo: given.memo || goods.GoodsName,
    Remark: given.memo ?? '',
    Labels: given.labels ?? '',
    opMasterName: staffName(given.by),
    deviceTypestr: '收银台',
    Checkoutgood: false,
    at: now()
  }
}

/** Tells every desk which rooms changed, each on its own. */
export function changed(visit: Pick<Visit, 'push'>, ...roomIds: number[]) {
  for (const id of new Set(roomIds)) if (id) visit.push('SendToGroupss', String(id))
}

/** Pays in or back before the checkout. */
export function prepay(bill: Bill, paytypeid: PaymentRecord['paytypeid'], paymoney: number, by: number, memo: string) {
  bill.payments.push({
    paytypeid,
    paytypename: payNames[paytypeid],
    paymoney,
    orderdate: timeText(now()),
    MasterName: staffName(by),
    memo,
    bill_id: bill.Id
  })
}
export const prepaidOf = (bill: Bill) =>
  bill.settled ? 0 : cents(bill.payments.reduce((sum, payment) => sum + payment.paymoney, 0))

export const payNames: Record<PaymentRecord['paytypeid'], string> = {
  0: '现金',
  1: 'POS刷卡',
  2: '微信',
  3: '支付宝',
  4: '团购券',
  5: '其它',
  6: '免单',
  7: '挂单',
  8: '会员金额',
  9: '优惠券',
  10: '会员赠送金额'
}

/** Starts or prolongs a pause. */
export function pauseBill(bill: Bill, minutes: number, by: number, id: number) {
  bill.pauses.push({ id, from: now(), until: minutesLater(now(), minutes), rule: seat(bill)!.rule, by, state: 0 })
}
