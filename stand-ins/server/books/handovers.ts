import {
  payType,
  payTypes,
  type HandoverFigures,
  type HandoverGoodsRow,
  type HandoverRecord,
  type PayTypeCode
} from '../../../contract'
import { timeText } from '../clock'
import { kept, nextId, type Shop } from '../company'
import { refuse, type Deed } from '../visit'
import { billsOf, counts, ledger, type Amounts, type Bill, type Payment } from './bills'
import { cardMoves } from './cards'
import { cashbook, type CashEntry } from './cashbook'
import { cents } from './fees'
import { goodsOf } from './stock'

/** What a shift came to: everything counts at its own time, whenever its bill was opened or settled. */
interface Statement {
  figures: HandoverFigures
  /** 门店收支 */
  entries: CashEntry[]
  /** Goods of the bills that were checked out in the shift, and of those still open at its end. */
  Yjgoods: HandoverGoodsRow[]
  Wjgoods: HandoverGoodsRow[]
}

export interface Handover extends Statement {
  Id: number
  from: Date
  to: Date
  /** Staff id. */
  by: number
  /** As it was typed and sent. */
  record: HandoverRecord
  /** Cash that was in the till when the shift began, and that stays in it. */
  oldLiucunMoney: number
  LiucunMoney: number
  /** 1 normal, 2 cancelled. */
  State: 1 | 2
  /** Why it was cancelled. */
  memo?: string
}

export const shifts = kept(() => ({
  /** The shift that runs; the first one began with the books. */
  running: { from: new Date(0), LiucunMoney: 0 },
  handovers: [] as Handover[],
  /** What each session has handed over. */
  handedOver: new Map<string, Handover>()
}))

const total = <Row>(rows: Row[], amount: (row: Row) => number | undefined) =>
  cents(rows.reduce((sum, row) => sum + (amount(row) || 0), 0))

type Figure = keyof HandoverFigures

/** What the demo has none of, and the payment types that nobody used. */
const none = {
  xj: 0,
  wx: 0,
  zfb: 0,
  pos: 0,
  qt: 0,
  hyje: 0,
  czxj: 0,
  czwx: 0,
  czzfb: 0,
  czpos: 0,
  salegoodje: 0
}

/** The sums of the payment types, under the figures that count them. */
function byType(kind: 'takings' | 'recharges', of: (code: PayTypeCode) => number) {
  const sums: Partial<Record<Figure, number>> = {}
  for (const { code } of payTypes) {
    const figure = payType(code)[kind]
    if (figure) sums[figure] = cents((sums[figure] ?? 0) + of(code))
  }
  return sums
}

/** What was written down after a time; all books are in the order of their time. */
const since = <Entry extends { at: Date }>(from: Date, entries: Entry[]) =>
  entries.slice(entries.findLastIndex(({ at }) => at <= from) + 1)

/** What the shift that runs has come to. */
export function figures(shop: Shop): HandoverFigures {
  const { from } = shifts(shop).running
  const { payments, closings, refunds } = ledger(shop)
  const taken = since(from, payments)
  const paid = (code: PayTypeCode, why?: Payment['why']) =>
    total(taken, payment => (payment.type === code && (!why || payment.why === why) ? payment.money : 0))
  const takings = byType('takings', code => paid(code))
  const { hyje = 0, ...money } = takings
  const onCards = since(from, cardMoves(shop)).filter(move => move.shop === shop)
  const recharges = total(onCards, ({ paid }) => total(Object.values(paid), part => part))
  const closed = since(from, closings)
  const sum = (
    of:
      | keyof Amounts
      | 'discount'
      | 'discountroom'
      | 'discountservice'
      | 'points'
      | 'coupon'
      | 'activity'
      | 'manual'
      | 'sharemoney'
  ) => total(closed, ({ settlement, sign }) => sign * settlement[of])
  const returned = since(from, refunds)
  const entries = since(from, cashbook(shop))
  const entered = (kind: 0 | 1) => total(entries, ({ CType, Money }) => (CType === kind ? Money : 0))
  const back = total(returned, ({ money }) => money)
  return {
    ...none,
    ...takings,
    yye: total(Object.values(money), part => part),
    yckje: hyje,
    // what was paid out of cards again is taken off
    ...byType('recharges', code => total(onCards, ({ paid }) => paid[code])),
    hyczsr: recharges,
    vipczsr: recharges,
    mdje: paid(6),
    gdje: paid(7, 'checkout'),
    xzje: total(taken, ({ why, type, money }) => (why === 'writeoff' && type !== 7 ? money : 0)),
    phraseMoney: sum('phraseMoney'),
    roomMoney: sum('roomMoney'),
    serviceMoney: sum('serviceMoney'),
    spyh: sum('discount'),
    discount: sum('discount'),
    fhyh: sum('discountroom'),
    discountroom: sum('discountroom'),
    fwyh: sum('discountservice'),
    discountservice: sum('discountservice'),
    jfdx: sum('points'),
    djq: sum('coupon'),
    discountdjq: sum('coupon'),
    hdyh: sum('activity'),
    discountactivity: sum('activity'),
    sdyh: sum('manual'),
    yhMoney: sum('manual'),
    sharemoney: sum('sharemoney'),
    mdsr: entered(1),
    mdzc: entered(0),
    thk: back,
    tkje: back,
    thje: total(returned, ({ Backway, money }) => (Backway === '会员余额' ? money : 0))
  }
}

/** What was ordered on these bills, by class of goods, at the prices that were charged. */
function goodsRows(shop: Shop, bills: Bill[]): HandoverGoodsRow[] {
  const classes = new Map<string, HandoverGoodsRow & { children: HandoverGoodsRow[] }>()
  for (const line of bills.flatMap(bill => bill.lines).filter(counts)) {
    const { ClassName } = goodsOf(shop, line.goods_id)
    const none = { Name: ClassName, quantity: 0, discounttotal: 0 }
    const sum = classes.get(ClassName) ?? { ...none, id: ClassName, children: [] }
    classes.set(ClassName, sum)
    let goods = sum.children.find(row => row.id === line.goods_id)
    if (!goods) sum.children.push((goods = { ...none, id: line.goods_id, Name: line.GoodsName }))
    for (const row of [sum, goods]) {
      row.quantity += line.quantity
      row.discounttotal = cents(row.discounttotal + (line.discountprice ?? line.price) * line.quantity)
    }
  }
  return [...classes.values()]
}

/** The shift that runs, as it stands now. */
export function statement(shop: Shop): Statement {
  const { from } = shifts(shop).running
  const closings = since(from, ledger(shop).closings)
  const undone = new Set(closings.filter(({ sign }) => sign < 0).map(({ settlement }) => settlement))
  const closed = closings.filter(({ sign, settlement }) => sign > 0 && !undone.has(settlement))
  const open = billsOf(shop).filter(({ state }) => state === 0 || state === 9)
  return {
    figures: figures(shop),
    entries: since(from, cashbook(shop)),
    Yjgoods: goodsRows(
      shop,
      closed.map(({ bill }) => bill)
    ),
    Wjgoods: goodsRows(shop, open)
  }
}

/** Begins the first shift of a shop. */
export function beginShifts({ shop, at }: Deed, LiucunMoney: number) {
  shifts(shop).running = { from: at, LiucunMoney }
}

/** Closes the shift and begins the next one. Asked again by the same session, it tells what it has done. */
export function handOver(deed: Deed, record: HandoverRecord, session = '') {
  const { shop, at, operator } = deed
  const book = shifts(shop)
  const before = book.handedOver.get(session)
  if (before) return before
  if (!record.JBName) refuse('请选择接班员工')
  const { from, LiucunMoney: oldLiucunMoney } = book.running
  if (record.StartTime !== timeText(from)) refuse('本班已由其他员工交班，请刷新交班数据')
  const LiucunMoney = cents(Number(record.LiucunMoney) || 0)
  const handover: Handover = {
    Id: nextId(),
    from,
    to: at,
    by: operator.Id,
    record,
    oldLiucunMoney,
    LiucunMoney,
    State: 1,
    ...statement(shop)
  }
  book.handovers.push(handover)
  if (session) book.handedOver.set(session, handover)
  book.running = { from: at, LiucunMoney }
  return handover
}

/** Takes the newest handover back: its shift goes on as if nobody had closed it. */
export function cancelHandover({ shop }: Deed, id: number, memo: string) {
  const book = shifts(shop)
  const handover = book.handovers.find(({ Id }) => Id === Number(id)) ?? refuse('交班记录不存在，请刷新')
  if (handover.State === 2) refuse('该交班记录已经取消')
  if (handover !== book.handovers.findLast(({ State }) => State === 1)) refuse('只能取消最近一次交班')
  Object.assign(handover, { State: 2, memo })
  book.running = { from: handover.from, LiucunMoney: handover.oldLiucunMoney }
  for (const [session, each] of book.handedOver) if (each === handover) book.handedOver.delete(session)
}
