/*
 * Works out what a shift took in, and closes it. Each shop's book holds the running shift, the
 * past handovers and, by session token, the shift which that session handed over. Asking for the
 * statement picks one of these shifts, collects the bills settled within it and passes them to
 * figures and goodsRows. Handing over stores the closed shift under the token and starts the next
 * one at the same moment.
 */
import type { FrameEndpoints, HandoverAnswer, HandoverFigures, HandoverGoodsRow, HandoverRecord } from '../../contract'
import type { Answers } from './answers'
import { amounts, ledger, lineTotal, type Bill } from './bills'
import { minutesLater, now, timeOf, timeText } from './clock'
import { kept, type Shop } from './company'
import { cents } from './fees'
import { goodsOf } from './goods'
import { rechargesOf } from './members'
import { printing } from './receipts'
import { done, refuse } from './visit'

interface Shift {
  /**
   * Sent to the desk as it stands; its StartTime is also the lower bound when bills and recharges
   * are picked.
   */
  jb: NonNullable<HandoverAnswer['jb']>
  /** Open until it is handed over. */
  to?: Date
}

/** The shift that runs, the handovers so far, and which shift each session has handed over. */
export const shifts = kept(() => ({
  running: { jb: { StartTime: timeText(minutesLater(now(), -8 * 60)), LiucunMoney: 500 } } as Shift,
  handovers: [] as (HandoverRecord & { by: number })[],
  handedOver: new Map<string, Shift>()
}))

/**
 * An amount that is missing or not a number counts as 0, so one odd row cannot turn the whole sum
 * into NaN. Rounding happens once, at the end.
 */
const total = <Row>(rows: Row[], amount: (row: Row) => number | undefined) =>
  cents(rows.reduce((sum, row) => sum + (Number(amount(row)) || 0), 0))

/**
 * The bills come in already limited to the shift; within is needed for the recharges alone, which
 * are read here for the whole shop.
 */
function figures(shop: Shop, settled: Bill[], within: (at: Date) => boolean): HandoverFigures {
  const of = (kind: number) => settled.filter(bill => bill.settled?.kind === kind)
  // Payments follow their bill: they count in the shift in which the bill was settled, whatever
  // their own orderdate says.
  const payments = settled.flatMap(bill => bill.payments)
  const paid = (...types: number[]) =>
    total(
      payments.filter(({ paytypeid }) => types.includes(paytypeid)),
      payment => payment.paymoney
    )
  const recharges = rechargesOf(shop).filter(({ CreateTime }) => within(timeOf(CreateTime)))
  const recharged = (by: 'PayCash' | 'PayWx' | 'PayZfb' | 'PayUnion' | 'PayMoney') =>
    total(recharges, ({ paid }) => paid[by])
  const members = total(settled, bill => bill.settled?.memberDiscount)
  const points = total(settled, bill => bill.settled?.pointsDiscount)
  const coupons = total(settled, bill => bill.settled?.couponDiscount)
  const activities = total(settled, bill => bill.settled?.activityDiscount)
  const byHand = total(settled, bill => bill.settled?.manualDiscount)
  // Some sums go out under two names, such as spyh and discount, and must stay equal. Types 8 and
  // 10 are kept out of yye, and types 6 and 7 are in neither sum.
  return {
    yye: paid(0, 1, 2, 3, 4, 5),
    yckje: paid(8, 10),
    hyje: paid(8, 10),
    xj: paid(0),
    pos: paid(1),
    wx: paid(2),
    zfb: paid(3),
    qt: paid(4, 5),
    hyczsr: recharged('PayMoney'),
    vipczsr: recharged('PayMoney'),
    czxj: recharged('PayCash'),
    czpos: recharged('PayUnion'),
    czwx: recharged('PayWx'),
    czzfb: recharged('PayZfb'),
    mdje: total(of(1), bill => bill.settled?.total),
    gdje: total(of(2), bill => bill.settled?.total),
    xzje: total(of(3), bill => bill.settled?.total),
    phraseMoney: total(settled, bill => amounts(bill).phraseMoney),
    roomMoney: total(settled, bill => amounts(bill).roomMoney),
    serviceMoney: total(settled, bill => amounts(bill).serviceMoney),
    spyh: members,
    discount: members,
    jfdx: points,
    djq: coupons,
    discountdjq: coupons,
    hdyh: activities,
    discountactivity: activities,
    sdyh: byHand,
    yhMoney: byHand,
    fhyh: 0,
    fwyh: 0,
    discountroom: 0,
    discountservice: 0,
    salegoodje: 0,
    sharemoney: 0,
    thk: 0,
    tkje: 0,
    thje: 0,
    mdsr: 0,
    mdzc: 0
  }
}

/** What was ordered on these bills, by class of goods. */
function goodsRows(shop: Shop, bills: Bill[]): HandoverGoodsRow[] {
  // A map keeps the order of insertion, so classes come out in the order in which their first line
  // was met.
  const classes = new Map<string, HandoverGoodsRow & { children: HandoverGoodsRow[] }>()
  for (const line of bills.flatMap(bill => bill.lines).filter(line => line.state <= 1)) {
    const { ClassName } = goodsOf(shop, line.goods_id)
    const sum = classes.get(ClassName) ?? {
      id: ClassName,
      Name: ClassName,
      quantity: 0,
      discounttotal: 0,
      children: []
    }
    classes.set(ClassName, sum)
    let goods = sum.children.find(row => row.id === line.goods_id)
    if (!goods) sum.children.push((goods = { id: line.goods_id, Name: line.GoodsName, quantity: 0, discounttotal: 0 }))
    // Adding each line to both rows keeps a class equal to the sum of its children: lines of 2 and
    // 1 of the same goods give one child with 3, and add 3 to the class.
    for (const row of [sum, goods]) {
      row.quantity += line.quantity
      row.discounttotal = cents(row.discounttotal + lineTotal(line))
    }
  }
  return [...classes.values()]
}

export const shiftAnswers: Answers<Pick<FrameEndpoints, 'Tea/GetJiaoBan' | 'Tea/UpJiaoBan'>> = {
  // whoever has handed over still gets that shift, for its statement
  'Tea/GetJiaoBan': (_ask, { shop, token }) => {
    const { running, handedOver } = shifts(shop)
    // The running shift has no end yet, so it is reckoned up to this moment; a handed-over one
    // keeps its fixed end.
    const { jb, to = now() } = handedOver.get(token) ?? running
    const from = timeOf(jb.StartTime)
    const within = (at: Date) => at >= from && at <= to
    const { bills } = ledger(shop)
    const settled = bills.filter(bill => bill.settled && within(bill.settled.at))
    // Yjgoods covers the bills settled in this shift, Wjgoods every bill still open, whenever it
    // was opened.
    return done({
      jb,
      realdata: [figures(shop, settled, within)],
      Yjgoods: goodsRows(shop, settled),
      Wjgoods: goodsRows(
        shop,
        bills.filter(bill => bill.state === 0)
      ),
      printer: { printname: printing(shop).printer.printname }
    })
  },
  'Tea/UpJiaoBan': (record, { shop, operator, token, push }) => {
    if (!record.JBName) refuse('请选择接班员工')
    const book = shifts(shop)
    const to = now()
    // The copy with its end must be stored before running is replaced below, or the token would
    // point at the new shift.
    book.handedOver.set(token, { ...book.running, to })
    book.handovers.push({ ...record, by: operator.Id })
    // The next shift starts at the very time the old one ended. Cash left behind that is not a
    // number becomes 0.
    book.running = { jb: { StartTime: timeText(to), LiucunMoney: Number(record.LiucunMoney) || 0 } }
    push('Jiaoban', operator.Id)
    return done(1)
  }
}
