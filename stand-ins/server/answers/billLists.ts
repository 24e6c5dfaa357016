/*
 * Answers the reports: today's figures and the searchable lists of bills, ordered lines, checkouts
 * and returned goods. Each handler checks the visitor's rights first, then narrows down the shop's
 * bills or refunds. The lists are sorted with the latest first and go through page, which builds
 * rows for the shown part only. An empty or zero search field generally means no limit, so the
 * conditions are written to let everything pass in that case.
 */
import type {
  BillListsEndpoints,
  BillState,
  GoodsReturned,
  ListedBill,
  OrderedLine,
  PageIndexQuery
} from '../../../contract'
import { amounts, billsOf, counts, ledger, seat, type Bill, type Line, type Refund } from '../books/bills'
import { findGoods } from '../books/catalogue'
import { cents } from '../books/fees'
import { memberOf } from '../books/members'
import { liesIn, today } from '../books/periods'
import { refundedOn } from '../books/received'
import { stockroom } from '../books/stock'
import { total } from '../books/sums'
import { sales, turnover } from '../books/turnover'
import { timeText } from '../clock'
import { staffName, type Shop } from '../company'
import { needs } from '../rights'
import { done } from '../visit'
import { detailedBill } from './bills'
import type { Answers } from './types'
import { pageOf } from './paging'
import { has, isFromTo, latestFirst } from './search'

const isWithin = (shop: Shop, at: Date, { st, ed }: { st: string; ed: string }) => isFromTo(shop, at, st, ed)

/** A page of what was found. What a bill comes to takes its time, so only those that are shown are reckoned. */
function page<Found, Row>(found: Found[], ask: PageIndexQuery, show: (found: Found) => Row) {
  // Cutting comes before show, since show may reckon a whole bill. The same rows go out under two
  // names, data and rows.
  const { data, recordcount } = pageOf(found, ask)
  const rows = data.map(show)
  return done({ data: rows, rows, recordcount })
}

/** Whoever pays for a bill: its own member, or that of the bill which it was merged into. */
export const payerOf = (shop: Shop, bill: Bill) => memberOf(shop, (bill.mergedInto ?? bill).memberId)

/**
 * Adds the payer and the refunds to the detailed record. A merged bill shows the member of the
 * bill it went into, and a bill without a member gets card 0. The coupon amount is sent a second
 * time as djqmoney.
 */
export function listedBill(shop: Shop, bill: Bill, at: Date): ListedBill {
  const payer = payerOf(shop, bill)
  const record = detailedBill(shop, bill, at)
  return {
    ...record,
    vipcard: payer?.Id ?? 0,
    CardName: payer?.CardName,
    djqmoney: record.paymoney,
    Expr1: refundedOn(shop, bill)
  }
}

/**
 * These three asked states are not states of a bill but ways in which it was settled.
 */
const kinds: Partial<Record<BillState, 1 | 2 | 3>> = { 10: 1, 4: 2, 5: 3 }
function isIn(state: BillState, bill: Bill) {
  const kind = kinds[state]
  // Asking for 4 looks for kind 2, which an unsettled bill can't match. States outside the table
  // are compared with the bill's own, and -1 takes every bill.
  return kind ? bill.settled?.kind === kind : state === -1 || bill.state === state
}

/**
 * A category or room of 0 sets no limit. A bill for which no seat is found fails as soon as a
 * category is asked for.
 */
export const isAt = (bill: Bill, { cateid, roomid }: { cateid: number; roomid: number }) =>
  (!cateid || seat(bill)?.room.category.Id === cateid) && (!roomid || bill.roomid === roomid)

/**
 * Indexed by the line's state: 0 and 1 read the same here, 2 is returned and 3 cancelled.
 */
const lineStates = ['正常', '正常', '退货', '取消'] as const
/**
 * Goods that are no longer in the stockroom get an empty class, so old lines can still be listed.
 */
const classOf = (shop: Shop, id: number) => stockroom(shop).goods.find(({ Id }) => Id === id)?.ClassName ?? ''

function orderedLine(shop: Shop, { bill, line }: { bill: Bill; line: Line }): OrderedLine {
  const { id, GoodsName, MeasureUnit, by, sourceprice, quantity, price, state } = line
  // Without a discount price the plain price stands in. Three at 20, discounted to 18, give a
  // total of 60 and a discounted total of 54; if the line is cancelled, the 60 stays and the other
  // becomes 0.
  const discountprice = line.discountprice ?? price
  return {
    id,
    room_bill_id: bill.Id,
    roomid: bill.roomid,
    billcode: bill.billcode,
    orderdate: timeText(line.at),
    GoodsName,
    ClassName: classOf(shop, line.goods_id),
    MeasureUnit,
    opMasterName: staffName(by),
    statename: lineStates[state],
    quantity,
    sourceprice,
    total: cents(price * quantity),
    showdiscounttotal: state === 3 ? 0 : cents(discountprice * quantity),
    discountprice
  }
}

function returned(shop: Shop, { bill, line, at, by, quantity, money, ...refund }: Refund): GoodsReturned {
  const payer = payerOf(shop, bill)
  return {
    Backbillcode: refund.Backbillcode,
    CreateDate: timeText(at),
    Billcode: bill.billcode,
    MemName: payer?.CardName ?? '',
    Telphone: payer?.Mobile ?? '',
    MasterName: by,
    GoodsName: line.GoodsName,
    BackNum: quantity,
    Backmoney: money,
    Backway: refund.Backway,
    Memo: refund.memo
  }
}

/**
 * The filter makes a new array, so sorting it leaves the ledger's own order untouched. The
 * operator is compared by name here, not by id as in the lists of bills.
 */
const refundsBy = (shop: Shop, ask: { st: string; ed: string; MasterName: string }) =>
  ledger(shop)
    .refunds.filter(({ at, by }) => isWithin(shop, at, ask) && (!ask.MasterName || by === ask.MasterName))
    .sort(latestFirst(({ at }) => at))

export const billListsAnswers: Answers<BillListsEndpoints> = {
  'BiLLReport/GetTodayBillData': (_ask, visit) => {
    const { shop, at } = needs(visit, '账单概览')
    const bills = billsOf(shop)
    // The day comes from the moment of the visit, and the running amounts below use that same
    // moment, so all figures belong together.
    const day = today(shop, at)
    const isToday = (time: Date | undefined) => time !== undefined && liesIn(time, day)
    const sums = turnover(shop, day)
    const sold = sales(shop, day)
    // a merge is hung or given free as one
    const countOf = (kind: 'mdje' | 'gdje') => sold.filter(sale => sale[kind]).length
    // Bills merged into another are left out, so a merged group that was written off counts once.
    const writtenOff = bills.filter(({ settled, mergedInto }) => !mergedInto && isToday(settled?.writtenOff?.at))
    // Only bills in state 0 get a row. The amounts of those merged into them are added to that
    // row.
    const inUse = bills
      .filter(({ state }) => state === 0)
      .map(bill => {
        const { Id, catename, roomname, orderdate } = detailedBill(shop, bill, at)
        // as on the board, a bill shows what is merged into it
        const all = [bill, ...bill.merged].map(each => amounts(each, at))
        return {
          Id,
          catename,
          roomname,
          orderdate,
          phraseMoney: total(all, each => each.phraseMoney),
          roomMoney: total(all, each => each.roomMoney),
          serviceMoney: total(all, each => each.serviceMoney)
        }
      })
    // The sums for bills in use are taken from the rows of the list, so the figures and the list
    // below them agree.
    const figures = {
      // the demo's bills are all opened at a desk
      pcbillcount: bills.filter(({ opened }) => isToday(opened)).length,
      custbillcount: 0,
      phonebillcount: 0,
      hascheckoutbillcount: sums.jzds,
      totalcheckoutmoney: total(sold, sale => sale.turnover),
      gdcount: countOf('gdje'),
      gdmoney: sums.gdje,
      writeoffcount: writtenOff.length,
      writeoffmoney: sums.xzje,
      freecount: countOf('mdje'),
      freemoney: sums.mdje,
      closecount: bills.filter(({ cancelled }) => isToday(cancelled?.at)).length,
      uncheckoutbillcount: inUse.length,
      phasemoney: total(inUse, ({ phraseMoney }) => phraseMoney),
      roommoney: total(inUse, ({ roomMoney }) => roomMoney),
      serviceMoney: total(inUse, ({ serviceMoney }) => serviceMoney)
    }
    return done({ realdata: [figures], list: inUse })
  },

  'BiLLReport/GetBills': (ask, visit) => {
    const { shop, at } = needs(visit, '消费单明细')
    const { state, staffid, isfjz, isspsx, keys } = ask
    // Besides the period, state and place, isfjz keeps only bills that were reopened, and isspsx
    // only those without a room.
    const found = billsOf(shop)
      .filter(
        bill => isWithin(shop, bill.opened, ask) && isIn(state, bill) && isAt(bill, ask) && has([bill.billcode], keys)
      )
      .filter(({ opuser }) => !staffid || opuser === staffid)
      .filter(({ reopenings, roomid }) => (!isfjz || reopenings.length) && (!isspsx || !roomid))
      .sort(latestFirst(({ opened }) => opened))
    return page(found, ask, bill => listedBill(shop, bill, at))
  },

  'BiLLReport/GetDetails': (ask, visit) => {
    const { shop } = needs(visit, '商品点单明细')
    const { goodsname, staffid, state, ispz } = ask
    // The search text may fit the goods in the catalogue, the name kept on the line or the bill's
    // code; any one of them is enough. Looking up the ids once saves a catalogue search for each
    // line.
    const named = findGoods(shop, goodsname).map(({ Id }) => Id)
    // Each line is paired with its bill, because the search and the finished row need both. State
    // -1 takes all lines, 0 those that count, and any other number must equal the line's state.
    const found = billsOf(shop)
      .flatMap(bill => bill.lines.map(line => ({ bill, line })))
      .filter(({ line }) => isWithin(shop, line.at, ask))
      .filter(({ bill, line }) => named.includes(line.goods_id) || has([bill.billcode, line.GoodsName], goodsname))
      .filter(({ line }) => !staffid || line.by === Number(staffid))
      .filter(({ line }) => state === '-1' || (state === '0' ? counts(line) : line.state === Number(state)))
      .filter(({ line }) => !ispz || line.ispz)
      .sort(latestFirst(({ line }) => line.at))
    return page(found, ask, line => orderedLine(shop, line))
  },

  'BiLLReport/GetcheckoutBills_ischeck': (ask, visit) => {
    const { shop, at } = needs(visit, '结账单明细')
    const { state, staffid, billcode } = ask
    // Returning an empty array drops an unsettled bill and lets the steps below use settled
    // without checking it again.
    const found = billsOf(shop)
      .flatMap(bill => (bill.settled ? { bill, settled: bill.settled } : []))
      .filter(({ bill, settled }) => isWithin(shop, settled.at, ask) && isAt(bill, ask))
      .filter(({ bill, settled: { kind } }) => {
        // State 3 asks for bills reopened at least once, however they were settled. Then 0 takes
        // all, 2 only kind 1, and anything else what is neither kind 1 nor 2, so a bill of kind 2
        // shows up under 0 or 3 alone.
        if (state === '3') return bill.reopenings.length
        return state === '0' || (state === '2' ? kind === 1 : kind !== 1 && kind !== 2)
      })
      .filter(({ settled }) => !staffid || settled.by === staffid)
      .filter(({ bill }) => {
        // For a merged bill this is the member of the bill it went into, so searching for that
        // member finds the whole group.
        const payer = payerOf(shop, bill)
        return has([bill.billcode, payer?.CardName, payer?.Mobile], billcode)
      })
      .sort(latestFirst(({ settled }) => settled.at))
    return page(found, ask, ({ bill, settled }) => ({
      ...listedBill(shop, bill, at),
      // whoever settled it later did not check it out
      checkMasterName: staffName(settled.by)
    }))
  },

  'Log/GetBackBillLog': (ask, visit) => {
    const { shop } = needs(visit, '账单')
    // Rows are built before paging here, since the member's name and phone that the last filter
    // searches exist only on the finished row.
    const found = refundsBy(shop, ask)
      .map(refund => returned(shop, refund))
      .filter(({ Backbillcode }) => has([Backbillcode], ask.opertype))
      .filter(({ MemName, Telphone }) => has([MemName, Telphone], ask.LogUser))
    return page(found, ask, refund => refund)
  },
  'Log/GetBackBilldetailLog': (ask, visit) => {
    const { shop } = needs(visit, '账单')
    // In this list opertype searches the name of the goods, whereas the list above matches it
    // against the code of the return.
    const found = refundsBy(shop, ask).filter(({ line }) => has([line.GoodsName], ask.opertype))
    return page(found, ask, refund => ({
      ...returned(shop, refund),
      ClassName: classOf(shop, refund.line.goods_id),
      Measure: refund.line.MeasureUnit
    }))
  }
}
