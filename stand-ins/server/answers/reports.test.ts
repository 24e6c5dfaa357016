/*
 * Checks that the reports agree with each other, using the summary report as the yardstick. The
 * shops are filled once for the whole run; for each of two shops the summary then gives `whole`
 * and `days`, and the tests add up other reports and compare. The last two tests settle and sell
 * in the first shop, so they stand after those that only read, and they compare figures from
 * before and after instead of fixed sums.
 */
import { beforeAll, describe, expect, it } from 'vitest'
import type { BusinessFigures, BusinessPeriod, ReportAsk, TransactedBill } from '../../../contract'
import { billsOf } from '../books/bills'
import { noTerms, reopen, sell, settle } from '../books/checkout'
import { owed, writeOff } from '../books/debts'
import { cents } from '../books/fees'
import { figures, shifts } from '../books/handovers'
import { lineOf } from '../books/lines'
import { prepaidOf } from '../books/payments'
import { quote } from '../books/prices'
import { total } from '../books/sums'
import { dayText, minutesLater } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { resultOf, visitOf } from '../testVisit'
import type { Visit } from '../visit'
import { billListsAnswers } from './billLists'
import { reportsAnswers } from './reports'
import { staffReportsAnswers } from './staffReports'

/** Every report has to tell the same business: these are its answers, asked as the pages ask them. */

const at = new Date()
/**
 * `ago` counts backwards, so a negative number reaches ahead: `day(-1)` is tomorrow.
 */
const day = (ago: number) => dayText(minutesLater(at, -ago * 24 * 60))
/**
 * The range ends before `ed`, so tomorrow is needed to have today in it. Sixty days back leaves
 * room around the 42 days of six weeks.
 */
const all: ReportAsk = { dt: day(60), ed: day(-1), rpttype: 0 }
/**
 * Meant to hold all rows on one page, since a sum over part of them would prove nothing.
 */
const page = { pageindex: 1, pagesize: 10_000 }

const summary = (visit: Visit, ask = all) => resultOf(reportsAnswers['Report/Get_Real_YHReport'](ask, visit))
/**
 * The whole and its periods name the parts of the turnover differently, hence two functions.
 * `cents` takes off the tiny remainders of adding decimals, which would fail an exact comparison.
 */
const turnoverOf = ({ realyyje, yckje }: BusinessFigures) => cents(realyyje + yckje)
const turnoverIn = ({ zsyye, xzje }: BusinessPeriod) => cents(zsyye + xzje)

beforeAll(() => {
  resetCompany()
  fillShops()
})

// The index is given and not the shop, because the tests are collected before `beforeAll` has
// filled the shops.
describe.each([0, 1])('six weeks of shop %i', index => {
  let visit: Visit
  let whole: BusinessFigures
  let days: BusinessPeriod[]
  beforeAll(async () => {
    visit = visitOf(company.shops[index]!)
    const { realdata, detailst } = await summary(visit)
    ;[whole, days] = [realdata[0]!, detailst]
    // Reports on empty books would agree too, all with 0, so there has to be enough business
    // first.
    expect(days.length).toBeGreaterThan(40)
    expect(turnoverOf(whole)).toBeGreaterThan(50_000)
  })

  it('its days and its months come to the whole', async () => {
    // Widens the range to full months: a start on the 17th becomes the 1st, and the end is the
    // next New Year. The result can equal `whole` only if the added days hold no business.
    const months = await summary(visit, {
      dt: `${all.dt.slice(0, 7)}-01`,
      ed: `${Number(day(0).slice(0, 4)) + 1}-01-01`,
      rpttype: 1
    })
    expect(months.realdata[0]).toEqual(whole)
    for (const periods of [days, months.detailst]) {
      expect(total(periods, turnoverIn)).toBe(turnoverOf(whole))
      // The name is compared along with the sum, so that a failure shows which figure is off.
      for (const figure of ['spje', 'mdje', 'gdje', 'yckje', 'vipczsr', 'hyjetk', 'jzds', 'xfrs'] as const)
        expect([figure, total(periods, row => row[figure])]).toEqual([figure, whole[figure]])
      expect(total(periods, ({ spthtk }) => spthtk)).toBe(whole.tkje)
    }
  })

  it('each day was paid to the cent, in ways that the pages know', async () => {
    const { realdata, detailst } = await resultOf(reportsAnswers['Report/Get_Real_CheckOutReport'](all, visit))
    expect(total(realdata!, ({ paymoney }) => paymoney)).toBe(turnoverOf(whole))
    // Goes through the days of the summary, so a day without any payment rows is compared as well
    // and must have no turnover.
    for (const period of days)
      expect([
        period.dt,
        total(
          detailst!.filter(({ dt }) => dt === period.dt),
          ({ paymoney }) => paymoney
        )
      ]).toEqual([period.dt, turnoverIn(period)])
    // Sorting both sides makes the order irrelevant, but each way of paying still has to appear
    // exactly once.
    expect(realdata!.map(({ paytypename }) => paytypename).sort()).toEqual(
      ['POS刷卡', '会员金额', '其它', '微信', '支付宝', '现金'].sort()
    )
    const back = await resultOf(reportsAnswers['Report/Get_Real_TKCheckOutReport'](all, visit))
    // This report gives money paid back as negative amounts, the summary as positive ones, hence
    // the minus.
    expect(total(back.realdata!, ({ paymoney }) => paymoney)).toBe(-whole.tkje)
    expect(back.realdata!.find(({ paytypename }) => paytypename === '会员余额')?.paymoney).toBe(-whole.thje)
  })

  it('the bills of the transaction detail were received for the same', async () => {
    const everything = { billtype: 0, checoutuser: 0, category: 0, roomid: 0, billno: '', vipname: '' } as const
    const text = await resultOf(reportsAnswers['Report/GetBillsS']({ ...all, ...everything, ...page }, visit))
    // The answer is itself JSON text and has to be parsed before its rows can be added up.
    const { bills, recordcount } = JSON.parse(text) as { bills: TransactedBill[]; recordcount: number }
    // Comparing the length as well as `recordcount` shows that the page has held all the bills.
    expect([bills.length, recordcount]).toEqual([whole.jzds, whole.jzds])
    // Bills with `isfree` 1 or 2 count as 0 here, whatever their `realMoney` says; the others have
    // to make up the turnover.
    expect(total(bills, ({ isfree, realMoney }) => (isfree === 1 || isfree === 2 ? 0 : realMoney))).toBe(
      turnoverOf(whole)
    )
    expect(total(bills, ({ Expr1 }) => Expr1)).toBe(whole.tkje)
  })

  it('the staff have opened, sold, checked out and recharged the same', async () => {
    const checkouts = await resultOf(staffReportsAnswers['Report/Get_Emp_jzTJ']({ ...all, staffname: '' }, visit))
    expect(total(checkouts.realdata, ({ realmoney }) => realmoney)).toBe(turnoverOf(whole))
    expect(total(checkouts.realdata, ({ billcount }) => billcount)).toBe(whole.jzds)

    const opened = await resultOf(staffReportsAnswers['Report/Get_Emp_KDTJ']({ ...all, staffname: 0 }, visit))
    // Bills of these states have been opened but are not among the checkouts: with 200 checkouts
    // and 3 such bills, the staff must have opened 203.
    const inUse = billsOf(visit.shop).filter(({ state }) => state === 0 || state === 9)
    expect(total(opened.realdata, ({ billcount }) => billcount)).toBe(whole.jzds + inUse.length)

    const recharged = await resultOf(staffReportsAnswers['Report/Get_Emp_CZTJ']({ ...all, staffname: '' }, visit))
    expect(total(recharged.realdata, ({ paymoney }) => paymoney)).toBe(whole.vipczsr)

    const ask = { ...all, staffid: 0, classname: '' }
    const goods = await resultOf(staffReportsAnswers['Report/Get_Emp_JZ_Goods'](ask, visit))
    const details = await resultOf(staffReportsAnswers['Report/Get_Emp_JZ_Goods_Detail']({ ...ask, ...page }, visit))
    // The sum by staff is the measure for the chart, for the single lines and, further down, for
    // the commission list.
    const sold = total(goods.realdata, ({ discounttotal }) => discounttotal)
    expect(total(goods.chartdata, ({ discounttotal }) => discounttotal)).toBe(sold)
    expect(total(details.realdata, ({ saletotal }) => saletotal)).toBe(sold)

    const earned = await resultOf(
      staffReportsAnswers['Commission/GetCommissionGoodsList'](
        {
          sdt: all.dt,
          edt: all.ed,
          rpttype: 0,
          page: 1,
          rows: 10_000,
          sort: '',
          order: '',
          CatelogId: 0,
          searchKey: ''
        },
        visit
      )
    )
    expect(total(earned.realdata, ({ summoney }) => summoney)).toBe(sold)
    expect(total(earned.realdata, ({ Zmoney }) => Zmoney)).toBe(whole.fwje)
    const commission = total(earned.realdata, ({ CommisstionMoney }) => CommisstionMoney)
    // Two sums of 0 would pass the next comparison, so there has to be some commission at all.
    expect(commission).toBeGreaterThan(0)
    expect(commission).toBe(total(goods.realdata, ({ ComMoney }) => ComMoney))
  })

  it('the handovers have counted the same, and in the till what was prepaid on tables in use', () => {
    const { shop } = visit
    // `figures` adds what no handover has counted yet; without it the latest business would be
    // missing from the sums.
    const counted = [...shifts(shop).handovers.map(each => each.figures), figures(shop)]
    const prepaid = total(billsOf(shop), prepaidOf)
    expect(total(counted, ({ yye, yckje }) => (yye ?? 0) + yckje)).toBe(turnoverOf(whole))
    const inTill = total(counted, ({ xj, wx, zfb, pos, qt, hyje }) => xj + wx + zfb + pos + qt + hyje)
    // Money prepaid on an open table is in the till already but becomes turnover at checkout: 1000
    // of turnover and 200 prepaid must give 1200.
    expect(inTill).toBe(cents(turnoverOf(whole) + prepaid))
    // The handovers have `hyjetk` already taken off, while the summary keeps it apart: 500 and 80
    // there must be 420 here.
    expect(total(counted, ({ vipczsr }) => vipczsr)).toBe(cents(whole.vipczsr - whole.hyjetk))
    for (const figure of ['mdje', 'gdje', 'xzje', 'tkje', 'thje', 'sharemoney', 'spyh', 'hdyh'] as const)
      expect([figure, total(counted, each => each[figure])]).toEqual([figure, whole[figure]])
  })

  it('today is the last day of the weeks, on both pages of today', async () => {
    const today = days.at(-1)!
    const { realdata, detailst } = await resultOf(reportsAnswers['Report/GetRealData']({}, visit))
    const live = realdata[0]!
    // The live `yye` still includes `gdje` and `mdje`, and leaves out `xzje`: 1000 with 100, 50
    // and 30 for these gives 1000 - 100 - 50 + 30 = 880.
    expect(cents(live.yye - live.gdje - live.mdje + live.xzje)).toBe(turnoverIn(today))
    expect([live.billcount, live.xfrs]).toEqual([today.jzds, today.xfrs])
    // The three counts must share out the bills without gap or overlap.
    expect(live.szjzcount + live.bjjzcount + live.spxscount).toBe(live.billcount)
    expect(live.realszpeoples + live.realbjpeoples).toBe(live.xfrs)
    // shortly after midnight nobody has paid yet
    expect(detailst.length > 0).toBe(live.billcount > 0)
    const [bills] = (await resultOf(billListsAnswers['BiLLReport/GetTodayBillData']({}, visit))).realdata
    // The same figures under other names; `toMatchObject` ignores the further fields of the
    // answer.
    expect(bills).toMatchObject({
      hascheckoutbillcount: today.jzds,
      totalcheckoutmoney: today.zsyye,
      gdmoney: today.gdje,
      writeoffmoney: today.xzje,
      freemoney: today.mdje
    })
  })
})

it('what is prepaid counts with its checkout, and a re-opened bill leaves no trace', async () => {
  const visit = visitOf(company.shops[0]!)
  const { shop } = visit
  const TABLE = 13
  const bill = billsOf(shop).find(({ Id }) => Id === TABLE)!
  // Adds the total of the payment report to the summary's figures, so that one comparison covers
  // both reports.
  const figuresNow = async () => {
    const { realdata } = await summary(visit)
    const taken = await resultOf(reportsAnswers['Report/Get_Real_CheckOutReport'](all, visit))
    return { ...realdata[0]!, taken: total(taken.realdata!, ({ paymoney }) => paymoney) }
  }
  const before = await figuresNow()
  const { total: whole, activity, prepaid, due } = quote(shop, bill, at)
  // Pins down what the filled shop provides: with nothing prepaid, the steps below could not tell
  // prepaid money from the rest.
  expect(prepaid).toBe(100)
  settle(visit, bill, { ...noTerms, total: whole, activity, payments: [{ type: 7, money: due }] })
  const hung = await figuresNow()
  // Hanging the bill raises `gdje` by what is due, while the turnover grows by just the 100 that
  // was prepaid.
  expect([hung.gdje - before.gdje, turnoverOf(hung) - turnoverOf(before)].map(cents)).toEqual([due, prepaid])

  writeOff(visit, [TABLE], { payments: [{ type: 0, money: owed(bill) }] })
  const paid = await figuresNow()
  // Still measured from `before`, not from `hung`: once the debt is paid, both reports must have
  // gained the full amount, what was due and what was prepaid.
  expect([paid.taken - before.taken, turnoverOf(paid) - turnoverOf(before)].map(cents)).toEqual([
    cents(due + prepaid),
    cents(due + prepaid)
  ])

  reopen(visit, TABLE, { goesOn: false })
  // Compares every figure, so a trace left by the checkout or by the debt paid afterwards would
  // show.
  expect(await figuresNow()).toEqual(before)
})

it('a down payment is all that a sale has brought so far', async () => {
  const visit = visitOf(company.shops[0]!)
  const before = (await summary(visit)).realdata[0]!
  const lines = [lineOf(visit, { goods_id: 5, quantity: 2, by: 13 })]
  // The bill is settled inside the callback, because its price can be quoted only once `sell` has
  // made it.
  sell(visit, { opuser: 13, lines }, bill => {
    const { total: whole, activity } = quote(visit.shop, bill, at)
    settle(visit, bill, {
      ...noTerms,
      total: whole,
      activity,
      payments: [{ type: 2, money: 50 }],
      buypaytype: '定金'
    })
  })
  // Measured as a difference, so it does not depend on what the tests before have left. This sale
  // is not undone, and a test added after it would find it in the books.
  expect(cents(turnoverOf((await summary(visit)).realdata[0]!) - turnoverOf(before))).toBe(50)
})
