/*
 * Checks that wages, finance and reports agree on the same money, and that what is past stays as
 * it was when rules, pay or staff change. The handlers are called directly with made-up visits,
 * without a server in between. The company is filled once for the whole file and each test leaves
 * its changes behind, so later tests run on what earlier ones did. Expected amounts are therefore
 * mostly compared with another page or an earlier reading, not with fixed sums.
 */
import { beforeAll, expect, it, test } from 'vitest'
import type { Salaries, WageFigures } from '../../../contract'
import { cashbook, changeCash, enterCash } from '../books/cashbook'
import { saveOrdersRule } from '../books/commissionRules'
import { paidHours } from '../books/commissions'
import { figures, handOver, shifts } from '../books/handovers'
import { setDayHour } from '../books/periods'
import { saveShareholder, shareholders } from '../books/shareholders'
import { dismiss, editStaff } from '../books/staff'
import { total } from '../books/sums'
import { dayText, timeText } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { resultOf, visitOf } from '../testVisit'
import { financeAnswers } from './finance'
import { reportsAnswers } from './reports'
import { staffReportsAnswers } from './staffReports'
import { wagesAnswers } from './wages'

/**
 * The boss makes the visits by default, the cashier earns the commission and is later refused the
 * salaries, and the tea master has the pay changed and is then dismissed.
 */
const [BOSS, CASHIER, TEA_MASTER] = [12, 13, 16]
const visit = (staff = BOSS) =>
  visitOf(
    company.shops[0]!,
    company.staff.find(({ Id }) => Id === staff)
  )

const at = new Date()
/**
 * Gives the first day of a month. Date carries months over the turn of the year, so -1 in January
 * is December of the year before.
 */
const month = (ahead: number) => dayText(new Date(at.getFullYear(), at.getMonth() + ahead, 1))
const [before, now, next] = [month(-1), month(0), month(1)]
/**
 * The endpoint wants year and month only, so the day is cut off.
 */
const salaries = (day: string) =>
  resultOf(wagesAnswers['Salary/GetSalaryListForMonth']({ sdt: day.slice(0, 7) }, visit()))

// Filling the shops takes long, hence the minute allowed for it.
beforeAll(() => {
  resetCompany()
  fillShops()
}, 60_000)

it('a month comes to the same on every page', async () => {
  const rule = { Name: '全店单数', ProductCommissionRuleType: 0 as const, staff: [CASHIER] }
  const paying = (price: number) => ({ added: [{ of: CASHIER, rate: 3, price }] })
  // Dated to the very beginning of time, so that the rule already holds in the month before, which
  // the test looks at.
  saveOrdersRule({ ...visit(), at: new Date(0) }, rule, paying(5.5))
  const boss = await resultOf(financeAnswers['Finance/Get_Boss']({ sdt: before, edt: now }, visit()))
  const year = await resultOf(financeAnswers['Finance/Get_Boss2']({ sdt: before, edt: now }, visit()))
  const overview = await resultOf(financeAnswers['Finance/InitToday']({ sdt: before, edt: before }, visit()))
  const ask = { dt: before, ed: now, rpttype: 1 as const }
  const [business] = (await resultOf(reportsAnswers['Report/Get_Real_YHReport'](ask, visit()))).realdata
  // Three pages have to show the same takings as the business report, which is why its figure is
  // repeated three times.
  expect([boss.ds[0]!.realyyje, year.ds[0]!.realyyje, overview.ds2[0]!.realyyje]).toEqual(
    Array.from({ length: 3 }, () => business!.realyyje)
  )
  expect(total(boss.ds1, ({ realyyje }) => realyyje)).toBe(business!.realyyje)
  expect(boss.ds2).toEqual([{ Fine: year.ds[0]!.xzzc }])

  // checkouts × rate × price beside what was sold; where one brings no whole cents, too, days come to their month
  const { commission } = await salaries(before)
  expect(commission).toEqual(boss.ds4)
  const statistics = await resultOf(
    staffReportsAnswers['Commission/GetCommissionGoodsList'](
      { page: 1, rows: 1000, sort: '', order: '', rpttype: 0, sdt: before, edt: now, CatelogId: 0, searchKey: '' },
      visit()
    )
  )
  // Adds up the commission of the cashier alone, so that it works on the rows of both the
  // statistics and the salaries.
  const own = (rows: readonly { MasterID: number; CommisstionMoney: number }[]) =>
    total(rows, ({ MasterID, CommisstionMoney }) => (MasterID === CASHIER ? CommisstionMoney : 0))
  expect(own(statistics.realdata)).toBe(own(commission))
  // Without this, two sums of 0 would agree as well and the test would prove nothing.
  expect(own(commission)).toBeGreaterThan(0)
  // what was earned before another rule stays
  saveOrdersRule(visit(), rule, paying(9))
  expect((await salaries(before)).commission).toEqual(commission)
})

it('a month that is over keeps its pay and its people', async () => {
  const old = await salaries(before)
  const setting = { MasterID: TEA_MASTER, MasterName: '', Dixin: 6000, Quanqin: 0, Quanqinjiang: 500 }
  await wagesAnswers['Salary/UpdateSalary']({ _list: [setting] }, visit())
  const own = ({ salary }: Salaries) => salary.find(({ MasterID }) => MasterID === TEA_MASTER)
  expect(own(await salaries(now))).toMatchObject({ Dixin: 6000, Fullattendance: 500 })

  // what is changed by hand stays, and the rest goes on following
  const row = own(await salaries(now))!
  // The whole row is sent back with nothing but the bonus changed, as a desk would do after
  // editing one figure.
  const figures: WageFigures & { Id: number } = { ...row, Id: row.Id!, Bonus: 80 }
  await wagesAnswers['Salary/UpdateSalaryList']({ _list: [figures] }, visit())
  await wagesAnswers['Salary/UpdateSalary']({ _list: [{ ...setting, Dixin: 6100 }] }, visit())
  // The base pay follows the new setting of 6100 although the row was saved with 6000, while the
  // bonus typed in by hand stays at 80.
  expect(own(await salaries(now))).toMatchObject({ Dixin: 6100, Bonus: 80 })

  // another name and another role, and then gone
  const blank = { Sex: '1', RoleName: '', Address: '', Email: '', Remark: '' } as const
  editStaff(visit(), { ...blank, Id: TEA_MASTER, MasterName: '陈小茗', RoleId: 3 })
  dismiss(visit(), TEA_MASTER)
  // The new name is the only thing that may differ in the month that is over; the pay, and the
  // person's place in the list, must remain.
  const renamed = old.salary.map(row => (row.MasterID === TEA_MASTER ? { ...row, MasterName: '陈小茗' } : row))
  expect(await salaries(before)).toEqual({ ...old, salary: renamed })
  expect(own(await salaries(next))).toBeUndefined()
  // The right is checked before any promise is made, so the call throws at once and needs a
  // function around it instead of an await.
  expect(() => wagesAnswers['Salary/GetSalaryListForMonth']({ sdt: now }, visit(CASHIER))).toThrow()
})

it('a shift keeps what it has counted, and a month counts the day that an entry names', async () => {
  const { shop } = visit()
  // the shop's own day begins later than that of the calendar
  setDayHour({ ...visit(), at: new Date(0) }, 4)
  const spent = async (sdt: string, edt: string) =>
    (await resultOf(financeAnswers['Finance/Get_Boss']({ sdt, edt }, visit()))).ds[0]!.mdzc
  // Both sums are read before the entry, so the history that is already there does not matter.
  const [old, counted] = [await spent(before, now), figures(shop).mdzc]
  enterCash(visit(), { Type: 3, Money: '3000', CreateTime: `${before} 02:00:00` })
  expect([await spent(before, now), figures(shop).mdzc]).toEqual([old + 3000, counted + 3000])

  // Read before the shift is handed over, because the start of the running one is needed for it.
  // The list of handovers is looked at again afterwards and must then hold the new one.
  const { running, handovers } = shifts(shop)
  handOver(visit(), { JBName: '顾青', StartTime: timeText(running.from), LiucunMoney: 0 } as never)
  const entry = cashbook(shop).at(-1)!
  changeCash(visit(), entry.Id, { ...entry, Money: 2800, CreateTime: `${before} 10:00:00` })
  expect(await spent(before, now)).toBe(old + 2800)
  // The entry was lowered to 2800 after the handover, yet the finished shift still has to show the
  // 3000 it was closed with.
  expect(handovers.at(-1)!.entries.at(-1)!.Money).toBe(3000)
})

// Pay goes in half hours: 15 minutes beyond two hours add nothing, while 30 add a half.
test.each([
  [10, 0],
  [20, 0.5],
  [40, 1],
  [135, 2],
  [150, 2.5]
])('%i minutes in a room are paid as %f hours', (minutes, hours) =>
  expect(paidHours(minutes, { time1: 15, time2: 30, time3: 30 })).toBe(hours)
)

// The sums are 99.999, 100 and 100.004. The last is too much by less than a hundredth, so rounding
// the shares to two decimals would hide it.
it.each([
  ['three equal partners', [33.333, 33.333, 33.333], true],
  ['all of it', [33.4, 33.3, 33.3], true],
  ['more than there is', [50, 25, 25.004], false]
])('the profit is shared to the last decimal: %s', (_who, ratios, isRight) => {
  const { shop } = visit()
  // Empties the shop's own list in place, so that the partners of the case before do not count
  // towards the 100.
  shareholders(shop).length = 0
  // Partners are saved one after the other, so in the last case the first two fit with 75 and the
  // third is refused.
  const save = () => ratios.forEach((Bili, index) => saveShareholder(shop, { Id: 0, Name: `股东${index}`, Bili }))
  if (isRight) save()
  else expect(save).toThrow('分红比例总和不可超过100%')
})
