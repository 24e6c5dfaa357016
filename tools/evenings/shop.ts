import { payType, payTypes } from '../../contract'
import type { Ask, Endpoints, PaymentEntry } from '../../contract'
import { answers } from '../../stand-ins/server/answers/index'
import { billById, seat, type Bill } from '../../stand-ins/server/books/bills'
import { openCard } from '../../stand-ins/server/books/cards'
import { noTerms, sell, settle } from '../../stand-ins/server/books/checkout'
import { cancelGoods, lineOf, order } from '../../stand-ins/server/books/lines'
import { register } from '../../stand-ins/server/books/members'
import { quote } from '../../stand-ins/server/books/prices'
import { hold, release } from '../../stand-ins/server/books/stops'
import { openTable } from '../../stand-ins/server/books/tables'
import { now } from '../../stand-ins/server/clock'
import { company, resetCompany } from '../../stand-ins/server/company'
import { fillShelves } from '../../stand-ins/server/history/routine'
import { closeSessions, visitOf } from '../../stand-ins/server/sessions'
import { HttpRefusal, Refusal, type Deed } from '../../stand-ins/server/visit'

/** The demo shop for one evening, without what came before it. Its books are the real ones. */

export const shop = () => company.shops[0]!

/** Who works at the other desk. */
const another = (): Deed => ({
  shop: shop(),
  operator: company.staff.find(({ account }) => account === 'lead')!,
  at: now()
})

/** Tables that cost nothing but their goods: A1, A2 and A3. */
export const tables = [311, 312, 313]
export const tea = 4
export const cake = 9
export const memberId = 6

/** New guests at a free table. */
export const seatGuests = (deed: Deed, roomid: number) => {
  const { Id } = openTable(deed, { roomid, rule: 1, opened: deed.at, peoples: 2, opuser: deed.operator.Id })
  order(deed, Id, [
    { goods_id: tea, quantity: 2, by: deed.operator.Id },
    { goods_id: cake, quantity: 3, by: deed.operator.Id }
  ])
}

export function openShop() {
  closeSessions()
  resetCompany()
  const deed = another()
  fillShelves(deed, () => 999, '')
  const card = register(deed, { Id: memberId, CardName: '湖畔设计院', Mobile: '13900000006', Level: 5 })
  openCard(deed, card, { money: 300 })
  for (const table of tables) seatGuests(deed, table)
}

/** What a member has left unpaid. */
export function hang() {
  const deed = another()
  const given = { opuser: deed.operator.Id, memberId, lines: [lineOf(deed, { goods_id: tea, quantity: 2, by: 1 })] }
  const { bill } = sell(deed, given, bill => {
    const { total } = quote(deed.shop, bill, deed.at)
    return settle(deed, bill, { ...noTerms, total, payments: [{ type: 7, money: total }] })
  })
  return { Id: bill.Id, amount: quote(deed.shop, bill, deed.at).total }
}

/** What is done at tables without the page, as far as the books let it. */
export const deeds: Record<string, (deed: Deed, bill: Bill) => unknown> = {
  上茶点: (deed, { Id }) => order(deed, Id, [{ goods_id: cake, quantity: 1, by: deed.operator.Id }]),
  退茶点(deed, { Id, lines }) {
    const line = lines.find(({ goods_id, state }) => goods_id === cake && state === 0)
    if (line) cancelGoods(deed, Id, line.id, 1)
  },
  收现金结账(deed, bill) {
    const { total, due } = quote(deed.shop, bill, deed.at)
    settle(deed, bill, { ...noTerms, total, payments: [{ type: 0, money: due }] })
  }
}

/** Something that the other desk does, unless the books refuse it. Tells whether it was done. */
export function atAnotherDesk(work: (deed: Deed) => unknown) {
  try {
    work(another())
    return true
  } catch (problem) {
    if (!(problem instanceof Refusal)) throw problem
    return false
  }
}

/** The other desk opens a checkout. Without the clock it is told that somebody else may be taking the money. */
export const checkOutElsewhere = (id: number) => atAnotherDesk(deed => hold(deed, id, 'another'))
export const leaveCheckoutElsewhere = (id: number) => atAnotherDesk(deed => release(deed, id, 'another'))

/** A request, as the demo shop answers it over the wire. */
export async function answerTo(path: string, ask: unknown, token: string): Promise<{ status: number; body: unknown }> {
  const visit = visitOf(token)
  if (!visit) return { status: 401, body: { message: '登录已失效，请重新登录' } }
  try {
    const handler = answers[path as 'Tea/GetRoomBill'] as (ask: unknown, visit: unknown) => unknown
    return { status: 200, body: await handler(ask, visit) }
  } catch (problem) {
    if (problem instanceof Refusal) return { status: 200, body: { code: '0', result: problem.message } }
    if (problem instanceof HttpRefusal) return { status: problem.status, body: problem.body }
    throw problem
  }
}

export interface Booked {
  /** What it was booked on: several where they were paid together. */
  things: string[]
  payments: { paytype: number; amount: number }[]
  /** How a question calls it. */
  name: string
  /** The bill that it settles. */
  bill?: Bill
}

export const ofBill = (id: number | string) => `账单${id}`

const entries = ({ paytypes }: { paytypes: string }) =>
  (JSON.parse(paytypes) as PaymentEntry[]).map(({ paytype, realValue }) => ({ paytype, amount: realValue }))

function recharged({ payLog }: Ask<'RechargeMoney/SaveRechargeMoney'>): Booked {
  const payments = payTypes.flatMap(({ code }) => {
    const field = payType(code).recharge
    return field ? { paytype: code, amount: Number(payLog[field] ?? 0) } : []
  })
  return { things: [`会员${payLog.MemID}`], payments, name: `充值${payLog.PayMoney}元` }
}

/** What each request brings in once it is done; all others bring nothing. */
const bookings: { [Path in keyof Endpoints]?: (ask: Ask<Path>) => Booked } = {
  'Tea/AddPrePad'({ orderid, paytype, payvalue, dire }) {
    const bill = billById(shop(), orderid)
    return {
      things: [bill, ...bill.merged].map(({ Id }) => ofBill(Id)),
      payments: dire > 0 ? [{ paytype: Number(paytype), amount: Number(payvalue) }] : [],
      name: `${seat(bill)!.room.name}${dire > 0 ? '预付款' : '退回预付款'}${payvalue}元`
    }
  },
  'Tea/SaveBill'({ billids, ...save }) {
    const ids = billids.split(',')
    const bill = billById(shop(), Number(ids[0]))
    return { things: ids.map(ofBill), payments: entries(save), name: `${seat(bill)!.room.name}结账`, bill }
  },
  'Tea/deliverNewSaleBill': save => ({
    things: ['商品销售'],
    payments: entries(save),
    name: `商品销售${save.totalmoney}元`
  }),
  'Tea/SaveBillDestory': ({ billids, totalmoney, ...save }) => ({
    things: billids.split(',').map(ofBill),
    payments: entries(save),
    name: `挂单${billids}销账${totalmoney}元`
  }),
  'RechargeMoney/SaveRechargeMoney': recharged,
  'Tea/ScanMoneySaveRechargeMoney': recharged
}
export const booking = (path: string, ask: unknown) =>
  (bookings as Record<string, (ask: unknown) => Booked>)[path]?.(ask)
