/*
 * Answers the finance requests: the cashbook, the overview, the two boss reports and the
 * shareholders. A handler first takes the shop from `needs`, naming the right the request calls
 * for, then turns the asked dates into days or months. Each such stretch goes through `figuresOf`,
 * and the summary builders rename its sums into the columns of one answer, adding wages and
 * cashbook sums where a report shows them. Nothing is kept here between requests; changes are
 * handed to the books modules.
 */
import type {
  CategoryMonth,
  DaySummary,
  FinanceEndpoints,
  MonthSummary,
  RoomMonth,
  Takings,
  YearMonth
} from '../../../contract'
import { cashIn, cashOf, cashSums, changeCash, dropCash, enterCash, type CashEntry } from '../books/cashbook'
import { cents } from '../books/fees'
import { daysOf, type Period, type Stretch } from '../books/periods'
import { house, type Room } from '../books/rooms'
import { dropShareholder, saveShareholder, shareholders } from '../books/shareholders'
import { classes } from '../books/goods'
import { grouped, total } from '../books/sums'
import { businessPeriods, discountsOf, earned, turnover, type Sale } from '../books/turnover'
import { commissionsIn, monthsOf, netPay, wagesIn, wageSums } from '../books/wages'
import { timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { done, nested } from '../visit'
import { classSales, itemSales } from './goodsReports'
import { pageOf } from './paging'
import type { Answers } from './types'

/** Every sum here is one of the business reports; what was paid out of cards again is taken off the recharges. */
const figuresOf = (shop: Shop, stretch: Stretch) => {
  // With vipczsr 500 and hyjetk 120 the result has vipczsr 380 and hyjetk 0. The second is set to
  // zero because it is already taken off: subtracting it again further on then changes nothing.
  const sums = turnover(shop, stretch)
  return { ...sums, vipczsr: cents(sums.vipczsr - sums.hyjetk), hyjetk: 0 }
}
/**
 * Picks the five fields by name, so that spreading the result into a row doesn't bring along the
 * other figures of a wider sums object.
 */
const takingsOf = ({ realyyje, vipczsr, tkje, thje, sharemoney }: Takings): Takings => ({
  realyyje,
  vipczsr,
  tkje,
  thje,
  sharemoney
})

/**
 * Wages and commissions must come from the same period, as the net pay is worked out from both
 * together.
 */
const paidIn = (shop: Shop, period: Period) => netPay(wagesIn(shop, period), commissionsIn(shop, period))

const entryRow = (entry: CashEntry) => ({
  Id: entry.Id,
  BillCode: entry.BillCode,
  Type: entry.Type,
  Name: entry.Name,
  Money: entry.Money,
  PayWay: entry.PayWay,
  MasterID: entry.by,
  MasterName: staffName(entry.by),
  CreateTime: timeText(entry.dated),
  Memo: entry.Memo
})

/**
 * The caller passes the cashbook entries in, because Get_Boss lists the same ones in ds9; sums and
 * list then agree.
 */
function monthSummary(shop: Shop, stretch: Stretch, cash: CashEntry[]): MonthSummary {
  // The underscored names only take those three fields out of `sums`. Whatever else `figuresOf`
  // returns passes into the answer under its own name, so a figure added to the turnover shows up
  // here too.
  const { spje, bjje, fwje, yckje, xzje: _xzje, xfrs: _xfrs, jzds: _jzds, ...sums } = figuresOf(shop, stretch)
  return {
    ...sums,
    phraseMoney: spje,
    roomMoney: bjje,
    serviceMoney: fwje,
    hyje: yckje,
    ...cashSums(cash)
  }
}

function daySummary(shop: Shop, day: Period): DaySummary {
  const sums = figuresOf(shop, day)
  const { jfdx, mdje, gdje, xzje, min_phrase_money } = sums
  // Fields are listed one by one here, so a new turnover figure stays out until it is added.
  // `discount` joins three reductions: spyh 10, fhyh 5 and fwyh 2.5 give 17.5, while sdyh, djq and
  // hdyh keep columns of their own.
  return {
    dts: day.label,
    phraseMoney: sums.spje,
    roomMoney: sums.bjje,
    serviceMoney: sums.fwje,
    min_phrase_money,
    discount: cents(sums.spyh + sums.fhyh + sums.fwyh),
    jfdx,
    yhmoney: sums.sdyh,
    djqyh: sums.djq,
    yxyh: sums.hdyh,
    mdje,
    gdje,
    xzje,
    ...takingsOf(sums)
  }
}

/**
 * Unlike in `daySummary`, `discount` is spyh alone, with fhyh and fwyh in columns of their own;
 * adding them in here would count them twice across the row. A label of 2024-03 is sent as
 * 2024-03-01.
 */
function yearMonth(shop: Shop, month: Period): YearMonth {
  const sums = figuresOf(shop, month)
  return {
    dts: `${month.label}-01`,
    yyls: sums.ysje,
    min_phrase_money: sums.min_phrase_money,
    discount: sums.spyh,
    discountactivity: sums.hdyh,
    discountpoint: sums.jfdx,
    discountroom: sums.fhyh,
    djq: sums.djq,
    discountservice: sums.fwyh,
    yhMoney: sums.sdyh,
    xzzc: paidIn(shop, month),
    ...takingsOf(sums),
    ...cashSums(cashOf(shop, month))
  }
}

/** The checkouts by the room in which their guests sat at last. */
const seated = (sold: Sale[]) =>
  sold.flatMap(sale => (sale.settlement.charged.room ? [{ sale, room: sale.settlement.charged.room }] : []))
/**
 * `includes` compares by identity, so the room must hold the very category object that the house
 * lists. An equal copy would be reported as deleted.
 */
const categoryOf = (shop: Shop, { category }: Room) => ({
  catename: category.name,
  cateisdelete: !house(shop).categories.includes(category)
})

/**
 * Sales without a room are left out by `seated`, so these rows can add up to less than the
 * turnover of the whole shop.
 */
const categoryMonths = (shop: Shop, sold: Sale[]): CategoryMonth[] =>
  grouped(seated(sold), ({ room }) => room.category).map(([, own]) => {
    // Adds one figure over the sales of this category; each column below differs only in the
    // figure it picks.
    const of = (amount: (sale: Sale) => number) => total(own, ({ sale }) => amount(sale))
    return {
      ...categoryOf(shop, own[0]!.room),
      peoplescount: of(({ xfrs }) => xfrs),
      billcount: of(({ jzds }) => jzds),
      roommoney: of(({ bjje }) => bjje),
      servicemoney: of(({ fwje }) => fwje),
      phrasemoney: of(({ spje }) => spje),
      discountall: of(discountsOf),
      realMoney: of(sale => sale.turnover)
    }
  })

/** The groups with most first, and in each the rows with most. */
const ranked = <Row>(rows: Row[], keyOf: (row: Row) => unknown, money: (row: Row) => number) =>
  grouped(
    rows.toSorted((one, other) => money(other) - money(one)),
    keyOf
  )
    .map(([, own]) => own)
    .sort((one, other) => total(other, money) - total(one, money))
    .flat()

/**
 * Rooms stay together by category. With rooms of 300 and 100 in one category and a single room of
 * 350 in another, the order is 300, 100, 350, because the first category's 400 beats 350.
 */
const roomMonths = (shop: Shop, sold: Sale[]): RoomMonth[] =>
  ranked(
    grouped(seated(sold), ({ room }) => room).map(([room, own]) => ({
      category_id: room.category.Id,
      ...categoryOf(shop, room),
      roomname: room.name,
      roomisdelete: !house(shop).rooms.includes(room),
      realMoney: total(own, ({ sale }) => sale.turnover)
    })),
    ({ category_id }) => category_id,
    ({ realMoney }) => realMoney
  )

function goodsMonths(shop: Shop, stretch: Stretch) {
  // The sales rows carry only a class name, so the id is looked up by it. Names that match no
  // class get 0 and are ranked together as one group; of two classes with the same name the later
  // id wins.
  const idOf = new Map(classes(shop).map(({ Id, ClassName }) => [ClassName, Id]))
  const rows = itemSales(shop, stretch).map(({ classname, GoodsName, salequantity, saletotal }) => ({
    GoodsClass: idOf.get(classname) ?? 0,
    classname,
    GoodsName,
    quantitytotal: salequantity,
    saletotal
  }))
  return ranked(
    rows,
    ({ GoodsClass }) => GoodsClass,
    ({ saletotal }) => saletotal
  )
}

export const financeAnswers: Answers<FinanceEndpoints> = {
  'Cashbook/GetCashbookList': ({ CType = 0, Type, MasterID = -1, sdt, edt, ...page }, visit) => {
    // A CType of 0, which is also the default, asks for the right to see expenses; any other value
    // asks for the one on income.
    const { shop } = needs(visit, CType ? '查看门店收入' : '查看门店支出', 'BOSS表')
    // For Type and MasterID, -1 lets every entry through. The filters make a new array, so
    // `reverse` leaves the cashbook's own order alone.
    const found = cashIn(shop, sdt, edt)
      .filter(entry => entry.CType === CType)
      .filter(entry => (Type === -1 || entry.Type === Type) && (MasterID === -1 || entry.by === MasterID))
      .reverse()
    // Summed before `pageOf` cuts the list: with 45 entries found and 20 to a page, the total
    // still covers all 45.
    const obj = [{ Column1: total(found, ({ Money }) => Money) }]
    return done({ ...pageOf(found.map(entryRow), page), obj })
  },
  'Cashbook/AddCashbook': ({ model }, visit) =>
    nested(() => enterCash(needs(visit, model.val ? '新增收入' : '新增支出'), model)),
  'Cashbook/UpdateCashbook': ({ model }, visit) =>
    nested(() => changeCash(needs(visit, '修改记账本'), model.Id, model)),
  'Cashbook/DeleteCashbook': ({ ID }, visit) => nested(() => dropCash(needs(visit, '删除记账本').shop, ID)),

  'Finance/InitToday': ({ sdt, edt }, visit) => {
    const { shop } = needs(visit, '概览')
    // Cutting 2024-03-15 to 2024-03 widens the asked days to whole months.
    const months = monthsOf(shop, sdt.slice(0, 7), edt.slice(0, 7))
    // Worked out once per month and reused for ds2 to ds5, so the grand totals and the monthly
    // rows can't differ.
    const sums = months.map(month => ({
      dt: month.label,
      ...takingsOf(figuresOf(shop, month)),
      ...cashSums(cashOf(shop, month))
    }))
    // `dt` is excluded from the keys because it is text and can't be added up.
    const of = (figure: Exclude<keyof (typeof sums)[number], 'dt'>) => total(sums, month => month[figure])
    return done({
      ds: months.map(month => ({ dt: month.label, ...wageSums(wagesIn(shop, month)) })),
      ds1: months.map(month => {
        const rows = commissionsIn(shop, month)
        return {
          dt: month.label,
          CommisstionMoney: total(rows, ({ CommisstionMoney }) => CommisstionMoney),
          Ygmoney: total(rows, ({ Ygmoney }) => Ygmoney)
        }
      }),
      ds2: [
        {
          realyyje: of('realyyje'),
          vipczsr: of('vipczsr'),
          tkje: of('tkje'),
          thje: of('thje'),
          sharemoney: of('sharemoney'),
          mdzc: of('mdzc'),
          mdsr: of('mdsr')
        }
      ],
      ds3: sums.map(({ dt, realyyje, vipczsr, tkje, thje, sharemoney }) => ({
        dt,
        a1: realyyje,
        a2: vipczsr,
        a4: tkje,
        a5: thje,
        a6: sharemoney,
        a7: 0
      })),
      ds4: sums.map(({ dt, mdzc }) => ({ dt, Column1: mdzc })),
      ds5: sums.map(({ dt, mdsr }) => ({ dt, Column1: mdsr }))
    })
  },
  'Finance/Get_Boss': ({ sdt: dt, edt: ed }, visit) => {
    const { shop } = needs(visit, 'BOSS表')
    // Turnover, goods, category and room figures run over these days, whereas wages, commissions
    // and cash are gathered month by month below.
    const days = daysOf(shop, { dt, ed })
    const sold = earned(shop, days)
    const months = businessPeriods(shop, { dt, ed, rpttype: 1 })
    const wages = months.flatMap(month => wagesIn(shop, month))
    const cash = months.flatMap(month => cashOf(shop, month))
    // ds1 asks for periods with rpttype 0 and gets a row for each day, while `months` above came
    // from rpttype 1.
    return done({
      ds: [monthSummary(shop, days, cash)],
      ds1: businessPeriods(shop, { dt, ed, rpttype: 0 }).map(day => daySummary(shop, day)),
      ds2: months.map(month => ({ Fine: paidIn(shop, month) })),
      ds3: wages,
      ds4: months.flatMap(month => commissionsIn(shop, month)),
      ds5: categoryMonths(shop, sold),
      ds6: classSales(shop, days),
      ds7: roomMonths(shop, sold),
      ds8: goodsMonths(shop, days),
      ds9: cash.map(({ Name, dated, CType, Money }) => ({ Name, dt: timeText(dated), CType, Money }))
    })
  },
  'Finance/Get_Boss2': ({ sdt: dt, edt: ed }, visit) => {
    // Asks for the same right as Get_Boss, but answers with a single table of one row per month.
    const { shop } = needs(visit, 'BOSS表')
    return done({ ds: businessPeriods(shop, { dt, ed, rpttype: 1 }).map(month => yearMonth(shop, month)) })
  },

  'Shareholder/GetShareholderList': (_ask, visit) => done(shareholders(needs(visit, 'BOSS表').shop)),
  'Shareholder/AddShareholder': (holder, visit) => {
    saveShareholder(needs(visit, 'BOSS表').shop, holder)
    return done(null)
  },
  'Shareholder/DelShareholder': ({ Id, checkpassword }, visit) => {
    // The typed password is passed on with the Id; no comparison is made at this point.
    dropShareholder(needs(visit, 'BOSS表').shop, Id, checkpassword)
    return done(null)
  }
}
