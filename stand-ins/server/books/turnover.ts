import { FREE, HUNG, payType, shiftTypes, type BusinessFigures, type ReportAsk } from '../../../contract'
import { now } from '../clock'
import type { Shop } from '../company'
import { billsOf, closingsIn, ledger, type Bill, type Closing, type Payment, type Settlement } from './bills'
import { cardMoves, type CardMove } from './cards'
import { owedFor, soldPieces } from './consigned'
import { cents } from './fees'
import { periodsOf, within, type Stretch } from './periods'
import { total } from './sums'

/** What the shop's business came to: handovers, today's figures and all reports are these sums. */

const paidBy =
  (code: number) =>
  ({ charged }: Settlement) =>
    total(charged.payments, ({ type, money }) => (type === code ? money : 0))

/** What a checkout adds to the figures of the business. */
const figures = {
  // what is left to pay after a down payment is not earned yet
  spje: ({ phraseMoney, rest }) => cents(phraseMoney - rest),
  bjje: ({ roomMoney }) => roomMoney,
  fwje: ({ serviceMoney }) => serviceMoney,
  min_phrase_money: ({ lacking }) => lacking,
  spyh: ({ discount }) => discount,
  fhyh: ({ discountroom }) => discountroom,
  fwyh: ({ discountservice }) => discountservice,
  jfdx: ({ points }) => points,
  djq: ({ coupon }) => coupon,
  hdyh: ({ activity }) => activity,
  sdyh: ({ manual }) => manual,
  mdje: paidBy(FREE),
  gdje: paidBy(HUNG),
  // who buys over the counter is no guest
  xfrs: ({ charged }, { roomid }) => (roomid ? charged.peoples : 0),
  jzds: () => 1
} satisfies Record<string, (settlement: Settlement, bill: Bill) => number>

type Figure = keyof typeof figures
type Figures = Record<Figure, number>
const all = Object.keys(figures) as Figure[]
const figuresBy = (of: (figure: Figure) => number) =>
  Object.fromEntries(all.map(figure => [figure, of(figure)])) as Figures

export const discountsOf = (sums: Figures) =>
  cents(sums.spyh + sums.fhyh + sums.fwyh + sums.jfdx + sums.djq + sums.hdyh + sums.sdyh)
const turnoverOf = (sums: Figures) =>
  cents(sums.spje + sums.bjje + sums.fwje + sums.min_phrase_money - discountsOf(sums) - sums.mdje - sums.gdje)

/** A checkout with what it came to; the undoing of one takes as much off. */
export interface Sale extends Closing, Figures {
  /** Staff id: who took the money. */
  by: number
  /** 实际营业额 */
  turnover: number
}
function saleOf(closing: Closing): Sale {
  const { settlement, bill, sign } = closing
  const own = figuresBy(figure => sign * figures[figure](settlement, bill))
  return { ...closing, ...own, by: settlement.by, turnover: turnoverOf(own) }
}

export const sales = (shop: Shop, stretch: Stretch) => closingsIn(ledger(shop).closings, stretch).map(saleOf)

/** 销账: hung bills that were paid later. All else of them has counted with their checkout. */
const writeOffs = (shop: Shop, stretch: Stretch) =>
  closingsIn(ledger(shop).writeOffs, stretch).map((closing): Sale => {
    const { by, money } = closing.settlement.writtenOff!
    return { ...closing, ...figuresBy(() => 0), by, turnover: closing.sign * money }
  })

/** All that brought 实际营业额, for reports that tell whose it is. */
export const earned = (shop: Shop, stretch: Stretch) => [...sales(shop, stretch), ...writeOffs(shop, stretch)]

/** Money that settled a bill in one way. */
interface Taken {
  /** The way's name in the figures of a shift; ways with one name are counted together. */
  way: (typeof shiftTypes)[number]['takings']
  money: number
  /** How often. */
  count: number
}

function byWay(payments: readonly Payment[], sign = 1): Taken[] {
  return shiftTypes.flatMap(({ takings: way }) => {
    const money = total(payments, ({ type, money }) => (payType(type).takings === way ? money : 0))
    return money ? [{ way, money: sign * money, count: sign * Math.sign(money) }] : []
  })
}

/**
 * What bills were settled with. Money that was prepaid comes in with the checkout, as it does in the turnover: these sums
 * and those of `turnover()` are one.
 */
export function takings(shop: Shop, stretch: Stretch): Taken[] {
  const { closings, payments } = ledger(shop)
  const writtenOff = within(payments, stretch).filter(
    ({ why, isVoid }) => why === 'writeoff' && (stretch.keepsUndone || !isVoid)
  )
  return [
    ...closingsIn(closings, stretch).flatMap(({ settlement, sign }) => byWay(settlement.charged.payments, sign)),
    ...writtenOff.flatMap(payment => byWay([payment]))
  ]
}

/** Money that came in for a card. A recharge that is cancelled is taken off again, then, from whoever took it. */
export interface Recharged extends Pick<CardMove, 'at' | 'member' | 'paid'> {
  /** The recharge itself, where it is made and where it is cancelled. */
  made: CardMove
  /** Staff name. */
  by: string
  money: number
  bonus: number
  /** 1, or -1 for one that was cancelled. */
  count: number
}
const paidIn = ({ paid }: CardMove) => total(Object.values(paid), part => part)
const cardMovesOf = (shop: Shop, stretch: Stretch) =>
  within(cardMoves(shop), stretch).filter(move => move.shop === shop)

export function recharges(shop: Shop, stretch: Stretch): Recharged[] {
  return cardMovesOf(shop, stretch).flatMap(move => {
    const made = move.cancels ?? move
    // points that became balance are no recharge
    if (!made.recharge || made.points < 0) return []
    const { at, member, paid } = move
    const count = move.cancels ? -1 : 1
    return [{ made, at, member, paid, by: made.by, money: paidIn(move), bonus: count * made.recharge.bonus, count }]
  })
}

/** All figures of a stretch. */
export function turnover(shop: Shop, stretch: Stretch): BusinessFigures {
  const sold = sales(shop, stretch)
  const sums = figuresBy(figure => total(sold, sale => sale[figure]))
  const xzje = total(writeOffs(shop, stretch), ({ turnover }) => turnover)
  const yckje = total(takings(shop, stretch), ({ way, money }) => (way === 'hyje' ? money : 0))
  const paidOut = cardMovesOf(shop, stretch).filter(({ recharge, cancels }) => !recharge && !cancels)
  const returned = within(ledger(shop).refunds, stretch)
  return {
    ...sums,
    ysje: cents(sums.spje + sums.bjje + sums.fwje),
    xzje,
    yckje,
    realyyje: cents(turnoverOf(sums) + xzje - yckje),
    vipczsr: total(recharges(shop, stretch), ({ money }) => money),
    hyjetk: -total(paidOut, paidIn) || 0,
    sharemoney: owedFor(soldPieces(shop, stretch)),
    tkje: total(returned, ({ money }) => money),
    thje: total(returned, ({ Backway, money }) => (Backway === '会员余额' ? money : 0))
  }
}

/** The periods of a range in business days, from the day on which the shop's books begin. */
export function businessPeriods(shop: Shop, ask: ReportAsk) {
  const first = cardMoves(shop).find(move => move.shop === shop)?.at ?? now()
  const begin = Math.min(...billsOf(shop).map(({ opened }) => opened.getTime()), first.getTime())
  return periodsOf(shop, ask, new Date(begin))
}
