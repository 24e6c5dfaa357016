/*
 * Answers the report endpoints by reshaping figures that the books have already worked out. A
 * handler picks a stretch of time, by daysOf for an asked range or by today for the live board,
 * and hands it to functions such as turnover, sales and takings. The turnover and payment reports
 * run the same calculation once over the whole range and again for each period, so their detail
 * rows are built from the books and not split from the total. Nothing here changes the books.
 */
import {
  payTypes,
  shiftTypes,
  type BusinessPeriod,
  type LiveFigures,
  type PaidWay,
  type PeriodPaidWay,
  type ReportAsk,
  type ReportsEndpoints,
  type TransactedBill
} from '../../../contract'
import { billsOf, ledger, openBillOf, seat } from '../books/bills'
import { bookings } from '../books/bookings'
import { cents } from '../books/fees'
import { daysOf, liesIn, today, within, type Stretch } from '../books/periods'
import { house } from '../books/rooms'
import { linesOf, soldGoods } from '../books/soldGoods'
import { grouped, total } from '../books/sums'
import { businessPeriods, discountsOf, sales, takings, turnover, type Sale } from '../books/turnover'
import { timeOf, timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { isAt, listedBill, payerOf } from './billLists'
import { pageOf } from './paging'
import { has, latestFirst } from './search'
import type { Answers } from './types'

/**
 * Spreads the sums of turnover and adds figures under the further names that a report row carries.
 * Sums of several amounts go through cents after the adding: with spyh 10, fhyh 5 and fwyh 2.5,
 * vipyh is 17.5. The label in dt comes from the caller, and period alone decides what is counted.
 */
function businessPeriod(shop: Shop, dt: string, period: Stretch): BusinessPeriod {
  const sums = turnover(shop, period)
  return {
    ...sums,
    dt,
    fwf: sums.fwje,
    zdxf: sums.min_phrase_money,
    vipyh: cents(sums.spyh + sums.fhyh + sums.fwyh),
    yxyh: sums.hdyh,
    spthtk: sums.tkje,
    spyetk: sums.thje,
    zsyye: cents(sums.realyyje + sums.yckje - sums.xzje),
    czje: sums.vipczsr
  }
}

/** Hall (2) or private room (3); nothing for a sale without a room. */
const roomKind = ({ bill }: Sale) => seat(bill)?.room.category.roomtype

/**
 * Mixes two views of time. Money, checkouts and bookings are taken over the whole of day, while
 * the rooms in use are those with an open bill at this moment. The parameter at is only shown as
 * the end time and does not cut off any figure.
 */
function liveFigures(shop: Shop, at: Date, day: Stretch): LiveFigures {
  const sums = turnover(shop, day)
  const sold = sales(shop, day)
  const rooms = (kind: 2 | 3) => {
    const all = house(shop).rooms.filter(({ category }) => category.roomtype === kind)
    const used = all.filter(({ Id }) => openBillOf(shop, Id)).length
    return { all: all.length, used, rate: rate(used, all.length) }
  }
  // A whole percentage, with 0 instead of a division by zero when there are no rooms or bookings:
  // 3 of 8 gives 38. The function rooms mentions it before this line, which works because rooms is
  // first called further down.
  const rate = (part: number, all: number) => (all ? Math.round((part / all) * 100) : 0)
  // Passing undefined as the kind picks the sales without a room, since roomKind gives undefined
  // for those too.
  const of = (kind: 2 | 3 | undefined, figure: 'jzds' | 'xfrs') =>
    total(sold, sale => (roomKind(sale) === kind ? sale[figure] : 0))
  const [hall, privates] = [rooms(2), rooms(3)]
  // Cancelled bookings, state '1', leave before the rate is taken. Of five bookings for the day
  // with one cancelled and two opened, the rate is 2 of 4, so 50.
  const booked = bookings(shop).filter(({ state, arrivatedate }) => state !== '1' && liesIn(timeOf(arrivatedate), day))
  const opened = booked.filter(({ state }) => state === '2').length
  return {
    startdatetime: timeText(day.from),
    enddatetime: timeText(at),
    yye: cents(sums.ysje + sums.min_phrase_money - discountsOf(sums)),
    gdje: sums.gdje,
    mdje: sums.mdje,
    xzje: sums.xzje,
    hyczsr: cents(sums.vipczsr - sums.hyjetk),
    billcount: sums.jzds,
    xfrs: sums.xfrs,
    szkdrate: hall.rate,
    usesz: hall.used,
    szcount: hall.all,
    bjkdrate: privates.rate,
    usebjcount: privates.used,
    bjcount: privates.all,
    yykdrate: rate(opened, booked.length),
    yykd: opened,
    yycount: booked.length,
    szjzcount: of(2, 'jzds'),
    bjjzcount: of(3, 'jzds'),
    spxscount: of(undefined, 'jzds'),
    realszpeoples: of(2, 'xfrs'),
    realbjpeoples: of(3, 'xfrs')
  }
}

/**
 * One entry of money before grouping. Its count lets an entry stand for several payments, as
 * takings may give, or for one, as a refund does.
 */
interface Paid {
  name: string
  money: number
  count: number
}
/**
 * Entries are merged by their shown name, so two ways that translate to the same name become one
 * row: 30 with count 1 and 20 with count 2 give 50 with ct 3.
 */
const paidWays = (paid: Paid[]): PaidWay[] =>
  grouped(paid, ({ name }) => name).map(([paytypename, rows]) => ({
    paytypename,
    paymoney: total(rows, ({ money }) => money),
    ct: total(rows, ({ count }) => count)
  }))

/** Ways of payment, over the whole range and in each of its periods. */
const paidReport = (shop: Shop, ask: ReportAsk, paidIn: (stretch: Stretch) => Paid[]) =>
  done({
    realdata: paidWays(paidIn(daysOf(shop, ask))),
    detailst: businessPeriods(shop, ask).flatMap(period =>
      paidWays(paidIn(period)).map(({ ct, ...way }): PeriodPaidWay => ({ ...way, dt: period.label, chkcount: ct }))
    )
  })

/**
 * Each way that takings gives must be listed in shiftTypes, because reading the name of a missing
 * entry would throw.
 */
const takenBy = (way: string) => shiftTypes.find(({ takings }) => takings === way)!.paytypename
/** Money that goes back to a card has another name than money that came from it. */
function refundedBy(way: string) {
  // Not each pay type has these keys, hence the checks with "in". The name changes only for a type
  // that has isMoney; otherwise the way stands as it is.
  const type = payTypes.find(type => 'refund' in type && type.refund === way)
  return type && 'isMoney' in type ? type.paytypename : way
}

export const reportsAnswers: Answers<ReportsEndpoints> = {
  'Report/Get_Real_YHReport': (ask, visit) => {
    const { shop } = needs(visit, '查看营业报表')
    return done({
      realdata: [turnover(shop, daysOf(shop, ask))],
      detailst: businessPeriods(shop, ask).map(period => businessPeriod(shop, period.label, period))
    })
  },

  'Report/GetBillsS': (ask, visit) => {
    const { shop, at } = needs(visit, '查看经营明细')
    const { billtype, checoutuser, category, roomid, billno, vipname } = ask
    const days = daysOf(shop, ask)
    // Bills that are not settled drop out here, and the rest carry their settlement along. The
    // range is therefore matched against the time of settling, not of opening.
    const found = billsOf(shop)
      .flatMap(bill => (bill.settled ? { bill, settled: bill.settled, at: bill.settled.at } : []))
      .filter(({ at }) => liesIn(at, days))
      .filter(
        ({ bill, settled }) => isAt(bill, { cateid: category, roomid }) && (!billtype || settled.kind === billtype)
      )
      // the demo's guests settle nothing themselves
      .filter(({ settled }) => !Number(checoutuser) || settled.by === checoutuser)
      .filter(({ bill }) => {
        // A bill without a payer still needs one text to search in. The function has skips
        // undefined, so without the empty string such bills would vanish even when vipname is
        // empty.
        const payer = payerOf(shop, bill)
        return has([bill.billcode], billno) && has([payer?.CardName ?? '', payer?.Mobile, payer?.CardID], vipname)
      })
      .sort(latestFirst(({ at }) => at))
    const { data, recordcount } = pageOf(found, ask)
    // Only the rows of the asked page are turned into listed bills. Here at is the time of the
    // visit again, as the row's own at is not unpacked.
    const bills = data.map(({ bill, settled }): TransactedBill => ({
      ...listedBill(shop, bill, at),
      zdxf: settled.lacking,
      checkoutdate: `${timeText(settled.at).replace(' ', 'T')}.000`,
      // whoever settled it later did not check it out
      checkMasterName: staffName(settled.by)
    }))
    // The answer is itself JSON text inside the usual wrapper, so the receiver has to parse it a
    // second time.
    return done(JSON.stringify({ bills, recordcount }))
  },

  'Report/GetRealData': (_ask, { shop, at }) => {
    // Worked out once, so that the figures and the sold goods cover the same day.
    const day = today(shop, at)
    return done({ realdata: [liveFigures(shop, at, day)], detailst: soldGoods(shop, linesOf(sales(shop, day))) })
  },

  'Report/Get_Real_CheckOutReport': (ask, visit) => {
    const { shop } = needs(visit, '查看结账方式')
    return paidReport(shop, ask, stretch =>
      takings(shop, stretch).map(({ way, ...taken }) => ({ name: takenBy(way), ...taken }))
    )
  },
  'Report/Get_Real_TKCheckOutReport': (ask, visit) => {
    const { shop } = needs(visit, '查看退款方式')
    // Refunds count as negative money: refunds of 50 and 20 by one way show as -70 with a count of
    // 2.
    return paidReport(shop, ask, stretch =>
      within(ledger(shop).refunds, stretch).map(({ Backway, money }) => ({
        name: refundedBy(Backway),
        money: -money,
        count: 1
      }))
    )
  }
}
