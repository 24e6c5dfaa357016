/*
 * Checks that the reports on members, goods, rooms and bookings agree with each other and with the
 * turnover summary. The company is reset and filled once, and each check sums report columns
 * through rowsOf and sets them against turnover, the bills or the bookings. The last test settles,
 * reopens and settles a bill again, changing the shared books, so it stands after the tests that
 * only read.
 */
import { beforeAll, describe, expect, it } from 'vitest'
import type { BookingCounts, Envelope, ReportAsk } from '../../../contract'
import { billById, billsOf } from '../books/bills'
import { bookings } from '../books/bookings'
import { noTerms, reopen, settle } from '../books/checkout'
import { cents } from '../books/fees'
import { returnGoods } from '../books/lines'
import { daysOf } from '../books/periods'
import { quote } from '../books/prices'
import { total } from '../books/sums'
import { turnover } from '../books/turnover'
import { dayText, minutesLater } from '../clock'
import { company, resetCompany } from '../company'
import { fillShops } from '../history'
import { resultOf, visitOf } from '../testVisit'
import type { Visit } from '../visit'
import { bookingsAnswers } from './bookings'
import { goodsReportsAnswers } from './goodsReports'
import { memberReportsAnswers } from './memberReports'
import { roomReportsAnswers } from './roomReports'

/** Members, goods, rooms and bookings have to tell the business that the summary tells. */

const answers = { ...memberReportsAnswers, ...goodsReportsAnswers, ...roomReportsAnswers }
/**
 * Draws the row type of a report from its answer: it unwraps the promise, then the envelope, then
 * realdata. A path whose result has no realdata gives never.
 */
type Rows<Path extends keyof typeof answers> =
  Awaited<ReturnType<(typeof answers)[Path]>> extends Envelope<infer Result>
    ? Result extends { realdata: infer List }
      ? List
      : never
    : never

/**
 * Fixed once, so that the range asked for and the quotes below go by the same moment.
 */
const at = new Date()
const day = (ago: number) => dayText(minutesLater(at, -ago * 24 * 60))
/**
 * Reaches from 60 days back to 2 days ahead, as a negative number of days ago lies in the future.
 * It has to enclose the whole generated history for the sums to meet.
 */
const all: ReportAsk = { dt: day(60), ed: day(-2), rpttype: 0 }
/**
 * Neutral filters and a page large enough to hold every row; a report cut into pages would sum to
 * too little.
 */
const everything = {
  levelname: '',
  vipname: '',
  catename: 0,
  roomname: 0,
  staffname: 0,
  pageindex: 1,
  pagesize: 10_000
}
const visitTo = (index: number) => visitOf(company.shops[index]!)

async function rowsOf<Path extends keyof typeof answers>(path: Path, visit: Visit, more: object = {}) {
  // The answers take different asks, so the cast brings them to one shape that a single call can
  // serve.
  const answer = answers[path] as (ask: object, visit: Visit) => Envelope<{ realdata: Rows<Path> }>
  // more is spread last and so overrides the range and the filters.
  return (await resultOf(answer({ ...all, ...everything, ...more }, visit))).realdata
}
const sum = (rows: readonly object[], field: string) => total(rows as Record<string, number>[], row => row[field])

beforeAll(() => {
  resetCompany()
  fillShops()
}, 30_000)

describe.each([0, 1])('six weeks of shop %i', index => {
  // Both are functions because the body of describe runs while tests are collected, before
  // beforeAll has filled the shops.
  const visit = () => visitTo(index)
  const whole = () => turnover(visit().shop, daysOf(visit().shop, all))

  it('members have recharged what the shop took in for cards, and their days come to the whole', async () => {
    const recharges = await rowsOf('Report/GetMemCardCZ_TJ', visit())
    const single = await rowsOf('Report/GetMemCardCZ_MX', visit())
    const ways = await rowsOf('Report/GetMemCardCZFS', visit(), { rpttype: 2 })
    const paid = sum(recharges, 'paymoney')
    // realmoney is money paid plus bonus, so taking zsmoney off has to leave what was paid. cents
    // evens out the binary fractions that the subtraction can leave.
    expect([paid, cents(sum(single, 'realmoney') - sum(single, 'zsmoney'))]).toEqual([whole().vipczsr, whole().vipczsr])
    expect(total(ways, each => each.paycash + each.payunion + each.paywx + each.payzfb)).toBe(paid)

    const consumed = await rowsOf('Report/GetMemCardXF_TJ', visit())
    const days = await rowsOf('Report/GetMemCardXF_MX', visit())
    const cards = await rowsOf('Report/Get_VIP_HZ', visit())
    // Guards against empty agreement: with no consumers, the sums below would match as zeros.
    expect(consumed.length).toBeGreaterThan(1)
    expect([sum(days, 'realphrasemoney'), sum(cards, 'xfmoney')]).toEqual(
      Array(2).fill(sum(consumed, 'realphrasemoney'))
    )
    expect([sum(cards, 'czmoney'), sum(cards, 'xfcount')]).toEqual([paid, sum(consumed, 'xfcount')])
  })

  it('goods were sold and returned for the same, by class and one by one', async () => {
    const classes = await rowsOf('Report/Get_Goods_SaleRpt', visit())
    const items = await rowsOf('Report/Get_GoodsList_SaleRpt', visit(), { dire: 1 })
    // Begins on the first of the month in which the range starts. The sums can still equal those
    // of the shorter range because the extra days hold no sales.
    const months = await rowsOf('Report/Get_Goods_SaleRpt_Detail', visit(), {
      rpttype: 1,
      dt: `${all.dt.slice(0, 7)}-01`
    })
    for (const rows of [classes, items, months] as const) {
      expect(sum(rows, 'ysje')).toBe(whole().spje)
      expect(sum(rows, 'saletotal')).toBe(sum(classes, 'saletotal'))
    }
    // Returned goods are compared by class and one by one, and both must come to the turnover's
    // tkje.
    const returned = await rowsOf('Report/Get_Goods_DelRpt', visit())
    const returnedItems = await rowsOf('Report/Get_Goods_List_SaleRpt_Detail', visit(), { dire: -1 })
    expect([sum(returned, 'saletotal'), sum(returnedItems, 'saletotal')]).toEqual([whole().tkje, whole().tkje])
  })

  it('rooms have brought all charges for time, whatever became of the rooms', async () => {
    const places = [
      await rowsOf('Report/Get_RoomCate_SaleRpt', visit()),
      await rowsOf('Report/Get_Room_SaleRpt', visit()),
      await rowsOf('Report/Get_Room_SaleRpt_Detail', visit())
    ]
    // Bills without a roomid are left out, since no room can show them; jzcount has to match just
    // the settled rest.
    const settledAtTables = billsOf(visit().shop).filter(({ roomid, settled }) => roomid && settled)
    for (const rows of places)
      expect([sum(rows, 'roomMoney'), sum(rows, 'serviceMoney'), sum(rows, 'jzcount')]).toEqual([
        whole().bjje,
        whole().fwje,
        settledAtTables.length
      ])
  })

  it('rooms and staff have the same bookings', async () => {
    const count = bookings(visit().shop).length
    for (const path of ['Report/Get_Room_bookRpt', 'Report/Get_Room_Emp_bookRpt'] as const) {
      const rows = await rowsOf(path, visit())
      // Each booking falls under exactly one of the three counts, so they have to add up to
      // totalcount.
      expect([
        sum(rows, 'totalcount'),
        total(rows as BookingCounts[], each => each.kdcount + each.cancelcount + each.inbookcount)
      ]).toEqual([count, count])
      expect(sum(await rowsOf(`${path}_Detail`, visit()), 'totalcount')).toBe(count)
    }
  })
})

it('a room that was given up stays in the reports and in the list of bookings', async () => {
  const visit = visitTo(0)
  const rooms = await rowsOf('Report/Get_Room_SaleRpt', visit)
  // The second room is the counterpart: without it, a report marking every room as deleted would
  // pass too.
  expect(rooms.find(({ roomname }) => roomname === '听泉')).toMatchObject({ roomisdelete: true })
  expect(rooms.find(({ roomname }) => roomname === '松风')).toMatchObject({ roomisdelete: false })
  const categories = await rowsOf('Report/Get_RoomCate_SaleRpt', visit)
  expect(categories.filter(({ cateisdelete }) => cateisdelete)).toMatchObject([{ catename: '临溪茶亭' }])
  const range = { arrivate_start: day(60), arrivate_end: day(-2), orderdate_start: day(60), orderdate_end: day(-2) }
  const ask = { ...range, staffid: 0, ordertype: '', telphone: '', state: '2', pageindex: 1 } as const
  const listed = await bookingsAnswers['OrderManage/Query']({ ...ask, pagesize: 1000 } as typeof ask, visit)
  expect(listed).toMatchObject({
    code: '1',
    result: { data: expect.arrayContaining([expect.objectContaining({ name: '听泉' })]) }
  })
})

it('a checkout moves member, goods and room by its own sums, and its undoing takes them back', async () => {
  const visit = visitTo(0)
  const TABLE = 13
  const bill = billById(visit.shop, TABLE)
  // Reads the same three rows each time, so the snapshots can be compared. The room filter takes
  // the id, although its field is called roomname.
  const read = async () => {
    const [member] = await rowsOf('Report/GetMemCardXF_TJ', visit, { vipname: '王清和' })
    const [goods] = await rowsOf('Report/Get_GoodsList_SaleRpt', visit, { dire: 1, goodsname: '大红袍' })
    const [room] = await rowsOf('Report/Get_Room_SaleRpt', visit, { roomname: bill.roomid })
    return { member, goods, room }
  }
  const before = await read()
  // Quoted before settling, because total, activity and due go into the settlement, and due and
  // prepaid are needed for the comparison afterwards.
  const { total: whole, activity, due, prepaid } = quote(visit.shop, bill, at)
  settle(visit, bill, { ...noTerms, total: whole, activity, payments: [{ type: 0, money: due }] })
  const after = await read()
  // Set by settle, so it can be read only after that call.
  const { roomMoney } = bill.settled!
  // What was prepaid counts as consumption too: with 20 prepaid and 80 due, the member's sum has
  // to rise by 100. The bill adds one visit and two of the goods.
  expect([
    cents(after.member!.realphrasemoney - before.member!.realphrasemoney),
    after.member!.xfcount - before.member!.xfcount,
    after.goods!.salequantity - before.goods!.salequantity,
    cents(after.room!.roomMoney - before.room!.roomMoney)
  ]).toEqual([cents(due + prepaid), 1, 2, roomMoney])

  reopen(visit, TABLE, { goesOn: false })
  // Compares whole rows, so the undoing must restore every column and not just the four looked at
  // above.
  expect(await read()).toEqual(before)

  // what comes back is no less of a sale
  const paid = quote(visit.shop, bill, at)
  settle(visit, bill, {
    ...noTerms,
    total: paid.total,
    activity: paid.activity,
    payments: [{ type: 0, money: paid.due }]
  })
  const line = bill.lines.find(({ goods_id }) => goods_id === 5)!
  returnGoods(visit, TABLE, line.id, { quantity: 1, money: 10, way: '现金' })
  // With dire 1 the report holds sales alone: after one piece is returned, the row must still
  // equal that of the first checkout.
  expect((await read()).goods).toEqual(after.goods)
})
