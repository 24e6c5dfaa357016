/*
 * Plays a few sales, recharges and debts over three days on a fake clock and then asks the lists
 * and reports about each day. The setup books everything in order of time; ask sends a request for
 * the first shop with wide-open filters, and daily repeats a report for each of the three days.
 * The same money is read from several reports, which have to agree with each other and with what
 * was booked. The last group re-opens a bill, so the tests before it must run first.
 */
import { afterAll, beforeAll, describe, expect, it, test, vi } from 'vitest'
import type { Ask, Endpoints, Envelope, MemberRecharge, Result } from '../../../contract'
import { billById } from '../books/bills'
import { cancelRecharge, recharge } from '../books/cards'
import { noTerms, reopen, sell, settle } from '../books/checkout'
import { owed, writeOff } from '../books/debts'
import { lineOf } from '../books/lines'
import { setDayHour } from '../books/periods'
import { quote } from '../books/prices'
import { total } from '../books/sums'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { resultOf, visitOf } from '../testVisit'
import type { Visit } from '../visit'
import { answers } from './index'

/** Three days of a shop whose day ends at 6:00: each list and each report has to tell the same of each of them. */

const [first, second, third] = ['2027-03-10', '2027-03-11', '2027-03-12']
/**
 * Only the end of the range that asks for the third day; nothing is booked on it.
 */
const after = '2027-03-13'
/**
 * TABLE serves as the Id of a bill, not of a room: billById, writeOff and reopen get it. MEMBER
 * and WAITER are Ids too.
 */
const [TABLE, MEMBER, WAITER] = [13, 1, 16]

/**
 * Moves the clock and gives a visit of the same moment, so that code reading either of them sees
 * one time. The clock stays there until the next call, which is why calls have to follow the order
 * of the story.
 */
const at = (time: string, index = 0) => {
  vi.setSystemTime(new Date(time))
  return visitOf(company.shops[index]!, undefined, new Date(time))
}
/**
 * Paid fully in cash and without any bonus, so each report should tell exactly this amount.
 */
function charge(visit: Visit, PayMoney: number) {
  const payLog = { MemID: MEMBER, PayMoney, RealMoney: PayMoney, PayCash: PayMoney, SongMoney: 0, SongPoint: 0 }
  return recharge(visit, { payLog, StaffID: 13 } as MemberRecharge)
}
/**
 * Settles the whole bill as a debt and returns the sum, since what is due depends on prices and
 * time and is known only now.
 */
function hang(visit: Visit) {
  const bill = billById(visit.shop, TABLE)
  const { total, activity, due } = quote(visit.shop, bill, visit.at)
  settle(visit, bill, { ...noTerms, total, activity, payments: [{ type: 7, money: due }], by: 13 })
  return due
}

/** Without filters, and all at once. */
const everything = {
  ...{ pageindex: 1, pagesize: 10_000, rpttype: 0, state: -1, isfjz: 0, isspsx: 0, keys: '', staffid: 0, cateid: 0 },
  ...{ roomid: 0, billcode: '', goodsname: '', billno: '', vipname: '', level: '', levelname: '', staffname: '' },
  ...{ LogUser: '', opertype: '', category: 0, billtype: 0, checoutuser: 0, catename: 0, roomname: 0 }
}
/**
 * What a test asks for is spread last and so replaces the open filters.
 */
async function ask<Path extends keyof Endpoints>(path: Path, asked: Partial<Ask<Path>>) {
  const answer = answers[path] as unknown as (asked: object, visit: Visit) => Envelope<Result<Path>>
  return resultOf(answer({ ...everything, ...asked }, visitOf(company.shops[0]!)))
}
/**
 * dt is the first day that counts and ed the first that doesn't. daily therefore uses the next day
 * as ed, and no day is told twice.
 */
type Reckoned<Figure = number> = (range: { dt: string; ed: string }) => Promise<Figure>
/** What a report tells of each of the three days. */
const daily = <Figure>(of: Reckoned<Figure>) =>
  Promise.all([of({ dt: first, ed: second }), of({ dt: second, ed: third }), of({ dt: third, ed: after })])

let late: { sale: string; charge: string }
/**
 * Holds first the sum hung on the first evening and, once the last group has begun, the sum hung
 * again on the third day.
 */
let debts: number[]
beforeAll(() => {
  // Only Date is faked; timers stay real, so whatever waits on them still goes on.
  vi.useFakeTimers({ now: new Date('2027-03-09 14:00'), toFake: ['Date'] })
  resetCompany()
  fillShops()
  // From here on 2:05 on the 11th belongs to the 10th, which the bookings of the night below rely
  // on.
  setDayHour(at('2027-03-09 14:00'), 6)

  const evening = at(`${first} 21:00`)
  const { Id } = charge(evening, 300)
  // A recharge in another shop. If a report mixed the shops, its first day would show 1040 instead
  // of 340.
  charge(at(`${first} 21:01`, 1), 700)
  debts = [hang(evening)]
  const night = at(`${second} 02:05`)
  const { bill } = sell(night, { opuser: 13, lines: [lineOf(night, { goods_id: 1, quantity: 1, by: 13 })] }, bill => {
    const { total, activity, due } = quote(night.shop, bill, night.at)
    settle(night, bill, { ...noTerms, total, activity, payments: [{ type: 0, money: due }] })
  })
  // The numbers of the two bookings made at 2:05, by which the lists are searched later.
  late = { sale: bill.billcode, charge: charge(night, 40).recharge!.BillCode }

  const noon = at(`${second} 12:00`)
  // Takes back the 300 of the evening before, a day after they were booked.
  cancelRecharge(noon, Id)
  // 100 come from the member's card and the rest in cash, so the debt is paid by two kinds of
  // payment at once.
  const payments = [{ type: 8, money: 100 } as const, { type: 0, money: debts[0]! - 100 } as const]
  // Someone else takes the money than the one who hung the bill, which shows whom the reports
  // credit.
  writeOff(noon, [TABLE], { payments, memberId: MEMBER, by: WAITER })
}, 60_000)
afterAll(() => void vi.useRealTimers())

/**
 * Each list names its range differently, so each brings a function that turns two days into its
 * own fields.
 */
const lists: [keyof Endpoints, keyof typeof late, (from: string, to: string) => object][] = [
  ['BiLLReport/GetBills', 'sale', (st, ed) => ({ st, ed })],
  ['BiLLReport/GetDetails', 'sale', (st, ed) => ({ st, ed, state: '-1' })],
  ['BiLLReport/GetcheckoutBills_ischeck', 'sale', (st, ed) => ({ st, ed, state: '0' })],
  ['Log/GetRechargeLog', 'charge', (startdate, enddate) => ({ startdate, enddate })]
]
test.each(lists)('%s has what was done at 2:05 on the day before', async (path, what, range) => {
  // Looks for the number anywhere in the answer's text, so the shape of each list doesn't matter.
  const has = async (from: string, to: string) => JSON.stringify(await ask(path, range(from, to))).includes(late[what])
  expect([await has(first, first), await has(second, second)]).toEqual([true, false])
  // An empty end leaves the range open on that side. The sale must still be missing when the
  // second day is where it starts.
  expect([await has(first, ''), await has('', first), await has(second, '')]).toEqual([true, true, false])
})

it('a debt counts on the day when it is paid: for whoever takes the money, the member and the room', async () => {
  const [debt] = debts as [number]
  const turnover = await daily(async range => {
    const { realyyje, yckje } = (await ask('Report/Get_Real_YHReport', range)).realdata[0]!
    return realyyje + yckje
  })
  // Id 0 adds up all the staff, which has to give the turnover; any other Id picks one person.
  const staff = (id: number) =>
    daily(async range =>
      total(
        (await ask('Report/Get_Emp_jzTJ', range)).realdata.filter(({ staffid }) => !id || staffid === id),
        ({ realmoney }) => realmoney
      )
    )
  expect(await staff(0)).toEqual(turnover)
  // The whole debt falls to the one who took it, on the second day, with the part paid by card
  // included.
  expect(await staff(WAITER)).toEqual([0, debt, 0])

  const room = await daily(async ({ dt: sdt, ed: edt }) => {
    const { ds5, ds7 } = await ask('Finance/Get_Boss', { sdt, edt })
    // The two tables split the same money in different ways, so their sums must be equal on each
    // day.
    expect(total(ds5, ({ realMoney }) => realMoney)).toBe(total(ds7, ({ realMoney }) => realMoney))
    return ds7.find(({ roomname }) => roomname === '松风')?.realMoney ?? 0
  })
  const member = await daily(async range => {
    const rows = (await ask('Report/GetMemCardXF_TJ', range)).realdata
    return rows.find(({ vipname }) => vipname === '王清和')?.realphrasemoney ?? 0
  })
  // 100 yuan were prepaid
  expect([room, member]).toEqual(Array(2).fill([100, debt, 0]))
})

it('a cancelled recharge comes off on the day of that, and no report has those of another shop', async () => {
  // Five reports, each with its own field for recharges. The first day has 300 + 40 = 340, with
  // the 40 booked at 2:05; the second has -300 for the cancelling.
  const reports = [
    daily(async range => (await ask('Report/Get_Real_YHReport', range)).realdata[0]!.vipczsr),
    daily(async range => total((await ask('Report/Get_Emp_CZTJ', range)).realdata, ({ paymoney }) => paymoney)),
    daily(async range => total((await ask('Report/GetMemCardCZ_TJ', range)).realdata, ({ paymoney }) => paymoney)),
    daily(async range => total((await ask('Report/GetMemCardCZFS', range)).realdata, ({ paycash }) => paycash)),
    daily(async range => total((await ask('Report/Get_VIP_HZ', range)).realdata, ({ czmoney }) => czmoney))
  ]
  expect(await Promise.all(reports)).toEqual(reports.map(() => [340, -300, 0]))
  const { rows } = await ask('Log/GetRechargeLog', { startdate: first, enddate: third })
  // Unlike the reports, the log keeps the cancelled recharge with its full amount and marks it by
  // State 1.
  expect(rows.map(({ ChangeMoney, State }) => [ChangeMoney, State])).toEqual([
    [40, 0],
    [300, 1]
  ])
})

describe('a bill that is re-opened on a later day', () => {
  // Runs only when this group starts, so the tests above still see the bill as written off on the
  // second day.
  beforeAll(() => {
    reopen(at(`${third} 12:00`), TABLE, { goesOn: false })
    debts.push(hang(at(`${third} 12:10`)))
  })

  it('has left its old days in every report, as in the list of checkouts', async () => {
    // The list of checkouts gives the measure for all reports below: for each day the number of
    // bills and the money of their lines after discounts.
    const listed = await daily(async ({ dt }) => {
      const { data } = await ask('BiLLReport/GetcheckoutBills_ischeck', { st: dt, ed: dt, state: '0' })
      const lines = data.flatMap(({ Id }) => billById(company.shops[0]!, Id).settled!.charged.lines)
      return [data.length, total(lines, line => line.discountprice! * line.quantity)]
    })
    // The first day keeps only the sale of the night, the second has nothing left, and the third
    // has the bill that was hung again.
    expect(listed.map(([count]) => count)).toEqual([1, 0, 1])

    // These reports count bills and are held against the first figure; those under goods tell
    // money and are held against the second.
    const bills = {
      营业报表: async range => (await ask('Report/Get_Real_YHReport', range)).realdata[0]!.jzds,
      // This report answers with JSON as text, so it has to be parsed before its count can be
      // read.
      经营明细: async range =>
        (JSON.parse(await ask('Report/GetBillsS', range)) as { recordcount: number }).recordcount,
      员工结账: async range => total((await ask('Report/Get_Emp_jzTJ', range)).realdata, ({ billcount }) => billcount)
    } satisfies Record<string, Reckoned>
    const goods = {
      分类统计: async range => total((await ask('Report/Get_Goods_SaleRpt', range)).realdata, row => row.saletotal),
      员工商品: async range => total((await ask('Report/Get_Emp_JZ_Goods', range)).realdata, row => row.discounttotal),
      BOSS表: async ({ dt: sdt, ed: edt }) =>
        total((await ask('Finance/Get_Boss', { sdt, edt })).ds6, row => row.saletotal)
    } satisfies Record<string, Reckoned>
    for (const [name, of] of Object.entries(bills))
      expect([name, await daily(of)]).toEqual([name, listed.map(([count]) => count)])
    for (const [name, of] of Object.entries(goods))
      expect([name, await daily(of)]).toEqual([name, listed.map(([, money]) => money)])

    // it was hung, written off and re-opened on three days; what was prepaid counts with its new checkout
    const paid = await daily(async range =>
      total((await ask('Report/Get_Real_CheckOutReport', range)).realdata!, ({ paymoney }) => paymoney)
    )
    // Pairs what was hung with what was really paid. The first day's payment isn't a fixed number
    // but is taken from the other report, so the two check each other.
    const turnover = await daily(async range => {
      const { gdje, realyyje, yckje } = (await ask('Report/Get_Real_YHReport', range)).realdata[0]!
      return [gdje, realyyje + yckje]
    })
    expect(turnover).toEqual([
      [0, paid[0]],
      [0, 0],
      [debts[1], 100]
    ])
    expect(paid.slice(1)).toEqual([0, 100])
  })

  it('takes nothing off what cards have paid on the day of that', async () => {
    // The clock was last set to the third day, the day of the re-opening. Giving back the card's
    // 100 there would show up as a negative payment.
    const { ds } = await ask('Member/GetTodayMemberData', {})
    expect(ds[0]).toMatchObject({ paymoney: 0, paycount: 0 })
  })

  it('of what was hung the summary of members has only what is still owed', async () => {
    const { shop } = visitOf(company.shops[0]!)
    const owing = await daily(async range => {
      const { realdata } = await ask('Report/Get_VIP_HZ', range)
      return realdata.find(({ cardname }) => cardname === '王清和')!.gdmoney
    })
    // The sum hung on the first evening must not appear any more, and the third day has to match
    // what the bill itself says is owed.
    expect(owing).toEqual([0, 0, owed(billById(shop, TABLE))])
    expect(owing[2]).toBe(debts[1])
  })
})
