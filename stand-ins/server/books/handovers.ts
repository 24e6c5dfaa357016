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
import { billsOf, counts, ledger, type Line } from './bills'
import { cardMoves } from './cards'
import { cashbook, type CashEntry } from './cashbook'
import { cents } from './fees'
import { always, within, type Stretch } from './periods'
import { goodsOf } from './stock'
import { linesOf } from './soldGoods'
import { grouped, total } from './sums'
import { sales, turnover } from './turnover'

/** What a shift came to: everything counts at its own time, whenever its bill was opened or settled. */
interface Statement {
  figures: HandoverFigures
  /** 门店收支 */
  entries: CashEntry[]
  /**
   * Goods that checkouts brought to the shift, as in its sums, so that all shifts come to what was sold: of a re-opened bill
   * it has what changed. And those of the bills that are still open at its end.
   */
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

/** The shift that runs: all that was written down since the last one was handed over. */
function running(shop: Shop): Stretch {
  const { from } = shifts(shop).running
  return { from: new Date(from.getTime() + 1), to: always.to, keepsUndone: true }
}

/**
 * What a shift has come to. The ways of payment tell what came into the till, also where a bill is still open; that is no
 * turnover before its checkout.
 */
export function figures(shop: Shop, shift = running(shop)): HandoverFigures {
  const sums = turnover(shop, shift)
  const payments = within(ledger(shop).payments, shift)
  const onCards = within(cardMoves(shop), shift).filter(move => move.shop === shop)
  const takings = byType('takings', code => total(payments, ({ type, money }) => (type === code ? money : 0)))
  const recharges = cents(sums.vipczsr - sums.hyjetk)
  const entries = within(cashbook(shop), shift)
  const entered = (kind: 0 | 1) => total(entries, ({ CType, Money }) => (CType === kind ? Money : 0))
  const { mdje, gdje, xzje, spyh, fhyh, fwyh, jfdx, djq, hdyh, sdyh, sharemoney, tkje, thje } = sums
  return {
    ...none,
    ...takings,
    yye: sums.realyyje,
    yckje: sums.yckje,
    // what was paid out of cards again is taken off
    ...byType('recharges', code => total(onCards, ({ paid }) => paid[code])),
    hyczsr: recharges,
    vipczsr: recharges,
    mdje,
    gdje,
    xzje,
    phraseMoney: sums.spje,
    roomMoney: sums.bjje,
    serviceMoney: sums.fwje,
    spyh,
    discount: spyh,
    fhyh,
    discountroom: fhyh,
    fwyh,
    discountservice: fwyh,
    jfdx,
    djq,
    discountdjq: djq,
    hdyh,
    discountactivity: hdyh,
    sdyh,
    yhMoney: sdyh,
    sharemoney,
    mdsr: entered(1),
    mdzc: entered(0),
    thk: tkje,
    tkje,
    thje
  }
}

/** These goods by their class, at the prices that were charged. */
function goodsRows(shop: Shop, lines: Line[]): HandoverGoodsRow[] {
  const sumsOf = (own: Line[]) => ({
    quantity: total(own, ({ quantity }) => quantity),
    discounttotal: total(own, ({ discountprice, price, quantity }) => (discountprice ?? price) * quantity)
  })
  return grouped(lines, ({ goods_id }) => goodsOf(shop, goods_id).ClassName).flatMap(([Name, own]) => {
    const children = grouped(own, ({ goods_id }) => goods_id)
      .map(([id, own]) => ({ id, Name: own[0]!.GoodsName, ...sumsOf(own) }))
      // what was re-opened and charged again as it was has brought nothing
      .filter(({ quantity, discounttotal }) => quantity || discounttotal)
    return children.length ? [{ id: Name, Name, ...sumsOf(own), children }] : []
  })
}

/** The shift that runs, as it stands now. */
export function statement(shop: Shop): Statement {
  const shift = running(shop)
  const sold = linesOf(sales(shop, shift)).map(({ line }) => line)
  const inUse = billsOf(shop).filter(({ state }) => state === 0 || state === 9)
  const open = inUse.flatMap(({ lines }) => lines.filter(counts))
  return {
    figures: figures(shop, shift),
    entries: within(cashbook(shop), shift),
    Yjgoods: goodsRows(shop, sold),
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
