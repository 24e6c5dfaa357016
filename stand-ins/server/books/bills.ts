import type { BillLine, GoodsMove, PayTypeCode, PickupRecord, Reopening, TableChange } from '../../../contract'
import { timeText } from '../clock'
import { kept, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { cents, chargedMinutes, roomFee, serviceFee, serviceMinutes, type Span } from './fees'
import { memberOf } from './members'
import { within, type Stretch } from './periods'
import { fullName, type Room } from './rooms'
import type { Rule } from './rules'
import { total } from './sums'

/** The one ledger of bills: the board, the room's bill, the checkout, receipts and reports all read it. */

interface Segment extends Span {
  room: Room
  rule: Rule
  /** A table change may drop what was charged before. */
  dropped?: boolean
}

interface Pause extends Span {
  id: number
  until: Date
  rule: Rule
  by: number
  resumedBy?: number
  /** 0 running, 1 resumed, 2 void, 3 ended by itself. */
  state: 0 | 1 | 2 | 3
}

/** While a checkout is open at a desk the clock stands; that desk alone lets it go on. */
interface Hold extends Span {
  to: Date
  desk: string
}

export interface Line extends Omit<BillLine, 'bill_id' | 'orderdate' | 'total' | 'baohangood' | 'opMasterName'> {
  at: Date
  /** Staff id: who took the order. */
  by: number
  /** What the checkout charged for one unit, and what one had cost the shop by then. */
  discountprice?: number
  cost?: number
  /** The line whose goods this one takes back. */
  returns?: number
}

/** Money that was paid on a bill, or paid back when it is below 0. Written by `payments.ts` alone. */
export interface Payment {
  readonly type: PayTypeCode
  readonly money: number
  readonly at: Date
  /** Staff name. */
  readonly by: string
  readonly memo: string
  readonly bill: Bill
  readonly why: 'prepaid' | 'checkout' | 'writeoff'
  /** Taken back as a whole, like what takes it back: it counts at its time, and the bill shows it no more. */
  readonly isVoid: boolean
}

/** Goods of a supplier that a bill has sold. */
export interface ConsignedPiece {
  /** The line that holds them. */
  line: number
  /** Id of the supplier's warehouse. */
  supplier: number
  goods_id: number
  GoodsName: string
  quantity: number
  /** What the supplier gets for each. */
  ShareMoney: number
}

/** Money that was given back for returned goods. */
export interface Refund {
  Backbillcode: string
  at: Date
  /** Staff name. */
  by: string
  bill: Bill
  line: Line
  quantity: number
  money: number
  Backway: string
  memo: string
}

interface Amounts {
  /** Goods. */
  phraseMoney: number
  roomMoney: number
  serviceMoney: number
}

export type BuyPayType = '全款' | '定金'

/** How a bill was closed: its amounts and discounts as they were then. */
export interface Settlement extends Amounts {
  at: Date
  /** Staff id. */
  by: number
  /** 0 paid, 1 free, 2 hung, 3 hung and written off since. */
  kind: 0 | 1 | 2 | 3
  /** What the bill lacked to its least consumption. */
  lacking: number
  /** Member prices on goods, room and service. */
  discount: number
  discountroom: number
  discountservice: number
  coupon: number
  activity: number
  points: number
  manual: number
  /** What of it belonged to suppliers who left their goods here. */
  consigned: readonly ConsignedPiece[]
  couponId: number
  memo: string
  log_no: string
  /** A sale at the counter is paid in full or begins with a down payment, which leaves this much to pay. */
  buypaytype?: BuyPayType
  rest: number
  writtenOff?: { at: Date; by: number; money: number }
  /** What was there then; once the bill is re-opened all of it may change. */
  charged: {
    lines: readonly Line[]
    /** With what was prepaid. */
    payments: readonly Payment[]
    /** Who paid, 0 for none; and where the guests sat at last. */
    memberId: number
    room?: Room
    peoples: number
    minutes: number
  }
}

/** A checkout in the shop's day, or what was paid later of a hung one; -1 where that was undone. */
export interface Closing {
  at: Date
  bill: Bill
  settlement: Settlement
  sign: 1 | -1
}

export interface Bill {
  Id: number
  billcode: string
  /** 0 for a sale without a room. */
  roomid: number
  /** 0 in use, 1 checked out, 2 cancelled, 9 merged into a bill in use; `settled.kind` tells how it was paid. */
  state: 0 | 1 | 2 | 9
  opened: Date
  peoples: number
  opuser: number
  memo: string
  memberId: number
  clientname: string
  segments: Segment[]
  pauses: Pause[]
  holds: Hold[]
  /** When the clock stops or stopped for good. */
  stop?: { at: Date; automatic: boolean }
  lines: Line[]
  readonly payments: readonly Payment[]
  moves: GoodsMove[]
  changes: TableChange[]
  reopenings: Reopening[]
  pickups: PickupRecord[]
  fromBooking: boolean
  /** Its guests use the shared machine of the table where they first sat. */
  usesDevice?: boolean
  /** Sold at the counter: unless a member pays, each activity starts from the list price there. */
  atCounter?: boolean
  /** The bill that pays for this one, and those that this one pays for. */
  mergedInto?: Bill
  merged: Bill[]
  settled?: Settlement
  cancelled?: { at: Date; by: number }
}

/** Bills up to this number were given it by hand: people and journeys know them. */
export const lastChosenId = 100

interface Ledger {
  bills: Map<number, Bill>
  lastId: number
  /** In the order of their time, whatever became of their bill. */
  payments: Payment[]
  closings: Closing[]
  writeOffs: Closing[]
  refunds: Refund[]
}
export const ledger = kept((): Ledger => ({
  bills: new Map(),
  lastId: lastChosenId,
  payments: [],
  closings: [],
  writeOffs: [],
  refunds: []
}))
export const billsOf = (shop: Shop) => [...ledger(shop).bills.values()]

export const billById = (shop: Shop, id: number) => ledger(shop).bills.get(Number(id)) ?? refuse('账单不存在')
/** The bill that is in use in a room. */
export function openBillOf(shop: Shop, roomId: number) {
  const id = Number(roomId)
  for (const bill of ledger(shop).bills.values()) if (bill.state === 0 && bill.roomid === id) return bill
}
/** The open bill of this number: every operation on a bill begins here. */
export function openBill(shop: Shop, id: number) {
  const bill = billById(shop, id)
  return bill.state === 0 ? bill : refuse('账单已结账或已取消，请刷新桌台')
}

/** A changed rule holds for bills that are still open; what is settled keeps its sums. */
export function followRule(shop: Shop, rule: Rule) {
  for (const { state, segments } of billsOf(shop))
    if (state === 0 || state === 9) for (const segment of segments) if (segment.rule.Id === rule.Id) segment.rule = rule
}

export function newBill({ shop, at }: Deed, given: Partial<Bill> & Pick<Bill, 'roomid' | 'opuser'>): Bill {
  const book = ledger(shop)
  const opened = given.opened ?? at
  const Id = given.Id ?? ++book.lastId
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
    merged: [],
    ...given
  }
  book.bills.set(Id, bill)
  return bill
}

/**
 * What counts in a stretch. A re-opened bill leaves its day, as it leaves the lists of bills, and counts on the one on which
 * it is settled again.
 */
export const closingsIn = (book: readonly Closing[], stretch: Stretch) =>
  within(book, stretch).filter(({ bill, settlement }) => stretch.keepsUndone || bill.settled === settlement)

/** The room that the bill sits in now, with its rule. */
export const seat = (bill: Bill): Segment | undefined => bill.segments.at(-1)
export const runningPause = (bill: Bill) => bill.pauses.find(pause => pause.state === 0)
export const runningHold = (bill: Bill, at: Date) => bill.holds.find(hold => hold.to > at)

/** Up to when the bill is charged: a pre-checkout, a checkout and a cancelling end the time. */
function chargedUntil({ stop, settled, cancelled }: Bill, at: Date) {
  const ends = [at, stop?.at, settled?.at, cancelled?.at].filter(end => end !== undefined)
  return new Date(Math.min(...ends.map(end => end.getTime())))
}

/** What the time at one table comes to. */
export function chargeOf(bill: Bill, segment: Segment, at: Date) {
  const { rule, dropped } = segment
  const stops: Span[] = [
    ...bill.pauses.filter(pause => pause.state !== 2).map(({ from, to, until }) => ({ from, to: to ?? until })),
    ...bill.holds
  ]
  const minutes = chargedMinutes(segment, chargedUntil(bill, at), stops)
  return {
    minutes: minutes.length,
    serviceMinutes: serviceMinutes(rule, minutes),
    roomMoney: dropped ? 0 : roomFee(rule, minutes, segment !== bill.segments[0]),
    serviceMoney: dropped ? 0 : serviceFee(rule, minutes)
  }
}

/** Ordered and neither cancelled nor returned. */
export const counts = (line: Line) => line.state <= 1

/** What a bill comes to before discounts, its merged bills left out; once it is settled, what it came to. */
export function amounts(bill: Bill, at: Date): Amounts {
  if (bill.settled) return bill.settled
  const times = bill.segments.map(segment => chargeOf(bill, segment, at))
  const goods = bill.lines.filter(counts)
  return {
    phraseMoney: total(goods, line => line.price * line.quantity),
    roomMoney: total(times, ({ roomMoney }) => roomMoney),
    serviceMoney: total(times, ({ serviceMoney }) => serviceMoney)
  }
}
export function plainTotal(bill: Bill, at: Date) {
  const { phraseMoney, roomMoney, serviceMoney } = amounts(bill, at)
  return cents(phraseMoney + roomMoney + serviceMoney)
}

/** What is missing to the least consumption of one bill. */
export function lacking(bill: Bill, at: Date) {
  if (bill.settled) return bill.settled.lacking
  const { phraseMoney, roomMoney, serviceMoney } = amounts(bill, at)
  const place = seat(bill)
  if (!place?.room.open_min_phrase) return 0
  const lacks = Number(place.room.min_phrase_money) - phraseMoney
  return cents(Math.max(0, place.rule.open_min_phrase ? lacks - roomMoney - serviceMoney : lacks))
}

/** What the log says of a bill. */
export function aboutBill(shop: Shop, bill: Bill) {
  const place = seat(bill)
  const member = memberOf(shop, bill.memberId)
  return {
    BillCode: bill.billcode,
    RoomName: place ? fullName(place.room) : '',
    Mem: member?.CardName ?? '',
    Telphone: member?.Mobile ?? '',
    CardID: member?.CardID ?? ''
  }
}
